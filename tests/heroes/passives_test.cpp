// What heroes bring into battle without a touch: gear, the team's elements, talents and passives.
#include "game/heroes/element_controller.h"
#include "game/heroes/passive.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/db_bow.h"
#include "game/tables/db_items.h"
#include "game/tables/db_prophecy.h"
#include "game/tournament/artifacts.h"
#include "tests/heroes/wall_watch.h"

namespace {
using namespace Game;
using namespace Game::Combat;

// Puts a bow beside the wall, both on the castle's side, so that a test can see which of them a
// passive helps. Talents live in the player's data, so the tests call learn before they make the
// hero who is to have them.
struct Passives : WallWatch {
  Actor* bow = nullptr;
  void SetUp() override {
    WallWatch::SetUp();
    defineTemplate(
        "castle/WatchBow",
        R"xml(<Object name="WatchBow" layer="Player" tag="Player"><Actor actorType="Bow"/><StatComponent/></Object>)xml");
    bow = &Prefab::load("castle/WatchBow").make(run.scene(), {-5, 0}).need<Actor>();
    // Both actors get an entry for each key, so that find and countFrom have a stat to look at
    // whichever one a passive changes.
    for (int key = 0; key < int(StatKey::Count); key++) {
      bow->stats->addStat(StatKey(key), 0.5f);
      wall->stats->addStat(StatKey(key), 0.5f);
    }
    battlefield().enter(*bow, battlefield().castle);
  }
  void learn(std::string_view element, int id, int level) {
    auto& all = player().HeroTalentPrefs->ElementalPrefs;
    for (auto& one : all)
      if (one.ElementalName == element) {
        // An entry with the same id goes first, so learning a talent again replaces its level
        // instead of listing it twice.
        std::erase_if(one.ElementalSkillPrefs, [&](auto& t) { return t.Id == id; });
        one.ElementalSkillPrefs.push_back({id, level});
        return;
      }
    all.push_back({std::string(element), {{id, level}}});
  }
  HitResult strike(Actor& by, Actor& who, float damage = 1, bool isSkill = false) {
    DamageDealer dealer;
    dealer._source.setValue(damage);
    // Evasion is switched off so that the counts after a blow do not depend on luck.
    dealer._source._cannotEvade = true;
    dealer._source._isSkill = isSkill;
    return dealer.deal(by, who);
  }
};

// Most passives add one stat for the whole battle: to the bow, the wall, or all heroes.
TEST_F(Passives, AddWhatTheBooksSayToWhomTheyHelp) {
  struct Case {
    std::string hero;
    char first, second;  // b: bow, w: wall, h: heroes, -: something else
  };
  for (auto& c : std::vector<Case>{{"Ahelaza", 'w', 'w'}, {"Buro", 'w', '-'},  {"Chin", 'b', '-'},  {"Fara", 'b', '-'},
                                   {"Felinn", 'b', 'b'},  {"Frank", 'b', '-'}, {"Gluto", '-', 'b'}, {"Helena", 'w', '-'},
                                   {"Kado", 'b', 'b'},    {"Kai", '-', 'w'},   {"Kana", 'b', '-'},  {"Katti", 'w', 'h'},
                                   {"Kazumi", 'b', '-'},  {"Luci", '-', 'w'},  {"Manas", 'w', '-'}, {"Rova", 'h', '-'},
                                   {"Oro", 'w', 'b'},     {"Semu", 'w', '-'},  {"Taz", 'b', 'h'},   {"Tifani", 'b', 'w'},
                                   {"Tina", 'w', 'w'},    {"Tunka", 'b', 'b'}}) {
    // Level 1 is too low for these passives and level 80 is high enough, so the same hero shows
    // both that the gift comes and that it stays away.
    for (int level : {1, 80}) {
      SCOPED_TRACE(c.hero + " " + std::to_string(level));
      Hero& h = hero(c.hero, level);
      run.frame();
      for (auto& ref : h._passives) {
        auto* passive = dynamic_cast<BasePassiveSkill*>(ref.get());
        if (!passive || dynamic_cast<PrimitiveArtifactPassive*>(passive)) continue;  // that one is the maze's
        char whom = passive->skillId() == 1 ? c.first : c.second;
        EXPECT_EQ(passive->isLearned(), level == 80) << passive->skillId();
        // A dash, or a passive that is not a NumberedPassive<1>, is checked only for being
        // learned. What such passives do is left to the tests below.
        if (whom == '-' || dynamic_cast<NumberedPassive<1>*>(passive) == nullptr) continue;
        Actor& target = whom == 'b' ? *bow : whom == 'w' ? *wall : h;
        // Counting by source sees just this passive's modifier, so a gift of the hero's other
        // passive to the same stat does not blur the result.
        EXPECT_EQ(target.stats->countFrom(passive->modifierData.stat.key, passive), level == 80 ? 1 : 0);
      }
      // Wall and bow outlive the hero, so they are wiped before the next round, and one frame
      // passes after the hero's node is destroyed.
      for (Actor* a : {bow, wall}) a->stats->clearModifiers();
      h.node().destroy();
      run.frame();
    }
  }
}

TEST_F(Passives, KadosArrowBringsMoreThanItCosts) {
  auto& quiver = *tables().DB_Prophecy->Get(19);  // the card that brings arrows, too
  int arrows = tables().DB_Bow->Get(9).NumberOfArrow + int(quiver.valueAt(quiver.MaxLevel));
  // One more arrow at the changed damage has to beat the arrows there would be without him, even
  // with the card at its highest level. With 9 arrows and a change of -0.05, for instance, 10 *
  // 0.95 = 9.5 is still more than 9.
  for (auto& level : tables().DB_Heroes_Skills->Get("Kado", 2).Skill_Level_Models)
    EXPECT_GT(float(arrows + 1) * (1 + level.DB_Stats.at(0).Value), float(arrows));
}

TEST_F(Passives, HelpTheWholeTeamInWhateverOrderItStarts) {
  for (std::string cheerer : {"Taz", "Rova"}) {
    // bring runs no frame, so the cheerer has not started yet when Kai joins. Both start in the
    // frame that hero runs.
    Hero& first = bring(prefsOf(cheerer, 80));
    Hero& last = hero("Kai", 1, {-4.5f, 1});
    run.frame();
    int helped = 0;
    // The sum has to be exactly one: none would mean that Kai was missed, two that he was helped
    // twice. Gifts from the cheerer of the round before have another source and are not counted.
    for (auto& passive : first._passives) helped += last.stats->countFrom(passive->modifierData.stat.key, passive.get());
    EXPECT_EQ(helped, 1) << cheerer;
  }
}

TEST_F(Passives, FillTheWall) {
  wall->stats->find(StatKey::HP)->setBase(1000);
  // Health starts far below the maximum, so that equality at the end shows a wall that was filled,
  // and not only one whose maximum grew. Mana is treated the same way for Oro below.
  wall->health->setCurrent(300);
  Hero& helena = hero("Helena", 10);
  EXPECT_GT(wall->health->max(), 1000);
  EXPECT_EQ(wall->health->current(), wall->health->max());
  EXPECT_TRUE(helena.isThere());
  wall->stats->find(StatKey::MP)->setBase(100);
  wall->mana->setCurrent(10);
  hero("Oro", 80);
  EXPECT_GT(wall->mana->max(), 100);
  EXPECT_EQ(wall->mana->current(), wall->mana->max());
}

TEST_F(Passives, BurosHealLetsTheWallFallAtLast) {
  hero("Buro", 80);
  setHealth(*wall, 1000);
  // 90 of a maximum set to 1000 is low enough for the heal, which comes within the next frame.
  wall->health->setCurrent(90);
  run.frame();
  float healed = wall->health->current();
  EXPECT_GT(healed, 100);
  // The second fall comes while the heal still rests. Ten seconds later the wall has what it had,
  // and after sixteen it is healed again, so a wall that falls fast enough can be lost.
  wall->health->setCurrent(50);
  pass(10);
  EXPECT_EQ(wall->health->current(), 50);
  pass(6);
  EXPECT_GT(wall->health->current(), 100);
}

TEST_F(Passives, GuardsStandOnlyWhileTheWallIsShotAt) {
  Hero& gluto = hero("Gluto", 80);
  Enemy &archer = spawn("M6", {3, 0}), &brute = spawn("M5", {3, 1});
  // Counts all modifiers on the wall's armour, so it also shows that nothing else adds to that
  // stat here.
  auto guards = [&] { return wall->stats->find(StatKey::ARMOR)->modifiers().size(); };
  strike(archer, *wall);
  strike(archer, *wall);
  EXPECT_EQ(guards(), 2u);
  // Each shot of the archer has added a guard, and a single blow of the brute takes them all away.
  strike(brute, *wall);
  EXPECT_EQ(guards(), 0u);
  strike(archer, *wall);
  // A blow that Gluto deals himself clears the guard just gained, too.
  strike(gluto, brute);
  EXPECT_EQ(guards(), 0u);
}

TEST_F(Passives, KanasCrowdAndManasSharedLuck) {
  Hero &kana = hero("Kana", 80), &manas = hero("Manas", 80, {-4.5f, 1});
  auto dmg = [](Hero& h) { return h.stats->find(StatKey::DMG)->modifiers().size(); };
  std::size_t before = dmg(manas);
  std::vector<Enemy*> crowd;
  for (int i = 0; i < 6; i++) {
    // Checked before each arrival, with 0 to 5 enemies standing, so a gift that comes too early is
    // caught at its number. The sixth enemy brings it, to Manas as well as to Kana.
    EXPECT_EQ(dmg(manas), before) << i;
    crowd.push_back(&target({float(i), 0}));
    run.frame();
  }
  EXPECT_EQ(dmg(manas), before + 1);
  EXPECT_EQ(dmg(kana), before + 1);
  // Five are left now, one too few, and the gift has to go with the next frame.
  crowd.back()->onDespawn();
  run.frame();
  EXPECT_EQ(dmg(manas), before);

  StatKey shared{};
  for (auto& p : manas._passives)
    if (p->skillId() == 2) shared = p->modifierData.stat.key;
  auto gifts = [&](Hero& h) { return h.stats->find(shared)->modifiers().size(); };
  std::size_t none = gifts(kana), own = gifts(manas);
  // With a chance of 1 each of his blows is critical, and each gives Kana one modifier while his
  // own count stays as it was.
  manas.stats->setBase(StatKey::CRIT_CHANCE, 1);
  strike(manas, *crowd[0]);
  strike(manas, *crowd[0]);
  EXPECT_EQ(gifts(kana), none + 2);
  EXPECT_EQ(gifts(manas), own);
  // Her own blow uses up one of the two gifts, not both.
  strike(kana, *crowd[0]);
  EXPECT_EQ(gifts(kana), none + 1);
}

TEST_F(Passives, SomeActOnConditions) {
  auto gifts = [](Actor& a, StatKey key) { return int(a.stats->find(key)->modifiers().size()); };
  Enemy *early = &target({3, 0}), *boss = &spawn("B1", {5, 0});
  Hero& kai = hero("Kai", 80);
  // The second round repeats the arrival after a despawn. A difference of one again shows that
  // nothing was left behind or added twice.
  for (int life = 0; life < 2; life++) {
    Enemy& late = target({4, 0});
    EXPECT_EQ(gifts(late, StatKey::ARMOR), gifts(*early, StatKey::ARMOR) + 1) << "who comes after Kai is weaker, once";
    late.onDespawn();
  }

  Hero& frank = hero("Frank", 80);
  // Neither Frank's plain blow nor a skill of Kai leaves the status, so it takes both: his hand
  // and a skill.
  strike(frank, *early);
  strike(kai, *early, 1, true);
  EXPECT_EQ(early->status->count(Status::DebuffArmor), 0);
  strike(frank, *early, 1, true);
  EXPECT_EQ(early->status->count(Status::DebuffArmor), 1) << "only his skill leaves it";

  hero("Kazumi", 80);
  int none = gifts(*bow, StatKey::CRIT_CHANCE);
  // Five percent of health counts as dying here. Each of the bow's two blows adds a modifier, and
  // Frank's blow on the same enemy adds none.
  early->health->setCurrent(early->health->max() * 0.05f);
  for (int i = 0; i < 2; i++) strike(*bow, *early);
  strike(frank, *early);
  EXPECT_EQ(gifts(*bow, StatKey::CRIT_CHANCE), none + 2) << "the bow is surer of the dying";
  strike(*bow, *boss);
  EXPECT_EQ(gifts(*bow, StatKey::CRIT_CHANCE), none + 2) << "bosses do not count";
  early->health->setCurrent(early->health->max());
  strike(*bow, *early);
  EXPECT_EQ(gifts(*bow, StatKey::CRIT_CHANCE), none);
  early->health->setCurrent(early->health->max() * 0.05f);
  strike(*bow, *early);
  // The enemy dies without another blow, so the passive has to notice it by itself in the next
  // frame.
  early->isDie = true;
  run.frame();
  EXPECT_EQ(gifts(*bow, StatKey::CRIT_CHANCE), none);

  early = &target({3, 1});
  Hero& rova = hero("Rova", 80);
  // The second argument of the signal decides: with Frank nothing happens, with Rova the enemy
  // gets two effects.
  signal<OnStandUpAfterFall>().dispatch(*early, &frank);
  EXPECT_EQ(early->status->count(Status::Bleeding) + early->status->count(Status::Slow), 0);
  signal<OnStandUpAfterFall>().dispatch(*early, &rova);
  EXPECT_EQ(early->status->count(Status::Bleeding) + early->status->count(Status::Slow), 2);

  Hero& semu = hero("Semu", 80);
  StatKey firm{};
  for (auto& passive : semu._passives)
    if (passive->skillId() == 2) firm = passive->modifierData.stat.key;
  // The limit is a fifth of the health and belongs to the helped side: 0.21 gives nothing, 0.2 and
  // 0.1 give one modifier that does not pile up, and 0.3 takes it back.
  for (auto [left, helps] : {std::pair{0.21f, 0}, {0.2f, 1}, {0.1f, 1}, {0.3f, 0}}) {
    wall->health->setCurrent(wall->health->max() * left);
    run.frame();
    EXPECT_EQ(gifts(*wall, firm), helps) << left;
  }

  Hero& helena = hero("Helena", 80);
  auto refunds = [&](Hero& caster) {
    int many = 0;
    for (int i = 0; i < 200; i++) {
      // Mana is emptied before each cast, so whatever is there afterwards was a refund. Two
      // hundred casts with the bounds 10 and 190 tell sometimes from never and from always, with
      // wide room for luck.
      wall->mana->setCurrent(0);
      aim->OnCastSuccess.dispatch(caster, Vec2());
      many += wall->mana->current() > 0;
    }
    return many;
  };
  EXPECT_EQ(refunds(semu), 0);
  EXPECT_GT(refunds(helena), 10);
  EXPECT_LT(refunds(helena), 190) << "not always";
}

// ---- Elements.
TEST_F(Passives, ABleedingThatAlwaysComesDoesNotRecurse) {
  learn("Fire", 6, 100000);  // far beyond any chance
  Hero& fara = hero("Fara");
  Enemy& m = target({3, 0});
  int hits = 0;
  signal<OnHitSignal>().add(&m, [&](const HitEvent&) { ++hits; });
  strike(fara, m);
  EXPECT_EQ(hits, 2);  // the blow, and the first of the bleeding
  EXPECT_EQ(m.status->count(Status::Bleeding), 1);
  pass(4);
  // The ticks of the bleeding are hits as well. The bound leaves room for four seconds of them,
  // but not for ticks that set off bleeding of their own.
  EXPECT_LT(hits, 40);
  hits = 0;
  strike(hero("Kai"), m);
  EXPECT_EQ(hits, 1) << "others set nobody bleeding";
  // Kai's one hit is still in the count, so her blow and the first tick of its bleeding make
  // three.
  strike(fara, m);
  EXPECT_EQ(hits, 3) << "she does, each time";
}

TEST_F(Passives, TalentsOfTheElementsActOnConditions) {
  Hero& other = hero("Kai", 1, {-4.5f, 2});
  Enemy* m = &target({6, 0});
  auto gifts = [](Actor& a, StatKey key) { return int(a.stats->find(key)->modifiers().size()); };
  // Hides the fixture's own bring inside this test. What was learned before is cleared first, and
  // the new talent is set before the hero is made.
  auto bring = [&](const char* name, std::string_view element, int id) -> Hero& {  // one talent at a time
    player().HeroTalentPrefs->ElementalPrefs.clear();
    learn(element, id, 10);
    return hero(name);
  };
  auto strikeAt = [&](Hero& by, float health) {
    // Health is set before each blow, so the blow meets exactly this share whatever the earlier
    // ones took.
    m->health->setCurrent(m->health->max() * health);
    strike(by, *m, 0.1f);
  };

  Hero& kado = bring("Kado", "Metal", 7);
  int none = gifts(kado, StatKey::DMG);
  for (int i = 0; i < 3; i++) strikeAt(kado, 0.2f);
  // Another hero's blow on a healthy enemy does not end Kado's run, only one of his own does.
  strikeAt(other, 0.9f);
  EXPECT_EQ(gifts(kado, StatKey::DMG), none + 3) << "one for each blow on the dying";
  strikeAt(kado, 0.9f);
  EXPECT_EQ(gifts(kado, StatKey::DMG), none) << "a blow on the healthy ends it";
  strikeAt(kado, 0.2f);
  m->isDie = true;
  run.frame();
  EXPECT_EQ(gifts(kado, StatKey::DMG), none) << "and so does his death";
  m = &target({6, 1});

  Hero& oro = bring("Oro", "Earth", 7);
  none = gifts(oro, StatKey::DMG);
  // The talent asks for three quarters of health or more: 0.74 gives nothing, 0.75 gives one. The
  // blow of the other hero at 0.9 is not counted for Oro.
  strikeAt(oro, 0.74f);
  strikeAt(other, 0.9f);
  EXPECT_EQ(gifts(oro, StatKey::DMG), none);
  strikeAt(oro, 0.75f);
  EXPECT_EQ(gifts(oro, StatKey::DMG), none + 1);

  Hero& helena = bring("Helena", "Water", 7);
  float chance = helena.stats->base(StatKey::CRIT_CHANCE), grown = 0;
  for (auto& passive : helena._passives)
    if (passive->skillId() == 7) grown = passive->modifierData.modifier.value;
  // Without a base the stat is the talent's growth alone: one step at once and five for five
  // seconds make 6 * grown.
  helena.stats->setBase(StatKey::CRIT_CHANCE, 0);
  pass(5);
  EXPECT_NEAR(helena.stat(StatKey::CRIT_CHANCE), 6 * grown, 1e-5f) << "at once, and with each second";
  // A base of 1 makes the blow critical for certain. The stat is exactly 1 afterwards only if the
  // growth is gone.
  helena.stats->setBase(StatKey::CRIT_CHANCE, 1);
  strikeAt(helena, 1);
  EXPECT_EQ(helena.stat(StatKey::CRIT_CHANCE), 1) << "a critical hit begins it anew";
  helena.stats->setBase(StatKey::CRIT_CHANCE, chance);

  Hero& semu = bring("Semu", "Water", 6);
  for (int i = 0; i < 100; i++) strikeAt(other, 1);
  EXPECT_EQ(m->status->count(Status::Slow), 0);
  // A hundred blows give the talent room to show itself, and the count of one shows that repeated
  // slowing does not pile up.
  for (int i = 0; i < 100; i++) strikeAt(semu, 1);
  EXPECT_EQ(m->status->count(Status::Slow), 1);

  Hero& kana = bring("Kana", "Wood", 6);
  float armour = m->stat(StatKey::ARMOR);
  strikeAt(other, 1);
  EXPECT_EQ(m->stat(StatKey::ARMOR), armour);
  strikeAt(kana, 1);
  // The value is a share of the armour: -0.2, for instance, would leave 0.8 of it.
  for (auto& passive : kana._passives)
    if (passive->skillId() == 6)
      EXPECT_FLOAT_EQ(m->stat(StatKey::ARMOR), armour * (1 + passive->modifierData.modifier.value));
  Hero& felinn = bring("Felinn", "Wood", 7);
  none = gifts(felinn, StatKey::DMG);
  // The death is only announced. The enemy itself stays, because Fara's part below still needs it.
  signal<ActorDiedSignal>().dispatch(*m);
  EXPECT_EQ(gifts(felinn, StatKey::DMG), none + 1);

  Hero& fara = bring("Fara", "Fire", 7);
  run.frame();
  int quiet = gifts(fara, StatKey::DMG);
  // Fara has her modifier while nobody is near. An enemy 4.9 to the right of the wall takes it
  // away, and its despawn brings it back.
  m->node().setWorldPosition({wall->pivot().x + 4.9f, 0});
  run.frame();
  EXPECT_EQ(gifts(fara, StatKey::DMG), quiet - 1) << "somebody is near the wall";
  m->onDespawn();
  run.frame();
  EXPECT_EQ(gifts(fara, StatKey::DMG), quiet);
}

TEST_F(Passives, TheTeamsElementsResonate) {
  struct Case {
    std::vector<std::string> team;
    std::vector<int> resonances;
  };
  auto& slots = player().SelectHeroPrefs->SlotHeroPrefs;
  // Ids 0, 1 and 2 go with a largest group of two, three or four alike, so three Fire give 1 and
  // not 0 as well. The higher ids go with one element that is there at least twice: 3 Metal, 5
  // Water, 6 Fire, 7 Earth. A locked place does not count, and Primitive brings only the pair.
  for (auto& c : std::vector<Case>{{{"Fire"}, {}},
                                   {{"Fire", "Fire", "Water", "Water"}, {0, 5, 6}},
                                   {{"Fire", "Fire", "Fire", "Water"}, {1, 6}},
                                   {{"Metal", "Metal", "Metal", "Metal"}, {2, 3}},
                                   {{"Wood", "Earth", "Earth", "locked Wood"}, {0, 7}},
                                   {{"Primitive", "Primitive"}, {0}}}) {
    slots.clear();
    for (auto& element : c.team) {
      PrefsV1::SlotHeroPrefs slot{.IsUnlock = !element.starts_with("locked"), .HeroName = "Somebody"};
      // Without a blank rfind returns npos, and npos + 1 wraps to 0, so "Fire" stays whole while
      // "locked Wood" becomes "Wood".
      slot.HeroElemental = element.substr(element.rfind(' ') + 1);
      slots.push_back(slot);
    }
    std::vector<int> found;
    // The range reaches past the ids expected above on both sides, so an id that means nothing
    // must be answered with no.
    for (int id = -1; id < 12; id++)
      if (ElementController::Instance()->CheckResonanceElement(id)) found.push_back(id);
    EXPECT_EQ(found, c.resonances) << c.team.size() << " " << c.team.back();
  }
  slots.clear();  // places are saved without elements
  for (auto* name : {"Fara", "Frank"}) {
    auto prefs = player().GenerateHeroPrefs(name, 1, RarityType::Normal);
    player().HeroBagPrefs->Add(prefs);
    slots.push_back({.IsUnlock = true, .HeroId = prefs->Id, .HeroName = name});
  }
  // The slots name no element here, so it has to be found through the heroes in them. Two of Fire
  // give 6.
  EXPECT_TRUE(ElementController::Instance()->CheckResonanceElement(6));
  Hero& fara = hero("Fara");
  EXPECT_GT(fara.stat(StatKey::DMG), fara.stats->base(StatKey::DMG)) << "and heroes get what it gives";
}

TEST_F(Passives, SetsCountByTheirPieces) {
  auto* set = tables().DB_Set_Item->DB_Values().at(0);
  auto pieces = tables().DB_Items->GetSet(set->Id);
  ASSERT_GE(pieces.size(), 4u);
  auto all = [](Hero& h) {
    std::size_t many = 0;
    for (int key = 0; key < int(StatKey::Count); key++)
      if (auto* stat = h.stats->find(StatKey(key))) many += stat->modifiers().size();
    return many;
  };
  std::vector<std::size_t> gained;
  std::size_t bare = all(hero("Oro"));
  for (std::size_t worn = 1; worn <= 4; worn++) {
    auto prefs = std::make_shared<PrefsV1::HeroPrefs>();
    prefs->Name = "Oro";
    std::size_t own = 0;
    for (std::size_t i = 0; i < 4; i++) {
      auto slot = std::make_shared<PrefsV1::EquipmentSlotPrefs>();
      slot->ItemId = pieces[i]->Id;
      // All four slots hold a piece of the set, but those from worn on are locked and may neither
      // give stats nor count for the set.
      slot->IsLocked = i >= worn;
      prefs->Equipments.push_back(slot);
      if (i < worn) own += pieces[i]->StatModifierModels.size();
    }
    // What remains after the bare hero's modifiers and those of the worn pieces comes from the
    // set: nothing for one piece, then one more for each further piece.
    gained.push_back(all(hero(prefs)) - bare - own);
  }
  EXPECT_EQ(gained, (std::vector<std::size_t>{0, 1, 2, 3}));
}
}  // namespace
