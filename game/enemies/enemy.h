#pragma once
// A monster: its numbers come from its row of DB_Monsters, raised by the levels of the stage; its brain decides when it
// walks and strikes. What makes a kind is the list of its moves. A kind that only strikes with its attacker needs none of
// its own:
//   MONSTER(Enemy_Tr_I, Enemy)
// Others give their moves, and override `perform` for what is theirs alone (game/enemies/monsters, game/enemies/bosses).
#include "engine/templates/template.h"
#include "engine/tree/schedule.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/game_state_controller.h"
#include "game/combat/motion/path_finder.h"
#include "game/tables/db_map.h"
#include "game/tables/db_monsters.h"
#include <span>

namespace Game {
class SpriteElemental;
}

namespace Game::Combat {

class IAttacker;

Prefab enemyTemplate(std::string_view id);  // of DB_Monsters; empty when there is none

// What one skill is: its animation plays once, each event of that strikes, and its end is the end of the cast.
enum class Strike : std::uint8_t {
  None,
  Attack,  // with its attacker: a blow, or a shot at its target
  Throw,   // with its second attacker
  Own      // the work of the class
};
struct Move {
  int skill = 0;
  std::string_view animation = "atk1";
  Strike strike = Strike::Attack;
  float cooldown = 0;  // seconds; 0: as often as the books say
  int vibrato = 20;    // how a blow shakes the camera
  float power = 1;     // of a blow, in shares of the damage
  int most = 0;        // strikes in one cast; 0: one for each event
};

class Enemy : public Actor, public Roamer {
 public:
  PROPS(Enemy, Actor)
  PROP(std::string, _id);                     // of DB_Monsters
  PROP(Vec2, startPosition);                  // where it lies in its pool
  PROP(std::string, dieSound) = "die_beast";  // by what it is made of

  // ---- Set by the spawner each time, before it enters the field.
  const DB_Map_Model* mapModel = nullptr;     // must last as long as the battle
  std::function<void(Actor&)> OnEnemyDieing;  // told once, as it falls: loot and counters
  std::function<Actor*(const Prefab& kind, Vec2 place)> callKin;

  // The cells of the grid that it roams to; the upper bounds are excluded.
  virtual std::pair<int, int> boundRandomMoveX() const { return {8, 18}; }
  virtual std::pair<int, int> boundRandomMoveY() const { return {2, 8}; }
  int randomMoveX();
  int randomMoveY();
  std::optional<Vec2> randomPlace() override;  // the middle of such a cell

  virtual std::span<const Move> moves() const;
  virtual std::string_view SpineId() const { return _id; }  // its figure, when the template has none

  void soon(float seconds, std::function<void()> step);  // unless it has died or the battle has ended by then
  bool isOver() const { return isOver_; }                // the battle has been decided

  // ---- Hooks; overrides call these first.
  void created() override;
  void onActorSpawned() override;
  void onActorDied() override;
  void onDespawn() override;
  void frame() override;
  void onBeginCasting(int skill) override;
  void onAnimationEvent(const Figure::Entry& entry, const std::string& event) override;
  void onAnimationComplete(const Figure::Entry& entry) override;
  std::string neededAnimations() const override;
  std::vector<State> states() const override;
  void check(const Report& report) const override;

 protected:
  virtual void InitStat();
  virtual const Move* moveFor(int skill) const;          // that it would make now
  virtual void perform(const Move& move);                // at each event
  virtual IAttacker* second() const { return nullptr; }  // for Strike::Throw
  virtual void OnGameStateChanged(GameStateEnum state);
  virtual std::string_view poses() const { return "idle move die fall idle_fall"; }  // animations that it cannot be without

  void endCast(int skill);  // idle again, and the cooldown begins
  void addAffixes(const OrderedMap<std::string, float>& affixes);
  void setImmuneToBlows(bool on) {
    if (damage) damage->setImmune(MethodType::MELEE, on);  // its first pose comes before its parts are complete
  }
  void tellWardedBlows(const Prefab& word);       // shows it whenever it was immune to a hit; once an object
  static void shake(int vibrato = 20);            // the battle's camera
  Enemy* summon(const Prefab& kind, Vec2 place);  // its own kin; the battle is not won while they live
  Enemy* summon(std::string_view id, Vec2 place) { return summon(enemyTemplate(id), place); }

 private:
  void FindObstacle();
  void makeRoom();
  void showDistance();
  SpriteElemental* badge_ = nullptr;  // of its element, if the template has one
  JobHandle jobFindObstacle_;
  int strikes_ = 0;  // in this cast
  float aside_ = 0;  // units a second, up or down
  bool isOver_ = false;
};

// A kind of its own name, for the templates. What follows the base: its moves.
#define MONSTER(Class, Base, ...)  \
  class Class : public Base {      \
   public:                         \
    PROPS(Class, Base)             \
    __VA_OPT__(MOVES(__VA_ARGS__)) \
  };                               \
  REGISTER(Class)
#define MOVES(...)                               \
  std::span<const Move> moves() const override { \
    static constexpr Move all[] = {__VA_ARGS__}; \
    return all;                                  \
  }

}  // namespace Game::Combat
