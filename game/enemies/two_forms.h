/*
 * Adds a second form to a giant, with animations, moves and attack range of its own. Skill 1 plays
 * the change, and its completed animation flips isDark_, which the lookups of animations and moves
 * then follow. A change that is cut short leaves the form as it was.
 */
#pragma once
// Giants with a light and a dark form. The dark one strikes harder, and from nearby. Blows do nothing while it changes.
#include "game/combat/behaviour/state_component.h"
#include "game/combat/stats/stat_component.h"
#include "game/enemies/enemy.h"

namespace Game::Combat {

template <class Base, int mostLightBlows> class TwoForms : public Base {
 public:
  PROPS(TwoForms, Base)
  MOVES({.most = mostLightBlows}, {1, "swap", Strike::None, 15},  //
        {.animation = "atk1_Dark", .vibrato = 70}, {1, "swap_Dark", Strike::None, 15})
  std::pair<int, int> boundRandomMoveX() const override { return {8, 14}; }
  bool isDark() const { return isDark_; }
  std::string_view animationName(Anim what) const override {
    if (!isDark_) return Base::animationName(what);
    switch (what) {
      case Anim::Born: return "born_Dark";  // it comes back in the form in which it fell
      case Anim::Idle: return "idle_Dark";
      case Anim::Move: return "move_Dark";
      case Anim::Fall: return "fall_Dark";
      case Anim::IdleFall: return "idle_fall_Dark";
      case Anim::Die: return "die_Dark";
      case Anim::Stun: return "stun_Dark";
      default: return Base::animationName(what);
    }
  }

  void firstFrame() override {
    Base::firstFrame();
    // Kept before the first change overwrites the base range with 2.5, so that the light form can
    // get it back.
    lightRange_ = this->stats->base(StatKey::ATK_RANGE);
  }
  // Whatever animation starts after the change ends the immunity, even if the change was
  // interrupted.
  void onAnimationStart(const Figure::Entry& entry) override { this->setImmuneToBlows(isChange(entry)); }
  void onAnimationComplete(const Figure::Entry& entry) override {
    // Asked before the flip, since isChange() compares with the current form's move.
    if (isChange(entry)) {
      isDark_ = !isDark_;
      this->stats->setBase(StatKey::ATK_RANGE, isDark_ ? 2.5f : lightRange_);
    }
    Base::onAnimationComplete(entry);
  }

 protected:
  std::string_view poses() const override {
    return "idle move die fall idle_fall idle_Dark move_Dark die_Dark fall_Dark idle_fall_Dark stun_Dark born_Dark";
  }
  // Moves 0 and 1 are light, 2 and 3 dark: skill 1 in the dark form gives 1 + 2 = 3, swap_Dark.
  const Move* moveFor(int skill) const override { return &moves()[std::size_t(skill + (isDark_ ? 2 : 0))]; }

 private:
  bool isChange(const Figure::Entry& entry) const { return entry.name == moveFor(1)->animation; }
  float lightRange_ = 0;
  bool isDark_ = false;
};

}  // namespace Game::Combat
