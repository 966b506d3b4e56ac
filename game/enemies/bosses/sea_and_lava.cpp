// The sea lady, and the lava king with all that he falls apart into.
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/templates/pool.h"
#include "game/combat/entity/team.h"
#include "game/combat/projectiles/bullet.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/core/random_utils.h"
#include "game/enemies/bosses/heroes_in_reach.h"
#include "game/enemies/champions.h"
#include "game/enemies/thrower.h"

namespace Game::Combat {

class Boss_Fish_Artina : public Thrower<Boss> {
 public:
  PROPS(Boss_Fish_Artina, Thrower<Boss>)
  PROP(PrefabOf<BaseStatus>, stunStatus);
  MOVES({}, {1, "skill1", Strike::Throw, 8}, {2, "skill2", Strike::Own, 10})

 protected:
  // Skill 1 stays with Thrower; skill 2 stuns one hero who can be held, and does nothing when
  // there is none.
  void perform(const Move& move) override {
    if (move.strike != Strike::Own) return Thrower::perform(move);
    if (Actor* hero = randomHero(*this, true); hero && hero->status) hero->status->add(this, stunStatus);
  }
  std::optional<BossAchievement> achievement() const override { return BossAchievement::Artina; }
};
REGISTER(Boss_Fish_Artina)

class Boss_Lava_King : public Boss {
 public:
  PROPS(Boss_Lava_King, Boss)
  PROP(PrefabOf<Bullet>, _bulletPrefab);
  PROP(Ref<Node>, _transformPoint);
  PROP(PrefabOf<Enemy>, _lavaKingLv1);
  PROP(PrefabOf<Enemy>, _lavaKingLv2);
  PROP(int, _lvClone) = 0;  // how often he has fallen apart
  MOVES({}, {1, "skill1", Strike::Own, 10})

  void onDespawn() override {
    // _lvClone picks the next size: 0 gives two of _lavaKingLv1, 1 gives two of _lavaKingLv2, 2
    // gives none. With templates numbered so, one king makes 2 and then 4 more, seven in all.
    const Prefab* smaller[] = {&_lavaKingLv1, &_lavaKingLv2};
    for (int i = 0; i < 2 && _lvClone >= 0 && _lvClone < 2; i++) {
      summon(*smaller[_lvClone], position() + RandomUtils::InCircle(random(), 0.75f));
    }
    // Comes last, because it takes him off the field and moves him to startPosition; the pieces
    // need the place where he fell.
    Boss::onDespawn();
  }

 protected:
  void InitStat() override {
    Boss::InitStat();
    // Boss::InitStat() has already filled health from the unreduced stats, so it is set again
    // below, to a whole number.
    float less = _lvClone == 1 ? -0.75f : _lvClone == 2 ? -0.88f : 0;
    if (less < 0)
      for (auto key : {StatKey::HP, StatKey::DMG, StatKey::ARMOR})
        stats->addModifier(key, {less, StatModType::PercentMul}, this);
    health->setMax(std::trunc(stat(StatKey::HP)));
    health->setCurrent(health->max());
  }
  void perform(const Move& move) override {
    if (move.strike != Strike::Own) return Boss::perform(move);
    Actor* hero = randomHero(*this, false);
    // Leaves before a rock is taken from the pool, so none is taken without being fired.
    if (!hero) return;
    Bullet& rock = take(_bulletPrefab, _transformPoint->worldPosition());
    // Enemies that are not heroes go into the rock's filter before it flies.
    team().enemies.each([&](Actor& a) {
      if (a.actorType != EActorType::Hero) rock.setFilter(a);
    });
    rock.fire(*this, hero);
    sound().play("throw");
  }
  // Only the first king counts; his pieces fall without the signal, so one fight counts once.
  std::optional<BossAchievement> achievement() const override {
    return _lvClone == 0 ? std::optional(BossAchievement::LavaKing) : std::nullopt;
  }
};
REGISTER(Boss_Lava_King)

}  // namespace Game::Combat
