#include "game/tables/db_valan_realm.h"
#include "engine/globals/random.h"
#include "game/core/random_utils.h"

namespace Game {
TABLE(DB_Monster_ValanRealm)
TABLE(DB_Boss_ValanRealm)
TABLE(DB_SpecialEvent_Condition_ValanRealm)
TABLE(DB_Monsters_SpecialEvent_ValanRealm)
TABLE(DB_Valan_Coin_Rate)
TABLE(DB_Valan_RollReward)
TABLE(DB_Stats_ValanRealm)

// ---- Monsters.
void DB_Monster_ValanRealm::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    auto monster = row["monsterID"].trimmed();
    if (monster.empty()) return;
    monster.names("monster");
    int id = row["id"].as<int>();
    if (id != int(db_Monster.size())) row["id"].warn("not the next number: a draw may miss it");
    row.add(db_Monster, id, ScriptableDefault::Monster{monster.as<std::string>(), row["elemental"].as<ElementalType>()});
  });
}
const ScriptableDefault::Monster& DB_Monster_ValanRealm::GetRandomMonster() const {
  if (db_Monster.empty()) fail(name() + " has no monster to draw");
  auto* monster = db_Monster.find(engine::random().range(0, int(db_Monster.size())));
  if (monster && !monster->id.empty()) return *monster;
  logError("Can't find monster");
  monster = db_Monster.find(0);
  return monster ? *monster : db_Monster.at(0).second;
}

void DB_Boss_ValanRealm::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    if (row["BossID"].empty()) return;
    DB_Boss_ValanRealm_Model m;
    row("BossID", m.bossID)("BossName", m.bossName);
    m.elementalType = row["Elemental"].orElse(ElementalType::Metal);
    row["BossID"].names("monster");
    row.add(lstBoss, m.bossID, m);
  });
}

// ---- The rift.
void DB_SpecialEvent_Condition_ValanRealm::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    if (row.isFirst()) row("Rate", specialEventRate);
    if (!row["Stage"].empty()) row("Stage", db_SpecialEventConditionValan.emplace_back());
  });
}
bool DB_SpecialEvent_Condition_ValanRealm::IsSpecialEvent(int levelGame) const {
  auto& levels = db_SpecialEventConditionValan;
  return std::find(levels.begin(), levels.end(), levelGame) != levels.end() || engine::random().value() < specialEventRate;
}

void DB_Monsters_SpecialEvent_ValanRealm::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    auto monster = row["monsterID"].trimmed();
    if (monster.empty()) return;
    monster.names("monster");
    Monster_Valan m{monster.as<std::string>(), row["elemental"].as<ElementalType>(), row["typeGroup"].as<int>()};
    row["typeGroup"].defines("monster of the rift");
    row.add(db_Monster, row["id"].as<int>(), m);
  });
}
const Monster_Valan* DB_Monsters_SpecialEvent_ValanRealm::GetMonsterByTypeGroup(int typeGroup) const {
  const Monster_Valan* found = nullptr;
  for (auto& [id, monster] : db_Monster)
    if (monster.typeGroup == typeGroup) found = &monster;
  if (found) return found;
  logError("Can't find Monster");
  return db_Monster.empty() ? nullptr : &db_Monster.at(0).second;
}

// ---- Drops.
void DB_Valan_Coin_Rate::PullDatabase(Books& books) {
  auto read = [](const Row& row, EnumCurrency tag) {
    DB_Valan_Coin_Rate_Model m;
    row("StageName", m.stageName)("Stage", m.stage)("Rate", m.rate);
    m.currencyTag = tag;
    return m;
  };
  books.sheet("DB_Valan_Coin_Rate").each([&](const Row& row) {
    auto m = read(row, EnumCurrency::Valan_Coin);
    auto number = row["Number"];
    auto parts = number.split('_');
    m.minNumber = parts[0].as<int>();
    m.maxNumber = parts[1].as<int>();
    db_Valan_Coin_Rate.push_back(std::move(m));
  });
  auto& gold = books.sheet("DB_Valan_Gold_Rate");
  gold.each([&](const Row& row) {
    auto m = read(row, EnumCurrency::Gold);
    row("Number", m.maxNumber);
    if (!db_Gold_Rate.empty() && m.stage <= db_Gold_Rate.back().stage) row["Stage"].warn("not above the one before");
    db_Gold_Rate.push_back(std::move(m));
  });
  if (db_Gold_Rate.size() != db_Valan_Coin_Rate.size()) gold.warn("other bands than those of the coins");
}

int DB_Valan_Coin_Rate_Model::GetValanCoin() const { return engine::random().range(minNumber, maxNumber + 1); }

int DB_Valan_Coin_Rate::GetValanLevelID(int levelGame) const {
  int band = 0, last = int(db_Gold_Rate.size()) - 1;
  while (band < last && db_Gold_Rate[std::size_t(band)].stage < levelGame) ++band;
  return band;
}
static const DB_Valan_Coin_Rate_Model& bandOr(const DB_Valan_Coin_Rate::Bands& bands, int band, std::string_view message) {
  if (band >= 0 && band < int(bands.size())) return bands[std::size_t(band)];
  logError(message);
  if (bands.empty()) fail("the realm has no table of drops");
  return bands[0];
}
const DB_Valan_Coin_Rate_Model& DB_Valan_Coin_Rate::GetValanCoin(int valanLevelID) const {
  return bandOr(db_Valan_Coin_Rate, valanLevelID, "Can't find DB_Valan_Coin_Rate_Model");
}
const DB_Valan_Coin_Rate_Model& DB_Valan_Coin_Rate::GetGold(int valanLevelID) const {
  return bandOr(db_Gold_Rate, valanLevelID, "Can't find db_Valan_Gold_Rate");
}
const DB_Valan_Coin_Rate_Model& DB_Valan_Coin_Rate::GetValanCoinOrGold(int levelGame) const {
  float drawn = engine::random().value();
  int band = GetValanLevelID(levelGame);
  if (band >= int(db_Valan_Coin_Rate.size())) {
    logError("Can't find Gold_Rate");
    return GetGold(0);
  }
  return drawn <= db_Valan_Coin_Rate[std::size_t(band)].rate ? GetValanCoin(band) : GetGold(band);
}

// ---- The roll.
void DB_Valan_RollReward::PullDatabase(Books& books) {
  books.sheet(sheetName()).each([&](const Row& row) {
    DB_Valan_RollReward_Model m;
    row("RewardName", m.rewardName)("Rate", m.rate)("Value", m.value)("RollValue", m.rollValue);
    if (int(m.rollValue) % 8 != int(db_Valan_RollReward.size()))
      row["RollValue"].warn("not where the wheel shows this reward");
    db_Valan_RollReward.push_back(std::move(m));
  });
}
const DB_Valan_RollReward_Model& DB_Valan_RollReward::GetRandomReward() const {
  std::vector<int> rates;
  int total = 0;
  for (auto& slot : db_Valan_RollReward) total += rates.emplace_back(slot.rate);
  return Get(RandomUtils::RandomWithProbability(rates, total));
}
const DB_Valan_RollReward_Model& DB_Valan_RollReward::Get(int i) const {
  if (db_Valan_RollReward.empty()) fail(name() + " has no reward");
  if (i >= 0 && i < int(db_Valan_RollReward.size())) return db_Valan_RollReward[std::size_t(i)];
  logError("Can't find DB_Valan_RollReward_Model");
  return db_Valan_RollReward[0];
}

// ---- Steps.
void DB_Stats_ValanRealm::PullDatabase(Books& books) {
  auto& sheet = books.sheet(sheetName(), "A1:F3");
  int lines = 0;
  sheet.each([&](const Row& row) {
    auto value = ++lines == 1 ? &Stats_ValanRealm_Model::firstLevel : &Stats_ValanRealm_Model::secondLevel;
    row("hp_1", DB_Stats_Model_1.hp.*value)("damage_1", DB_Stats_Model_1.damage.*value)("armor_1",
                                                                                        DB_Stats_Model_1.armor.*value);
    row("hp_2", DB_Stats_Model_2.hp.*value)("damage_2", DB_Stats_Model_2.damage.*value)("armor_2",
                                                                                        DB_Stats_Model_2.armor.*value);
  });
  if (lines < 2) throw SheetError(sheetName() + ": needs two rows, the first level and the width of the steps");
  for (auto* band : {&DB_Stats_Model_1, &DB_Stats_Model_2})
    for (auto* stat : {&band->hp, &band->damage, &band->armor})
      if (stat->secondLevel < 0) sheet.warn("a step below 0 makes enemies weaker");
}

int DB_Stats_ValanRealm::bonus(Stats_ValanRealm_Model DB_Stats_ValanRealm_Model::* stat, int levelGame) const {
  auto steps = [](const Stats_ValanRealm_Model& rule, int level) {
    return (rule.secondLevel ? (level - rule.firstLevel) / rule.secondLevel : 0) + 1;
  };
  auto &low = DB_Stats_Model_1.*stat, &high = DB_Stats_Model_2.*stat;
  int bonus = levelGame < low.firstLevel ? 0 : steps(low, std::min(levelGame, levelSwich));
  if (levelGame > levelSwich && levelGame >= high.firstLevel) bonus += steps(high, levelGame);
  return bonus;
}

}  // namespace Game
