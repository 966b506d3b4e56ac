/*
 * Keeps a list of skills and moves each through cooling, ready and executing. onUpdate() runs the
 * cooldown timers and marks skills ready, cast() starts one, and endCasting() sends it back to
 * cooling and tells the listeners. current_ holds the id of the running skill, or -1, and blocks a
 * second cast until an unlocked onUpdate() sees that the skill has stopped.
 */
#include "game/combat/behaviour/skill_component.h"
#include <limits>

namespace Game::Combat {
REGISTER(SkillComponent)

const SkillComponent::Skill* SkillComponent::find(int id) const {
  for (auto& skill : skills_)
    if (skill.id == id) return &skill;
  return nullptr;
}
float SkillComponent::seconds(const Skill& skill) const {
  if (skill.cooldown > 0) return skill.cooldown;
  if (actor().actorType != EActorType::Hero) return actor().stat(StatKey::CD_SKILL);
  float speed = actor().stat(StatKey::ATK_SP);
  // A speed of 2 gives 0.5 s; without any speed the cooldown never ends.
  return speed > 0 ? 1 / speed : std::numeric_limits<float>::infinity();
}
float SkillComponent::cooldown(int id) const {
  auto* skill = find(id);
  return skill ? seconds(*skill) : 0;
}
void SkillComponent::setCooldown(int id, float value) {
  if (auto* skill = find(id)) skill->cooldown = value;
}
void SkillComponent::add(int id, float cooldown) {
  if (!find(id)) skills_.push_back({id, cooldown});
}
bool SkillComponent::cast(int id) {
  auto* skill = find(id);
  if (!skill || !skill->canCast() || current_ >= 0) return false;
  current_ = id;
  skill->isExecuting = true;
  skill->isReady = false;
  // Comes after the flags, so that the actor already sees the skill as running.
  actor().onBeginCasting(id);
  return true;
}
void SkillComponent::endCasting(int id) {
  startCooldown(id);
  onEndCasting.dispatch(id, actor());
}
void SkillComponent::startCooldown(int id) {
  if (auto* skill = find(id)) skill->cool();
}
void SkillComponent::interruptCurrent() {
  if (auto* skill = find(current_)) skill->stop();
  current_ = -1;
}
void SkillComponent::interruptAll() {
  // Only an unlocked onUpdate() sets these flags again, so a locked component stays unready.
  for (auto& skill : skills_) skill.isReady = false;
  interruptCurrent();
}
bool SkillComponent::isReady(int id) const {
  auto* skill = find(id);
  return skill && skill->isReady && skill->canCast();
}
bool SkillComponent::isAnyReady() const {
  for (auto& skill : skills_)
    if (skill.isReady) return true;
  return false;
}
bool SkillComponent::isBusy() const {
  for (auto& skill : skills_)
    if (skill.isExecuting) return true;
  return false;
}
void SkillComponent::onEnable() {
  for (auto& skill : skills_) skill.cool();
}
void SkillComponent::onUpdate(float passed) {
  for (auto& skill : skills_) {
    // The timer advances only while the skill cools, since && stops before the addition otherwise.
    if (skill.isCooling && (skill.timer += passed) >= seconds(skill)) {
      skill.timer = 0;
      skill.isCooling = false;
    }
    if (!isLocked_ && skill.canCast()) skill.isReady = true;
  }
  if (auto* skill = find(current_); !isLocked_ && skill && !skill->isExecuting) current_ = -1;
}

}  // namespace Game::Combat
