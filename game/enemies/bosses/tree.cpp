/*
 * Plays the tree's circle for two forms, a Clone and a Boss, and holds the stun, bullet and
 * saplings that belong to it. grow() raises the shield and the saplings, frame() notices when both
 * have fallen and calls SetImmune() to stun the tree, and two listeners added in created() end the
 * stun and start over. saplings_, stun_ and isStunned_ carry the circle from one step to the next.
 */
#include "game/enemies/bosses/tree.h"
#include "game/combat/behaviour/state_component.h"
#include "game/combat/behaviour/target_finder.h"
#include "game/combat/stats/stat_component.h"
#include "game/combat/status/status_component.h"
#include "game/core/random_utils.h"
#include "game/enemies/bosses/heroes_in_reach.h"
#include "game/enemies/champions.h"

namespace Game::Combat {
REGISTER(LabyrinthTreeStun)
REGISTER(BulletLabyrinthTree)

State LabyrinthTreeStun::pose() const { return State::StateStun; }

void BulletLabyrinthTree::fire(Actor& owner) {
  Bullet::fire(owner);
  Actor* target = owner.targetFinder ? owner.targetFinder->current() : nullptr;
  if (owner.isDie || !target) return;
  _damageDealer._source.setValue(owner.stat(StatKey::DMG) * _dmgMultiplier);
  _damageDealer.deal(owner, *target);
}

// ---- Its circle: shielded, stunned, shielded again.
template <class Base> void Tree<Base>::created() {
  Thrower<Base>::created();
  // Coming back to idle is what ends the stunned part, whether the lost health or something else
  // stopped the stun.
  this->state->changed.add(this, [this](Actor&) {
    if (!isStunned_ || this->isDie || this->isOver() || !this->state->is(State::StateIdle)) return;
    isStunned_ = false;
    grow();
  });
  // With 1000 at most and 700 when the stun began, it stops at 500 or less. stun_ is emptied
  // before stop(), so a further change of health cannot stop it twice.
  this->health->changed.add(this, [this](BaseHealth& now) {
    if (!isStunned_ || !stun_ || now.current() > healthBefore_ - 0.2f * now.max()) return;
    std::exchange(stun_, nullptr)->stop();
  });
}
template <class Base> void Tree<Base>::onActorSpawned() {
  // Cleared before the base spawns it: that goes to idle, and a flag left from an earlier life
  // would make the listener grow saplings too early.
  isStunned_ = false;
  stun_ = nullptr;
  Thrower<Base>::onActorSpawned();
  auto place = pathfinder() ? pathfinder()->findNode(15, 4) : std::nullopt;
  if (!place) return;
  this->node().setWorldPosition(*place);
  grow();
}
template <class Base> void Tree<Base>::grow() {
  Node* points[] = {pointMini1, pointMini2};
  for (int i = 0; i < 2; i++) saplings_[i] = this->summon(miniTreePrefab, points[i]->worldPosition());
  show(true);
  // Must follow the base's onActorSpawned(), which switches the immunity off.
  this->setImmuneToBlows(true);
}
template <class Base> void Tree<Base>::show(bool on) {
  for (Node* part : {ray1.get(), ray2.get(), shield.get()}) part->setActive(on);
}
template <class Base> void Tree<Base>::frame() {
  Thrower<Base>::frame();
  if (this->isDie || !this->node().active()) return;
  Node* rays[] = {ray1, ray2};
  for (int i = 0; i < 2; i++)
    if (!saplings_[i] || saplings_[i]->isDie) {
      rays[i]->setActive(false);
      // Let go at once: Enemy::onDespawn() sets isDie back to false, so a used sapling would look
      // alive again.
      saplings_[i] = nullptr;
    }
  if (!saplings_[0] && !saplings_[1] && !isStunned_ && !this->isOver()) SetImmune();
}
template <class Base> void Tree<Base>::SetImmune() {
  bool isShielded = saplings_[0] || saplings_[1];
  this->setImmuneToBlows(isShielded);
  if (isShielded) return;
  shield->setActive(false);
  healthBefore_ = this->health->current();
  stun_ = this->status->add(this, stunStatus);
  isStunned_ = true;
}
template <class Base> void Tree<Base>::onActorDied() {
  Thrower<Base>::onActorDied();
  // The base has set isDie by now, so no new circle starts while the saplings left are sent down
  // with the tree.
  for (auto& sapling : saplings_)
    if (Enemy* left = std::exchange(sapling, nullptr); left && !left->isDie) left->state->to(State::StateDead);
  show(false);
  // Sent from here for both forms; Boss_Labyrinth_Tree names no achievement(), so Boss does not
  // send a second one.
  signal<BossKilledSignal>().dispatch(BossAchievement::TreeOfLife);
}
template <class Base> void Tree<Base>::perform(const Move& move) {
  if (move.skill == 1) return callForHelp();
  this->rangeAttacker->attack(1);
  if (Actor* hero = randomHero(*this, true)) _lockEffect->apply(*this, *hero);
}

MONSTER(Enemy_DM_V, Tree<Clone>)

class Boss_Labyrinth_Tree : public Tree<Boss> {
 public:
  PROPS(Boss_Labyrinth_Tree, Tree<Boss>)
  PROP(std::vector<std::string>, summonEnemyIds);

 protected:
  void callForHelp() override {  // whoever comes carries no gold
    for (int i = 0; i < 3 && !summonEnemyIds.empty(); i++) {
      auto place = randomPlace();
      if (!place) continue;
      auto& id = RandomUtils::AnyOf(summonEnemyIds);
      if (Enemy* come = summon(id, *place)) come->stats->setBase(StatKey::GOLD_DROP, 0);
    }
  }
};
REGISTER(Boss_Labyrinth_Tree)

class Boss_Labyrinth_Tree_Mini : public Enemy {
 public:
  PROPS(Boss_Labyrinth_Tree_Mini, Enemy)
  std::span<const Move> moves() const override { return {}; }
  void onActorSpawned() override {
    Enemy::onActorSpawned();
    // The base's spawn ends up in idle, so the birth is played a moment later.
    soon(0.1f, [this] { state->to(State::StateBorn); });
  }

 protected:
  std::string_view poses() const override { return "born idle die"; }
};
REGISTER(Boss_Labyrinth_Tree_Mini)

}  // namespace Game::Combat
