// What a fight of the maze takes from the day, and gives to it.
#include "engine/templates/pool.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/bow.h"
#include "game/combat/behaviour/attacker.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/heroes/button_skill_hero.h"
#include "game/heroes/element_controller.h"
#include "game/heroes/hero.h"
#include "game/tables/dataconnector.h"
#include "game/tournament/artifacts.h"
#include "game/tournament/tournament_wall.h"
#include "maze.h"

namespace {

using namespace Game::Combat;
using enum Game::ArtifactType;

// Starts a real battle with a chosen team and chosen artifacts, and gives the tests a way into it.
// What an artifact should do is computed from its table row, found by row(), and not from copied
// numbers. battle(), hero() and monster() look into the running scene, so fight() has to come
// first, and what they return belongs to that fight and not to the next one.
struct MazeFight : Maze {
  static const DB_Artifact_Model& row(Game::ArtifactType type, ArtifactRarity rarity) {
    for (auto* artifact : tables().DB_Artifact->CloneListArtifactModel())
      if (artifact->artifactType == type && artifact->artifactRarity == rarity) return *artifact;
    fail("there is no such artifact");
  }
  // Up to the first monsters, with these artifacts.
  void fight(const std::vector<const DB_Artifact_Model*>& owned, const char* hero = "Kana", const char* first = "Kai") {
    // One test may call fight() several times, and artifacts left from the last call would add
    // their effects to the ones under test.
    today().lstArtifact.clear();
    for (auto* artifact : owned) today().lstArtifact.push_back({artifact->id});
    auto& slots = data().SelectHeroPrefs->SlotHeroPrefs;
    const char* team[] = {first, hero};
    for (std::size_t i = 0; i < slots.size(); i++) {
      // A hero that was generated for an earlier fight() is found again in the bag, so two fights
      // with the same names compare the same hero. Places from the third on take an empty record.
      auto found = i < 2 ? findBy(data().HeroBagPrefs->HeroPrefs, &PrefsV1::HeroPrefs::Name, team[i]) : nullptr;
      if (i < 2 && !found) {
        found = data().GenerateHeroPrefs(team[i], 50, RarityType::Epic);
        data().HeroBagPrefs->Add(found);
      }
      slots[i].Take(found ? *found : PrefsV1::HeroPrefs());
    }
    maze().copyHeroPrefs.clear();
    // Seeded before the scene loads, so that fights with the same team draw the same chances and
    // their stats can be compared.
    engine::random().seed(3);
    go("Tournament");
    wait(2.8f);
  }
  IGameComponent& battle() { return *runningBattle(); }
  Hero& hero(std::string_view id) {
    // The hero must be in the team that was given to fight(), since the result of the search is
    // used at once.
    auto* found = battlefield().castle.allies.first([&](Actor& a) {
      auto* h = dynamic_cast<Hero*>(&a);
      return h && h->_id == id;
    });
    return dynamic_cast<Hero&>(*found);
  }
  Actor& monster() {
    // Runs at most 1200 frames, 20 seconds of play, until a monster has come. A call may therefore
    // move the fight on.
    for (int i = 0; i < 1200 && !battlefield().monsters.allies.size(); i++) run.frame();
    return *battlefield().monsters.allies.first([](Actor&) { return true; });
  }
  void strikeWall(float damage, bool isCritical = false) {
    Actor& by = monster();
    // Nothing here sets the chance back, so later blows of the same monster are critical too.
    if (isCritical) by.stats->setStat(StatKey::CRIT_CHANCE, 1);
    DamageSource source;
    source.setValue(damage);
    // The one who is struck comes first, the striker second.
    battle().Wall->damage->calculate(*battle().Wall, by, source);
  }
};

TEST(MazeWall, BeginsWithItsWounds) {
  TournamentGameInfo last{true, 600, 1000};
  EXPECT_EQ(carriedHealth(last, 1000), 600);
  EXPECT_EQ(carriedHealth(last, 1500), 1100);
  EXPECT_EQ(carriedHealth(last, 1200), 1000);
  // Of 1 out of 1 nothing is lost, so the wall begins with its whole 1000.
  EXPECT_EQ(carriedHealth({true, 1, 1}, 1000), 1000) << "the first fight of a day";
}

TEST_F(MazeFight, AllPlacesOfTheTeamResonate) {
  fight({}, "Luci");
  // Luci stands in place 1, which is still locked here. The check below shows that the lock does
  // not keep her from counting in the maze.
  ASSERT_FALSE(data().SelectHeroPrefs->SlotHeroPrefs[1].IsUnlock) << "in the adventure";
  EXPECT_TRUE(ElementController::Instance()->CheckResonanceElement(0));
}

TEST_F(MazeFight, TheOrbsOfTheCastleHelp) {
  data().BowPrefs->GetElemental("Fire")->Level = 40;
  data().WallPrefs->GetElemental("Water")->Level = 20;
  fight({});
  Actor &bow = *battle().Bow, &wall = *battle().Wall;
  // Metal is the yardstick: what both elements have in common falls out of the difference, and the
  // gain from the orb is left, 0.2 for fire at level 40.
  EXPECT_FLOAT_EQ(bow.stat(StatKey::ID_ELEMENTAL_FIRE) - bow.stat(StatKey::ID_ELEMENTAL_METAL), 0.2f);
  EXPECT_FLOAT_EQ(wall.stat(StatKey::DD_ELEMENTAL_WATER) - wall.stat(StatKey::DD_ELEMENTAL_METAL), 0.05f);
}

TEST_F(MazeFight, ArtifactsThatRaiseNumbers) {
  struct Case {
    Game::ArtifactType type;
    ArtifactRarity rarity;
    const char* carrier;  // a hero, "bow" or "wall"
    StatKey stat;
    // With a value of 0.2, Times turns 100 into 120 and Less turns it into 80, while Plus adds the
    // value itself, so that 0.1 becomes 0.3.
    enum { Times, Plus, Less } how = Times;
    const char* other = "";  // somebody who gains nothing
  };
  using enum ArtifactRarity;
  const Case cases[] = {
      {Leafsong, Magic, "Kana", StatKey::DMG},
      {Bloodrage, Epic, "Kana", StatKey::CD_SKILL, Case::Less},
      {Carnyx, Magic, "Fara", StatKey::DMG, Case::Times, "Kai"},
      {ChaosCube, Magic, "Kado", StatKey::DMG, Case::Times, "Kai"},
      {Cinderbolt, Epic, "Kana", StatKey::DMG, Case::Times, "Kai"},
      {DarkCore, Magic, "Oro", StatKey::DMG, Case::Times, "Kai"},
      {CrystalTear, Magic, "Helena", StatKey::DMG, Case::Times, "Kai"},
      {EtherealVeil, Epic, "Kai", StatKey::DMG, Case::Times, "Kana"},
      {EarthenTalisman, Epic, "Kai", StatKey::CRIT_MUL, Case::Times, "Kana"},
      {NexusOfInsanity, Epic, "Kana", StatKey::Enemy_Below_HP, Case::Plus},
      {BookOfDreams, Epic, "Kana", StatKey::BLEEDING_CHANCE, Case::Plus},
      {GoldenBelt, Epic, "Kai", StatKey::ARMOR_MUL, Case::Plus, "Kana"},
      {EbonyGlobe, Magic, "bow", StatKey::CRIT_MUL},
      {EffigyOfThePanther, Epic, "bow", StatKey::DMG, Case::Times, "wall"},
      {EmeraldQuill, Epic, "wall", StatKey::ARMOR},
      {PhylacteryOfShadows, Epic, "wall", StatKey::Decrease_Enemy_Damage, Case::Plus},
  };
  auto read = [&](std::string_view who, StatKey key) {
    Actor& actor = who == "bow" ? (Actor&)*battle().Bow : who == "wall" ? (Actor&)*battle().Wall : hero(who);
    return actor.stats->base(key);
  };
  for (auto& c : cases) {
    SCOPED_TRACE(wordOf(c.type));
    std::string_view carrier = c.carrier;
    // Kai has the first place in these fights, so for him, the bow and the wall the second goes to
    // Kana; otherwise the carrier takes it. That way the one named in `other` is on the field as
    // well.
    const char* second = carrier == "bow" || carrier == "wall" || carrier == "Kai" ? "Kana" : c.carrier;
    fight({}, second);
    // Read as plain numbers before the next fight() replaces the scene and its actors.
    float before = read(c.carrier, c.stat), other = *c.other ? read(c.other, c.stat) : 0;
    auto& artifact = row(c.type, c.rarity);
    fight({&artifact}, second);
    float expected = c.how == Case::Plus ? before + artifact.value
                                         : before * (c.how == Case::Less ? 1 - artifact.value : 1 + artifact.value);
    // With a value of 0 the expected number would equal the old one, and the case would pass
    // without any effect.
    EXPECT_GT(artifact.value, 0);
    // The margin grows with the number: 0.001 for small stats, and about 0.5 for one of 5000,
    // where floats are coarser.
    EXPECT_NEAR(read(c.carrier, c.stat), expected, 0.001f + std::abs(expected) * 1e-4f);
    if (*c.other) EXPECT_FLOAT_EQ(read(c.other, c.stat), other);
  }
}

TEST_F(MazeFight, ArtifactsOfTheWall) {
  auto& rattle = row(Deathrattle, ArtifactRarity::Rare);
  fight({&rattle});
  auto& health = *battle().Wall->health;
  // The wall is filled first, so that the next call is a loss of exactly 100. With a value of 0.1
  // only 90 of it may be taken.
  health.setCurrent(health.max());
  health.setCurrent(health.max() - 100);
  EXPECT_NEAR(health.current(), health.max() - 100 * (1 - rattle.value), 0.1f);

  // Written before fight(), because the wall takes its health from the day when the battle begins.
  // From one half, a value of 0.1 has to lead to 0.6.
  today().tournamentGameInfo.curHP = today().tournamentGameInfo.maxHP / 2;
  auto& raven = row(RavenIsShadow, ArtifactRarity::Rare);
  fight({&raven});
  EXPECT_NEAR(battle().Wall->healthPercentage(), 0.5f + raven.value, 0.01f);
  // The healing must reach the day too, or the next fight would begin without it.
  EXPECT_NEAR(today().tournamentGameInfo.curHP, battle().Wall->currentHealth(), 0.1f);

  today().tournamentGameInfo.curHP = today().tournamentGameInfo.maxHP / 2;
  auto& claw = row(RazorClaw, ArtifactRarity::Rare);
  fight({&claw});
  // The critical blow sets off the healing. It deals only 1, so that the share of health
  // afterwards is nearly all the artifact's work.
  strikeWall(1, true);
  EXPECT_NEAR(battle().Wall->healthPercentage(), 0.5f + claw.value, 0.02f);
  float healed = battle().Wall->currentHealth();
  strikeWall(1e6f);
  EXPECT_GE(battle().Wall->currentHealth(), healed) << "nothing hurts it for two seconds";
  // Just longer than the two seconds of protection, so the next blow has to count again.
  wait(2.1f);
  strikeWall(1000);
  EXPECT_LT(battle().Wall->currentHealth(), healed);
}

TEST_F(MazeFight, WhatStillFliesAfterAVictoryCostsNoWall) {
  fight({});
  // Brings a monster in before the victory; otherwise strikeWall() would have to wait for one
  // after it.
  monster();
  battle().Wall->health->setCurrent(1);
  battle().GameState->Finish(GameStateEnum::Win);
  strikeWall(1000);
  EXPECT_EQ(battle().Wall->currentHealth(), 0);
  // The 1 was written to the day before the victory. The blow after it empties the wall in the
  // scene, but the day keeps the 1 for the next fight.
  EXPECT_EQ(today().tournamentGameInfo.curHP, 1);
}

TEST_F(MazeFight, ArtifactsAgainstMonsters) {
  fight({});
  fight({});  // only from one fight to the next the same chances come
  float speed = monster().stat(StatKey::MOVE_SP), armour = monster().stat(StatKey::ARMOR);
  auto& heart = row(HeartOfEarth, ArtifactRarity::Rare);
  fight({&heart});
  EXPECT_NEAR(monster().stat(StatKey::MOVE_SP), speed * (1 - heart.value), 0.001f);
  EXPECT_NEAR(monster().stat(StatKey::ARMOR), armour * (1 - heart.value2), 0.01f);
  std::map<Actor*, std::pair<std::uint32_t, float>> lives;
  bool hasComeAgain = false;
  for (int i = 0; i < 3600 && !hasComeAgain; i++) {
    run.frame();
    // Monsters are reused: the same Actor comes back with a new serial. The armour it had in its
    // first life is remembered, because a cut applied again to a reused monster would add up: with
    // 0.2, 10 becomes 8 and then 6.4.
    battlefield().monsters.allies.each([&](Actor& one) {
      auto& [life, armourThen] = lives.try_emplace(&one, one.serial, one.stat(StatKey::ARMOR)).first->second;
      if (life == one.serial) return;
      hasComeAgain = true;
      EXPECT_FLOAT_EQ(one.stat(StatKey::ARMOR), armourThen);
    });
  }
  // Without a monster that came back within the 3600 frames, the comparison above would never have
  // run.
  EXPECT_TRUE(hasComeAgain);

  data().IsAutoEnable = false;
  data().BowPrefs->Level = 1;
  fight({&row(BloodGem, ArtifactRarity::Rare)});
  // So much health keeps the monster alive until the status has been counted, since monster()
  // would otherwise return another one.
  monster().health->setMax(1e9f);
  monster().health->setCurrent(1e9f);
  EXPECT_EQ(monster().status->count(Status::BleedingBloodGem), 0);
  wait(1.7f);
  EXPECT_EQ(monster().status->count(Status::BleedingBloodGem), 1);

  fight({&row(PaleMoon, ArtifactRarity::Rare)});
  monster().health->setMax(1e9f);
  monster().health->setCurrent(1e9f);
  DamageSource source;
  source.setValue(1);
  monster().damage->calculate(monster(), hero("Kana"), source);
  EXPECT_EQ(monster().status->count(Status::Slow), 1);

  auto& breath = row(FinalBreath, ArtifactRarity::Rare);
  fight({&breath});
  auto arrow = Prefab::load("skills/skillkana_red");
  // The value stands for hundredths of the seconds: 0.2 means 20. fight() has already used up 2.8
  // of them, so this wait ends at 18.8, before the arrows, and the next one at 22.3, after them.
  wait(breath.value * 100 - 4);
  EXPECT_EQ(poolCount(arrow).made, 0u);
  wait(3.5f);
  EXPECT_GT(poolCount(arrow).made, 10u);
}

TEST_F(MazeFight, ArtifactsThatRideOnShotsAndSkills) {
  fight({&row(BookOfDreams, ArtifactRarity::Epic), &row(GoldenBelt, ArtifactRarity::Epic)});
  auto effects = [&](std::string_view id) { return dynamic_cast<RangeAttacker&>(*hero(id).attacker).shotEffects.size(); };
  // Both artifacts reach Kai, but the belt passes Kana by, so her shots carry one effect less.
  EXPECT_EQ(effects("Kai"), 2u);
  EXPECT_EQ(effects("Kana"), 1u);

  auto& book = row(BookOfDreams, ArtifactRarity::Rare);
  fight({&book, &row(MaidenIsKiss, ArtifactRarity::Rare)});
  EXPECT_TRUE(hero("Kai").ButtonSkill()->isCooling());
  // The effects come by chance, so the end of the skill is reported twelve times. The count of 1
  // below also shows that the status does not pile up.
  for (int i = 0; i < 12; i++) signal<HeroSkillComplete>().dispatch(hero("Kana"));
  wait(0.3f);
  EXPECT_FALSE(hero("Kai").ButtonSkill()->isCooling()) << "it may be ready again";
  EXPECT_EQ(hero("Kana").status->count(Status::StatStatus), 1) << "everybody strikes harder";
  fight({&book, &row(MaidenIsKiss, ArtifactRarity::Rare)}, "Kana", "Rova");  // no primitive hero is with her
  for (int i = 0; i < 12; i++) signal<HeroSkillComplete>().dispatch(hero("Rova"));
  EXPECT_EQ(hero("Kana").status->count(Status::StatStatus), 1);
  EXPECT_TRUE(hero("Rova").ButtonSkill()->isCooling()) << "that is for primitive heroes";

  today().lstArtifact.clear();
  int plain = today().GetPercent_ImmortalFountain();
  auto& orb = row(MoltenOrb, ArtifactRarity::Epic);
  today().lstArtifact.push_back({orb.id});
  // Rounded and not cut, so that a float a little below 15 still counts as 15. The percentage is
  // read straight from the day's list, without a fight.
  EXPECT_EQ(today().GetPercent_ImmortalFountain(), plain + int(std::lround(orb.value * 100)));
}

}  // namespace
