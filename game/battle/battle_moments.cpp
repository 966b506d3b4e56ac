// What the field answers to its great moments: a boss that comes, a boss that falls, a monster that is gone. It only shows
// and sounds; nothing of the battle depends on it.
#include "engine/globals/time.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "engine/tree/routine.h"
#include "engine/tree/schedule.h"
#include "game/battle/gameplay_controller.h"
#include "game/combat/damage/damage.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/camera_effect.h"
#include "game/combat/motion/animation_component.h"
#include "game/enemies/champions.h"

namespace Game {
using Combat::Actor;

class BattleMoments : public BaseBehaviour {
 public:
  PROPS(BattleMoments, BaseBehaviour)
  PROP(Prefab, monsterGone);
  PROP(Prefab, bossGone);
  PROP(Prefab, bossStep);          // under its heavy feet
  PROP(bool, isBossHeard) = true;  // false: something else announces it
  PROP(float, slowFor) = 0.3f;     // real seconds, when a boss falls

  void firstFrame() override {
    signal<Combat::ActorSpawnedSignal>().add(this, [this](Actor& actor) {
      if (auto* boss = dynamic_cast<Combat::Boss*>(&actor); boss && boss->isAnnounced) start(arrive(&actor));
    });
    signal<Combat::OnHitSignal>().add(this, [this](const Combat::HitEvent& hit) {
      if (!hit.result->lastHit) return;
      if (dynamic_cast<Combat::Boss*>(&hit.defender)) fall(hit.defender);
      else if (isMonster(hit.defender.actorType)) start(vanish(&hit.defender));
    });
  }

 private:
  static constexpr float calmAgain = 2;  // seconds after its fall: some leave others behind
  Routine arrive(Ref<Actor> boss) {      // felt before it is seen
    if (isBossHeard) sound().play("boss_coming");
    changeMusic("bgm_gameplay", "bgm_boss");
    for (int step = 1; step <= 5; step++) {
      co_await Seconds(0.65f);
      if (!boss || boss->isDie) co_return;
      sound().play("wall_hit_big", 0.3f + 0.1f * float(step));
      shakeBattle(20 + 10 * step);
      if (boss->isVisible()) take(bossStep, boss->position());
    }
  }
  static void changeMusic(std::string_view from, std::string_view to) {  // unless the battle is over, or has none
    if (sound().currentMusic() == from) sound().music(to, 0.5f);
  }
  void fall(Actor& boss) {
    auto isBoss = [](Actor& monster) { return !monster.isDie && dynamic_cast<Combat::Boss*>(&monster); };
    after(
        calmAgain,
        [isBoss] {
          if (!Combat::battlefield().monsters.allies.first(isBoss)) changeMusic("bgm_boss", "bgm_gameplay");
        },
        this);
    take(bossGone, boss.centerPoint());
    shakeBattle(100);
    timeScale().linger(true);
    tween(*this, {.seconds = slowFor, .unscaled = true, .done = [] { timeScale().linger(false); }});
  }
  Routine vanish(Ref<Actor> monster) {  // in a cloud, where it lies
    auto* figure = monster->animation ? monster->animation->figure() : nullptr;
    auto fades = [&] {
      auto* now = figure->current();
      return now && now->name == monster->animationName(Combat::Anim::Die) && now->time > now->length - 0.2f;
    };
    while (figure && monster && monster->isDie && !fades()) co_await NextFrame();
    if (!monster || !monster->isDie) co_return;
    auto middle = figure ? figure->bonePlace("root", {0, -monster->height * Node::unit / 2}) : std::nullopt;
    take(monsterGone, monster->position() + Vec2{middle ? middle->x / Node::unit : 0, monster->height / 4});
  }
};
REGISTER(BattleMoments)

}  // namespace Game
