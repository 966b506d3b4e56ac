// The guests of the gold dungeon.
#include "engine/globals/time.h"
#include "engine/templates/pool.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/motion/animation_component.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

class Enemy_DG_I : public Enemy {  // trips along
 public:
  PROPS(Enemy_DG_I, Enemy)
  void created() override {
    Enemy::created();
    state->changed.add(this, [this](Actor&) {
      if (state->is(State::StateMoveDirection)) animation->setTimeScale(1.5f);  // until the next animation
    });
  }
};
REGISTER(Enemy_DG_I)
MONSTER(Enemy_DG_III, Enemy)

// Does not fight: it turns up somewhere, runs from place to place, and is gone after fifteen seconds. Its gold stays, either
// way.
class Enemy_DG_II : public Enemy {
 public:
  PROPS(Enemy_DG_II, Enemy)
  PROP(Prefab, _fxDiePrefab);
  std::span<const Move> moves() const override { return {}; }

  void created() override {
    Enemy::created();
    state->changed.add(this, [this](Actor&) {
      if (life_ == Life::Awaited || !state->is(State::StateIdle)) return;
      if (life_ == Life::Appears) {  // and is done with it, or was struck meanwhile
        life_ = Life::Runs;
        soon(15, [this] { fall(); });
      }
      chooseWay();
    });
    health->changed.add(this, [this](BaseHealth& now) {  // after the hit, which still needs it
      if (now.current() <= 0) after(0, [this] { fall(); }, this);
    });
  }
  void onActorSpawned() override {
    life_ = Life::Awaited;
    destination_ = {};
    Enemy::onActorSpawned();
    soon(0.1f, [this] {
      life_ = Life::Appears;
      state->to(State::StateBorn);
      if (auto place = randomPlace()) node().setWorldPosition(*place);
    });
  }
  void frame() override {
    if (isDie) return;
    Enemy::frame();
    if (state->is(State::StateIdle) && !isOver()) walk();
  }

 protected:
  std::string_view poses() const override { return "born idle move fall idle_fall"; }

 private:
  void chooseWay() {
    stoodFor_ = 0;
    auto place = randomPlace();
    if (!place) return;
    destination_ = place;
    if (auto* way = get<Pathfinding2D>()) way->findPath(position(), *place);
  }
  void walk() {
    auto* way = get<Pathfinding2D>();
    if (!way || !destination_) return;
    auto point = way->nextPoint();
    if (!point) {
      animation->play(Anim::Idle, true);
      if ((stoodFor_ += dt()) >= 0.2f) state->to(State::StateIdle);  // and on to the next place
      return;
    }
    animation->play(Anim::Move, true);
    animation->faceTowards(point->x);
    move->stepTo(*point);
    if (distance(position(), *point) < 0.2f) way->passPoint();
  }
  void fall() {
    if (std::exchange(life_, Life::Fallen) == Life::Fallen) return;
    onActorDied();
    if (_fxDiePrefab) take(_fxDiePrefab, position());
    onDespawn();
  }
  std::optional<Vec2> destination_;
  float stoodFor_ = 0;
  enum class Life : std::uint8_t { Awaited, Appears, Runs, Fallen } life_ = Life::Awaited;
};
REGISTER(Enemy_DG_II)

}  // namespace Game::Combat
