#pragma once
// One of the player's heroes on the wall. Its numbers come from the tables and from the player's record of it: level,
// rarity, gear, talents, and the elements of the team. All heroes attack alike; what makes one of them is its skill:
//
//   class Hero_Buro : public Hero {
//    public:
//     PROPS(Hero_Buro, Hero)
//     PROP(std::vector<PrefabOf<BaseStatus>>, _statusPrefabs);       by the skill's tier, the lowest first
//    protected:
//     Course course() const override { return {.sound = "Buro"}; }   what it plays
//     void strike(const std::string&) override { ... }               at each event of that animation
//   };
//
// The player's finger points at the field: the attacks stop. It lets go there: the hero casts, and fights on when the
// animation is over. Whatever comes between (stuns, the end of the battle) calls cutShort, which puts right what the skill
// has changed.
#include "engine/templates/pool.h"
#include "game/combat/entity/team.h"
#include "game/combat/field/game_state_controller.h"
#include "game/save/records/hero_prefs.h"
#include "game/tables/db_heroes.h"

namespace Game {
class ButtonSkillHero;
class SkillInputCtrl;
}  // namespace Game

namespace Game::Combat {

class BasePassive;

// Whom skills reach: monsters that are seen and live.
template <class F> void eachEnemyInView(const Actor& actor, F&& f) {
  actor.team().enemies.each([&](Actor& a) {
    if (a.isThere() && a.isVisible()) f(a);
  });
}
Actor* randomEnemyInView(const Actor& actor, const Actor* except = nullptr);  // null when there is none

enum class ESkillCastType : std::int32_t { None, Instant, Line, Aoe };

class Hero : public Actor {
 public:
  PROPS(Hero, Actor)
  PROP(std::string, _id);  // in the tables: "Kai"
  PROP(ESkillCastType, _skillCastType) = ESkillCastType::Instant;
  PROP(std::vector<Ref<BasePassive>>, _passives);

  std::shared_ptr<PrefsV1::HeroPrefs> Prefs;            // the player's record, set before the first frame
  int LevelSkillAct() const { return levelSkillAct_; }  // the skill's tier, from 0
  int Level() const { return Prefs ? Prefs->Level : 0; }
  ButtonSkillHero* ButtonSkill() const { return buttonSkill_; }
  bool isCasting() const { return phase_ != Phase::Free; }  // from the touch to the end of the skill
  virtual bool canBeHeld() const { return true; }  // false: bosses leave it alone, since its skill takes it off the wall
  virtual Rect reach() const { return {-1.4f, -0.8f, 2.8f, 2.4f}; }  // of an aimed skill, about the place that was chosen

  // The skill's object of the present tier. A list that is too short answers its last one.
  template <class T> const T& ofTier(const std::vector<T>& list) const {
    if (list.empty()) fail(_id + " has nothing for its skill");
    return list[std::min(std::size_t(levelSkillAct_), list.size() - 1)];
  }

  // ---- Of the player's hand; the aim calls them.
  bool canCast() const;  // nothing holds it, and its last skill is over
  void beginAim();
  void moveAim(Vec2 at);
  void cast(Vec2 at);
  void failAim();

  static void shake(int vibrato = 20);                                 // the battle's camera
  static Vec2 randomPlace();                                           // anywhere on the field where one can stand
  const Physics::Found& RaycastAoe(Vec2 center, float radius) const {  // monsters about a place, at most eight
    return physics().overlapCircle(center, radius, enemyLayers(), 8);
  }

  // ---- Hooks; overrides call these first.
  void created() override;
  void firstFrame() override;
  void frame() override;
  void destroyed() override;
  void onBeginCasting(int skill) override;
  void onAnimationStart(const Figure::Entry& entry) override;
  void onAnimationEvent(const Figure::Entry& entry, const std::string& event) override;
  void onAnimationComplete(const Figure::Entry& entry) override;
  std::vector<State> states() const override;
  std::string neededAnimations() const override { return "idle atk1+"; }
  void check(const Report& report) const override;

 protected:
  struct Course {  // how a skill is played
    std::string_view cast = "skill1";
    std::string_view aim;      // loops while the player aims
    std::string_view sound;    // at the cast
    std::string_view strikes;  // whose events strike, if not those of the cast
    bool isGreat = false;      // the hero stands out meanwhile; in the tutorial the field darkens, too
    bool isRova = false;       // always, and with her own picture
  };
  virtual Course course() const { return {}; }
  virtual void onCast(Vec2 /*at*/) {}  // at once, where the finger let go
  virtual void strike(const std::string& /*event*/) {}
  virtual void onPlayed(std::string_view animation);  // any but an attack; that of the cast ends the skill
  virtual void cutShort() {}
  virtual void OnGameStateChanged(GameStateEnum state);

  bool isPlaying() const { return phase_ == Phase::Casting; }  // the finger has let go, and the skill is not over
  void endSkill();                                             // fights on
  void standOut(bool on);
  void play(std::string_view animation, bool loops = false);  // from its beginning

  template <class T> T& place(const PrefabOf<T>& prefab, Vec2 at) {  // and it strikes as its template says
    T& made = take(prefab, at);
    made.fire(*this);
    return made;
  }
  Vec2 home() const { return home_; }  // its place on the wall
  void goHome();

 private:
  enum class Phase : std::uint8_t { Free, Aiming, Casting, Cut };  // Cut: something holds it; when that ends, it is free
  void InitStat();
  void AddEquipmentBonus();
  void AddElementalBonus();
  void onStateChanged();
  void toIdle();
  SkillInputCtrl* aim() const;

  Phase phase_ = Phase::Free;
  bool isOwnChange_ = false;  // of its state
  bool standsOut_ = false;
  Ref<Actor> chosen_;  // by the player, still out of reach
  int levelSkillAct_ = 0;
  Vec2 home_;
  Ref<ButtonSkillHero> buttonSkill_;
};

}  // namespace Game::Combat
