/*
 * Holds the live state of the player and decides when it is loaded, saved and changed. created()
 * sets up the savers and loaders of both versions and loads; from then on lateFrame saves at
 * intervals and passes on what went wrong with the disk, once somebody listens. Wallet and
 * fragments change through SetCurrency and SetFragment, which ask for a save soon after. Pausing
 * and quitting count the energy first and then save, so that the save holds it.
 */
#include "game/save/game_data.h"
#include "engine/globals/time.h"
#include "engine/platform/platform.h"
#include "engine/platform/preferences.h"
#include "engine/text/translate.h"
#include "engine/tree/runtime.h"
#include "game/core/analytics.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/save/game_data_default.h"
#include "game/save/remote_settings.h"
#include "game/save/save_load_manager.h"
#include "game/save/user_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_battle_pass.h"
#include "game/tables/db_feature_unlock.h"
#include "game/tables/db_heroes.h"
#include "game/tables/db_summon.h"

namespace Game {

void failUnloaded(std::string_view record) { fail("a record is used before it was loaded: " + std::string(record)); }
GameData& player() { return *GameData::Instance(); }

GameData::GameData() = default;
GameData::~GameData() = default;

void GameData::created() {
  Singleton::created();
  EventSummonOnline = Game::EventSummonOnline();
  RovaEventOnline = Game::RovaEventOnline();
  manager_ = std::make_unique<Game::SaveLoadManager>();
  manager_->AddSaveLoadStrategy(std::make_unique<SaverVer0>(*this), std::make_unique<LoaderVer0>(*this));
  // Version 0 is added before version 1, whose steps build on its results, and both have to be
  // there before Load().
  manager_->AddSaveLoadStrategy(std::make_unique<SaverVer1>(*this), std::make_unique<LoaderVer1>(*this));
  Load();
}

void GameData::lateFrame() {
  double now = realNow();
  // More than 60 seconds of real time between two frames are taken for sleep. exchange() notes the
  // new time in any case, so one gap is counted once.
  if (now - std::exchange(seenAt_, now) > 60) recoverEnergy(*this);  // the machine slept
  auto disk = preferences().lastWrite();
  // With changes a save follows one second after the last, without them after 60, and none begins
  // while the disk is still writing.
  if (disk != Preferences::LastWrite::GoesOn && clock().unscaledNow >= savedAt_ + (isChanged_ ? 1 : 60)) Save(false);
  if (clock().unscaledNow < savedAt_ + 0.75) return;  // half a second after it, a scene may go, and all that it shows
  // The message is kept until a scene listens; exchange() then empties it, so it is told once.
  if (!damage_.empty() && signal<ProgressDamagedSignal>().hasListeners())
    signal<ProgressDamagedSignal>().dispatch(std::exchange(damage_, {}));
  // A write that goes on after Save() has returned can fail later, and this is where that is
  // noticed. The flag holds until a later Save() succeeds, which also allows the next failure to
  // be told.
  hasFailed_ |= disk == Preferences::LastWrite::Failed;
  if (!hasFailed_ || isFailureTold_) return;
  isFailureTold_ = signal<SaveFailedSignal>().hasListeners();
  signal<SaveFailedSignal>().dispatch();
}
void GameData::tellOfDamage(std::string_view term, const std::string& file) {
  // The first message stays; later ones are dropped until it has been told.
  if (damage_.empty()) damage_ = translate(term, {{"0", file}});
}
bool GameData::Save(bool waits) {
  savedAt_ = clock().unscaledNow;
  isChanged_ = false;
  analyticsLog().flush();  // what the records call told has to be
  // Without a window each run shall find the same.
  hasFailed_ = !manager_->Save(waits || Runtime::current().options.headless);
  if (!hasFailed_) isFailureTold_ = false;
  return !hasFailed_;
}
static void giveFirstHero(GameData& data) {
  auto kai = data.GenerateHeroPrefs("Kai", 4, RarityType::Normal);
  data.HeroBagPrefs->Add(kai);
  data.SelectHeroPrefs->SlotHeroPrefs.at(0).Take(*kai);
}
void GameData::Load() {
  // Comes before the records are loaded, so that this day of play is already written down when
  // steps ask about days.
  noteDay();
  auto found = preferences().found();
  bool isOlder = found == Preferences::Found::Older, hasParts = preferences().has("Save-1");
  auto& kept = preferences().kept();
  if (!kept.empty())
    tellOfDamage("Notification/progress_" + std::string(isOlder ? "older" : hasParts ? "parts" : "lost"), kept);
  else if (isOlder) tellOfDamage("Notification/progress_missing", Runtime::current().options.profile);
  if (found == Preferences::Found::Lost) preferences().remove(followedKey);  // the copy on the server may be better
  manager_->Load();
  auto& scene = Runtime::current().sceneName();
  if (!HeroBagPrefs->HeroPrefs.empty()) return;
  // A run that begins in the midst of the game, without a hero, skips the lessons. In the three
  // scenes named here they go on.
  if (scene != "splash" && scene != "menu" && scene != "tutorial") passTutorial();
  else if (TutorialPrefs->HasSummoned()) giveFirstHero(*this);  // nobody is left without a hero; the lessons go on
}

void GameData::SaveOnline() {
  SaveSoon();
  signal<SaveOnlineSignal>().dispatch();
}

void GameData::passTutorial() {
  // HasFought() has to be asked before SetCompleteAll(), which completes the battle's step as
  // well. Who has fought gets no gold a second time.
  if (auto* gold = GetCurrency(EnumCurrency::Gold); gold && !TutorialPrefs->HasFought()) gold->Value += Global::GoldTutorial;
  TutorialPrefs->SetCompleteAll();
  if (HeroBagPrefs->HeroPrefs.empty()) giveFirstHero(*this);
}

void GameData::appPaused(bool paused) {
  if (paused) {
    isAppPaused_ = true;
    recoverEnergy(*this, false);  // the machine may have slept, and each save notes that energy was counted
    Save();
  } else if (std::exchange(isAppPaused_, false)) {
    recoverEnergy(*this, Runtime::current().wasHidden());
    // Otherwise the next lateFrame would take the pause for sleep and count the energy again.
    seenAt_ = realNow();
    if (VersionPrefs->GetOpenGameDateTime().secondsUntil(utcNow()) >= 30 * 60) FirebasePrefs->SessionCount++;
  }
}
std::string saveFailedText() { return translate("Notification/save_failed", {{"0", Runtime::current().options.profile}}); }
void GameData::appQuit() {
  recoverEnergy(*this, false);  // another program may have been in front for hours
  if (!Save()) platform().alert(platform().name, saveFailedText());
  Singleton::appQuit();
}

// ---- The wallet.
PrefsV1::CurrencyPrefs* GameData::GetCurrency(EnumCurrency tag) const { return CurrenciesPrefs->GetCurrency(tag); }
int GameData::GetCurrencyValue(EnumCurrency tag) const {
  auto* entry = GetCurrency(tag);
  return entry ? entry->Value : 0;
}
// Adds, unless `force` is set: 100 and a value of 30 make 130, with `force` 30. A negative value
// spends, and nothing here checks that there is enough; TrySpend does. A currency without an entry
// gets one that starts at 0.
void GameData::SetCurrency(EnumCurrency tag, int value, bool force) {
  auto* entry = GetCurrency(tag);
  if (!entry) entry = &CurrenciesPrefs->CurrencyPrefs.emplace_back(PrefsV1::CurrencyPrefs{tag, 0});
  entry->Value = force ? value : addAmounts(entry->Value, value);
  if (value > 0) signal<CurrencyEarnedSignal>().dispatch(tag, value);
  signal<CurrencySignal>().dispatch(tag);
  SaveSoon();
}

bool GameData::CanPay(const std::vector<DB_Material_Model>& costs) const {
  for (auto& cost : costs) {
    // Two lines of 60 and 50 gold need 110 together, so 100 gold do not pay them though each line
    // alone would pass. A negative amount is refused, as spending it would add money. An empty
    // list can be paid.
    std::int64_t sum = 0;  // a currency may stand in several lines
    for (auto& line : costs) sum += line.Tag == cost.Tag ? line.Amount : 0;
    if (cost.Amount < 0 || sum > GetCurrencyValue(cost.Tag)) return false;
  }
  return true;
}
bool GameData::TrySpend(EnumCurrency tag, int amount) { return TrySpend({{tag, amount}}); }
bool GameData::TrySpend(const std::vector<DB_Material_Model>& costs) {
  // All lines are checked before the first is taken, so a refusal leaves the wallet as it was.
  if (!CanPay(costs)) return false;
  for (auto& cost : costs) SetCurrency(cost.Tag, -cost.Amount);
  return true;
}

// ---- Heroes and their fragments.
std::shared_ptr<PrefsV1::HeroFragmentPrefs> GameData::GetFragment(std::string_view hero, RarityType rarity) const {
  return HeroFragmentsPrefs->Get(hero, rarity);
}
int GameData::GetFragmentValue(std::string_view hero, RarityType rarity) const {
  auto stack = GetFragment(hero, rarity);
  return stack ? stack->Quantity : 0;
}
// Adds like SetCurrency, and replaces with `force`. The first fragment of a hero and rarity makes
// their stack.
void GameData::SetFragment(std::string_view hero, RarityType rarity, int quantity, bool force) {
  auto stack = GetFragment(hero, rarity);
  if (!stack) {
    stack = std::make_shared<PrefsV1::HeroFragmentPrefs>(std::string(hero), rarity);
    HeroFragmentsPrefs->HeroFragmentPrefses.push_back(stack);
  }
  stack->Quantity = force ? quantity : addAmounts(stack->Quantity, quantity);
  SaveSoon();
}

int GameData::freshHeroId() const {
  auto isTaken = [&](int id) {
    if (id == 0 || HeroBagPrefs->GetHeroPrefs(id)) return true;
    auto& guests = tournamentTournamentEveryDay->lstHeroTempleInBagHeroTemple;
    return findBy(guests, &HeroTemple::id, id) != nullptr;
  };
  int id;
  // The mask leaves 30 bits, so ids run up to 1073741823. 0 and the ids of heroes in the bag or
  // among the tournament's guests are drawn again.
  do id = int(generalRandom().next() & 0x3fffffff);  // a load takes the highest numbers for damage
  while (isTaken(id));
  return id;
}
// The hero is not in the bag yet: the caller adds it, and should do so before the next one is
// made, because freshHeroId() looks for taken ids there.
std::shared_ptr<PrefsV1::HeroPrefs> GameData::GenerateHeroPrefs(std::string_view heroName, int level, RarityType rarity) {
  auto* row = tables().DB_Heroes->Get(heroName);
  if (!row) fail("there is no hero \"" + std::string(heroName) + "\"");
  auto hero = std::make_shared<PrefsV1::HeroPrefs>();
  hero->Id = freshHeroId();
  hero->Name = row->HeroName;
  hero->Elemental = row->HeroElemental;
  hero->Level = level;
  hero->RarityType = rarity;
  // A copy, so that what this hero wears does not change the defaults.
  hero->Equipments = copyOf(GameDataDefault::of<PrefsV1::EquipmentSlotsPrefs>().EquipmentPrefses);
  signal<HeroGeneratedSignal>().dispatch(*hero);
  return hero;
}

std::vector<const DB_Heroes_Summon_Model*> GameData::GetSummonablePremiumHeroes() const {
  return HeroSummonsPrefs->summonable(true);
}
std::vector<const DB_Heroes_Summon_Model*> GameData::GetPremiumHeroes(RarityType rarity) const {
  auto rows = GetSummonablePremiumHeroes();
  std::erase_if(rows, [&](auto* row) { return row->RarityChance.at(std::size_t(rarity)) <= 0; });
  return rows;
}

void GameData::OnFirebaseRemoteFetched() {
  auto* feature = FeatureUnlockPrefs->GetFeature("auto");
  auto* row = tables().DB_Feature_Unlock->Get("auto");
  if (!feature || !row) return;
  // A StageLevelUnlock of 5 and a remote factor of 2 ask for stage 9. Without such a stage the
  // feature stays as it is.
  auto* stage = AdventurePrefs->FindStage(row->StageLevelUnlock * remoteSettings().ab_auto_feature - 1);
  if (stage) feature->Unlocked = stage->Status == StageWon;
}

// ---- The battle pass.
void GameData::UnlockRewardBattlePass() {
  auto& pass = *BattlePassPrefs;
  auto open = [](int& status, bool hasReward) {
    // Touches nothing but rewards in progress, so a repeated call does not bring back what was
    // claimed. A level without a reward goes straight to Claimed.
    if (status == InProgress) status = hasReward ? Claimable : Claimed;
  };
  for (int id = 0; id < Global::MaxLevelBattlePass; id++) {
    auto* row = tables().DB_Battle_Pass->GetModel(id);
    if (!row) return;
    if (auto* reward = findBy(pass.RewardPrefses, &PrefsV1::BattlePassRewardPrefs::Id, row->Id)) {
      open(reward->NormalStatus, !row->NormalRewards.empty());
      if (pass.Locked == 0) open(reward->PremiumStatus, !row->PremiumRewards.empty());
    }
    // Tested after the row is opened, so the first level that the Exp does not fill is open too.
    // With needs of 100, 200 and 300 and an Exp of 150, the first two rows open and the third
    // waits.
    if (pass.Exp < row->ExpRequire) return;
  }
}

}  // namespace Game
