// The skill button under a real finger: what it costs, and what takes an aim back.
#include "engine/ui/ui.h"
#include "game/heroes/button_skill_hero.h"
#include "tests/heroes/wall_watch.h"

namespace {
using namespace Game;
using namespace Game::Combat;

// Plays fingers on a skill button and checks what the hero, the wall's mana, the cooldown and the
// speed of time make of it. The fixture adds a canvas to the scene that its base has set up;
// ready() gives a hero a button, waits out the first cooldown and only then puts a target on the
// field. Tests press, move and release through input(), run frames in between, and read the
// outcome from the button, the hero, aim and timeScale(). A cast takes mana and starts the
// cooldown, while an aim that is taken back does neither.
struct SkillButton : WallWatch {
  // field lies 120 right of the default button's centre and 280 above it, far beyond its half
  // width of 44, so a release there counts as aimed.
  static constexpr Vec2 at{640, 640}, field{760, 360};
  Node* canvas = nullptr;
  void SetUp() override {
    WallWatch::SetUp();
    canvas = &run.scene().addChild("Canvas");
    addCanvas(*canvas, 0);
  }
  ButtonSkillHero& buttonOf(Hero& h, Vec2 place = at) {
    Node& made = Prefab::load("common/skill_button").make(*canvas);
    // Tests name the button's centre, but the box is read by its corner: 640 - 44 = 596, and the
    // button reaches from 596 to 684.
    Box::read("top-left 88x88 " + std::to_string(int(place.x) - 44) + "," + std::to_string(int(place.y) - 44), *made.box());
    auto& button = made.need<ButtonSkillHero>();
    button.OnInit(h);
    return button;
  }
  Hero& ready(const std::string& name, ButtonSkillHero*& button) {
    Hero& h = hero(name);
    button = &buttonOf(h);
    EXPECT_TRUE(button->isCooling()) << "every skill begins cooling down";
    pass(h.stat(StatKey::CD_SKILL) + 0.1f);
    EXPECT_TRUE(button->isReady());
    target({4, -1});  // somebody to cast at
    return h;
  }
  // The id that press, release and drag send. A test sets it to 1 to act with a second finger
  // while 0 is still down.
  int finger = 0;
  void press(Vec2 where = at) { input().press(finger, where), run.frame(); }
  void release(Vec2 where) { input().release(finger, where), run.frame(); }
  void drag(Vec2 from, Vec2 to) {
    press(from);
    // Moves in fifths with a frame after each, as a real finger would: from at to field the first
    // stop is {664, 584}.
    for (int i = 1; i <= 5; i++) input().move(finger, from + (to - from) * (float(i) / 5)), run.frame();
    release(to);
  }
};

TEST_F(SkillButton, ATapCastsAndTheWallPays) {
  ButtonSkillHero* button;
  Hero& fara = ready("Fara", button);
  float cost = fara.stat(StatKey::MP_SKILL);
  // One short of the price must refuse, the exact price must do, and then nothing is left.
  wall->mana->setCurrent(cost - 1);
  press();
  release(at);
  EXPECT_FALSE(fara.isCasting()) << "too dear";
  wall->mana->setCurrent(cost);
  press();
  EXPECT_FLOAT_EQ(timeScale().value(), 0.25f);
  release(at);
  EXPECT_TRUE(fara.isCasting());
  EXPECT_EQ(wall->mana->current(), 0);
  EXPECT_TRUE(button->isCooling());
  int done = 0;
  button->OnCooldownCompleted.add(nullptr, [&] { ++done; });
  // Ends the cooldown early; the 0.2 seconds that follow would betray a handler that is called
  // twice.
  button->SetCooldownComplete();
  pass(0.2f);
  EXPECT_EQ(done, 1);
  EXPECT_FALSE(button->isReady()) << "there is no mana";
}

TEST_F(SkillButton, ShowsWhetherItCanBeCast) {
  Hero& fara = hero("Fara");
  ButtonSkillHero& button = buttonOf(fara);
  // Runs a frame first, because the pictures follow the hero's state only when the button updates.
  // Cooling and bright are separate: without mana a button is neither.
  auto shows = [&](bool isCooling, bool isBright, const char* when) {
    SCOPED_TRACE(when);
    run.frame();
    EXPECT_EQ(button._baseCooldown->activeSelf(), isCooling);
    EXPECT_EQ(button._imgIcon->effect == ImageEffect::none, isBright);
    EXPECT_EQ(button._shine->activeSelf() && button._shine->alpha == 1, isBright);
    EXPECT_EQ(button._uiEffect->piece == "skill_ready", isBright);
  };
  shows(true, false, "cooling down");
  float all = fara.stat(StatKey::CD_SKILL);
  pass(all / 2);
  EXPECT_NEAR(button._imgFilled->fill, 0.5f, 0.02f);
  // The text shows whole seconds, cut and not rounded: with 7.5 left it reads 7.
  EXPECT_EQ(button._tmpCooldown->text, std::to_string(int(all / 2)));
  pass(all / 2 + 0.1f);
  shows(false, true, "ready");
  wall->mana->setCurrent(0);
  shows(false, false, "there is no mana");
  wall->mana->setCurrent(100);
  shows(false, true, "there is mana again");
  // Cooldown and mana are both fine here, so the lock alone must be what keeps the button from
  // being ready.
  button.Lock();
  EXPECT_TRUE(button._lock->activeSelf());
  EXPECT_FALSE(button.isReady());
  button.Unlock();
  EXPECT_FALSE(button._lock->activeSelf());
  target({4, -1});
  press();
  release(at);
  shows(true, false, "cast");
  press();
  EXPECT_FLOAT_EQ(timeScale().value(), 1) << "nothing to aim with";
  release(at);
}

TEST_F(SkillButton, ASecondFingerAimsWhileTheFirstOneShoots) {
  ButtonSkillHero* button;
  Hero& kai = ready("Kai", button);
  press(field);
  finger = 1;
  press();
  // Both fingers move before the frame runs. Finger 0 goes 50 aside and finger 1 to field, so a
  // mark that followed the wrong one would be 50 off.
  input().move(0, field + Vec2{50, 0}), input().move(1, field), run.frame();
  EXPECT_LT(distance(worldToScreen(aim->aoeTarget->worldPosition()), field), 1) << "the mark is under the finger that aims";
  input().release(0, field), run.frame();
  EXPECT_FLOAT_EQ(timeScale().value(), 0.25f) << "the other one is still there";
  release(field);
  EXPECT_TRUE(kai.isCasting());
  EXPECT_TRUE(button->isCooling());
}

TEST_F(SkillButton, TwoThumbsCastTwoSkills) {  // the second comes down before the first has let go
  Vec2 place = at;
  // Gives each new hero a button of its own: exchange hands out the old place and moves the next
  // one by 100, so Fara's is at x 640, Oro's at 740 and Kai's at 840. The order in which the
  // heroes are made below decides this.
  dynamic_cast<SiegeBattle&>(*battle).panel = [&](Actor& h) {
    return &buttonOf(dynamic_cast<Hero&>(h), std::exchange(place, place + Vec2{100, 0}));
  };
  Hero &fara = hero("Fara"), &oro = hero("Oro"), &kai = hero("Kai");
  target({4, -1});
  for (Hero* next : {&oro, &kai}) {
    SCOPED_TRACE(next->_id);
    pass(20);
    wall->mana->setCurrent(100);
    finger = 0, press();
    finger = 1, press(at + Vec2{next == &oro ? 100.f : 200.f, 0});
    input().release(0, at), run.frame();
    input().move(1, field), run.frame();
    release(field);
    for (Hero* h : {&fara, next}) EXPECT_TRUE(h->isCasting() && h->ButtonSkill()->isCooling()) << h->_id;
    // Both skills are paid from the same mana, so a cast that was lost or paid twice shows in the
    // sum.
    EXPECT_FLOAT_EQ(wall->mana->current(), 100 - fara.stat(StatKey::MP_SKILL) - next->stat(StatKey::MP_SKILL));
    EXPECT_FLOAT_EQ(timeScale().value(), 1);
  }

  pass(20);
  wall->mana->setCurrent(100);
  finger = 0, press(at + Vec2{200, 0});
  input().move(0, field), run.frame();
  // The same overlap the other way round: Kai's aim is already out on the field when a tap on
  // Fara's button comes and goes.
  finger = 1, press(), release(at);
  EXPECT_TRUE(fara.isCasting() && fara.ButtonSkill()->isCooling()) << "beside an aim, too";
  EXPECT_TRUE(aim->isAiming(kai));
  input().release(0, field), run.frame();
  EXPECT_TRUE(kai.isCasting() && kai.ButtonSkill()->isCooling());
  EXPECT_FLOAT_EQ(wall->mana->current(), 100 - fara.stat(StatKey::MP_SKILL) - kai.stat(StatKey::MP_SKILL));
}

TEST_F(SkillButton, TheMarkFollowsTheMonstersWhileTheFingerRests) {
  ButtonSkillHero* button;
  ready("Gluto", button);
  Enemy& monster = target({-2, 1.5f});
  press();
  input().move(0, field), run.frame();
  for (bool isThere : {false, true, false}) {
    // Only the monster moves, never the finger: the mark has to look again by itself, and its
    // alpha is 1 only while somebody is there to be hit.
    monster.node().setWorldPosition(isThere ? screenToWorld(field) : Vec2{-2, 1.5f});
    run.frame(), run.frame();
    EXPECT_EQ(aim->aoeTarget->alpha == 1, isThere);
  }
  release(field);
}

TEST_F(SkillButton, TapsOnASkillThatWantsAnAimChangeNoAttack) {  // Taz had none left, and Kai four times as many
  for (auto name : {"Kai", "Taz"}) {
    SCOPED_TRACE(name);
    ButtonSkillHero* button;
    Hero& h = ready(name, button);
    int attacks = 0;
    signal<OnHitSignal>().add(&h, [&](const HitEvent& hit) { attacks += &hit.attacker == &h; });
    // Counts the hero's hits over 40 rounds of 0.25 seconds, thus about 10 seconds, with or
    // without a tap in each round. The two counts may differ by one.
    auto count = [&](bool taps) {
      attacks = 0;
      for (int i = 0; i < 40; i++) {
        if (taps) press();
        if (taps) release(at);
        pass(0.25f);
      }
      return attacks;
    };
    int before = count(false);
    EXPECT_GT(before, 5);
    EXPECT_NEAR(count(true), before, 1);
    EXPECT_TRUE(button->isReady());
    // The next hero's button takes the same place, so this one has to be gone before it is
    // pressed.
    h.node().destroy(), button->node().destroy(), run.frame();
  }
}

TEST_F(SkillButton, AHeroWhoIsHeldUnderARestingFingerIsAimedWithNoMore) {
  ButtonSkillHero* button;
  Hero& kai = ready("Kai", button);
  press();
  EXPECT_TRUE(aim->isAiming(kai));
  // The hold itself ends the aim and its slow time, before the finger lifts; the later release
  // finds no aim and costs no mana.
  kai.status->add(nullptr, PrefabOf<BaseStatus>::load("statuses/Stun"));
  EXPECT_FALSE(aim->isAiming(kai));
  EXPECT_FLOAT_EQ(timeScale().value(), 1);
  release(field);
  EXPECT_EQ(wall->mana->current(), 100);
}

TEST_F(SkillButton, AnAimIsTakenBackInManyWays) {
  ButtonSkillHero* button;
  Hero& kai = ready("Kai", button);
  Node& menu = canvas->addChild(std::make_unique<Node>("Menu"));
  menu.setBox(std::make_unique<Box>());
  Box::read("top-right 200x200", *menu.box());
  menu.add<Image>().touch = true;
  struct Case {
    const char* name;
    std::function<void()> play;
    bool casts;
  };
  // All cases share one hero and one button, so the only one that casts must stay last: its
  // cooldown would spoil whatever came after. The tap ends at y 590, 6 above the button's edge,
  // and still counts as a tap.
  for (auto& c : std::vector<Case>{
           {"a tap", [&] { drag(at, at + Vec2{0, -50}); }, false},
           {"over a menu", [&] { drag(at, {1200, 60}); }, false},
           {"back to the button",
            [&] { press(), input().move(0, field), run.frame(), input().move(0, at), run.frame(), release(at); }, false},
           {"another program comes", [&] { press(), input().move(0, field), run.frame(), input().lose(0), run.frame(); },
            false},
           {"the mana is gone",
            [&] { press(), input().move(0, field), run.frame(), wall->mana->setCurrent(0), release(field); }, false},
           {"the button is gone",
            [&] {
              // The button is switched on again for the cases that follow.
              press(), input().move(0, field), run.frame(), button->node().setActive(false), run.frame(), release(field),
                  button->node().setActive(true);
            },
            false},
           {"the hero is held",
            [&] {
              press(), input().move(0, field), run.frame();
              kai.status->add(nullptr, PrefabOf<BaseStatus>::load("statuses/Lock"), true);
              release(field);
              // Long enough for the hold to wear off, since the last case needs a hero who can
              // cast.
              pass(5);
            },
            false},
           {"onto the field", [&] { drag(at, field); }, true}}) {
    SCOPED_TRACE(c.name);
    wall->mana->setCurrent(100);
    c.play();
    EXPECT_EQ(kai.isCasting(), c.casts);
    EXPECT_EQ(button->isCooling(), c.casts);
    // A cast keeps the skill locked while it runs; an aim that is taken back must leave no lock
    // behind.
    EXPECT_EQ(kai.skill->isLocked(), c.casts);
    EXPECT_FLOAT_EQ(timeScale().value(), 1);
    EXPECT_FALSE(aim->aoeTarget->active());
    run.frame();
  }
}
}  // namespace
