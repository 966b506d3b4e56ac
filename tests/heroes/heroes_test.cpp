// What all heroes have in common: their numbers, their attack, and the way of a skill whatever comes between.
#include "tests/heroes/wall_watch.h"
#include "game/battle/game_state_controller.h"

namespace {
using namespace Game;
using namespace Game::Combat;

const std::vector<std::string> everybody{"Ahelaza", "Buro", "Chin",  "Fara", "Felinn", "Frank", "Gluto", "Helena",
                                         "Kado",    "Kai",  "Kana",  "Katti", "Kazumi", "Luci",  "Manas", "Oro",
                                         "Rova",    "Semu", "Taz",   "Tifani", "Tina",  "Tunka"};

TEST_F(WallWatch, NumbersComeFromTheRowAndTheRecord) {
  auto* row = Dataconnector::Instance().DB_Heroes->Get("Helena");
  Hero& helena = hero("Helena", 20);
  EXPECT_FLOAT_EQ(helena.stat(StatKey::DMG), row->BaseDamage + 20 * *row->UpDamage.find(RarityType::Normal));
  EXPECT_FLOAT_EQ(helena.stat(StatKey::ATK_SP), row->BaseAttackSpeed * (1 + 20 * row->UpAttackSpeed));
  EXPECT_GT(helena.stat(StatKey::ID_ELEMENTAL_WATER), 0);
  EXPECT_EQ(helena.LevelSkillAct(), 1);
  EXPECT_EQ(hero("Kai", 1, {-4.5f, 1}).LevelSkillAct(), 0);
}

// Each hero attacks, casts, and attacks again; its skill reaches somebody.
TEST_F(WallWatch, EveryHeroAttacksAndCasts) {
  for (auto& name : everybody) {
    SCOPED_TRACE(name);
    Hero& h = hero(name, 1);
    std::vector<Enemy*> crowd;
    for (int i = 0; i < 9; i++) crowd.push_back(&target({1.f + float(i % 3) * 2, -1.5f + float(i / 3) * 1.5f}));
    int attacks = 0, skillHits = 0;
    auto heard = signal<OnHitSignal>().add(nullptr, [&](const HitEvent& hit) {
      if (&hit.attacker == &h) (hit.source._isSkill ? skillHits : attacks)++;
    });
    EXPECT_TRUE(until([&] { return attacks > 0; }, 8)) << "it does not attack";
    Vec2 home = h.position();
    float before = wall->health->current();
    ASSERT_TRUE(aim->OnTouchDown(h, worldToScreen(h.position())));
    EXPECT_FLOAT_EQ(timeScale().value(), 0.25f);
    pass(0.2f);
    aim->OnTouching(worldToScreen({3, 0}));
    pass(0.2f);
    aim->OnTouchUpSuccess(worldToScreen({3, 0}));
    EXPECT_FLOAT_EQ(timeScale().value(), 1);
    EXPECT_TRUE(h.isCasting());
    EXPECT_TRUE(until([&] { return !h.isCasting(); }, 20)) << "its skill never ends";
    pass(2.5f);
    bool isBlessing = name == "Helena" || name == "Buro" || name == "Tifani";
    EXPECT_TRUE(skillHits > 0 || isBlessing);
    if (name == "Helena") EXPECT_EQ(wall->status->count(Status::DecreaseDmgTaken), 1);
    if (name == "Buro") EXPECT_TRUE(std::all_of(crowd.begin(), crowd.end(), [](Enemy* m) { return m->stats->base(StatKey::HP) > 0; }));
    EXPECT_EQ(h.position(), home);
    EXPECT_EQ(h.node().layer, Layer::Player);
    EXPECT_TRUE(h.collider->isOn());
    attacks = 0;
    EXPECT_TRUE(until([&] { return attacks > 0; }, 8)) << "it does not attack any more";
    EXPECT_GE(wall->health->current(), before);
    std::printf("%s: %d hits by the skill\n", name.c_str(), skillHits);
    heard.remove();
    h.node().destroy();
    for (Enemy* m : crowd) m->onDespawn();
    run.frame();
    wall->status->clear(true);
  }
}

}  // namespace
