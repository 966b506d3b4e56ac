#pragma once

namespace Game::Combat {
// A part that can be told to stand still: movement, states, the brain, skills, statuses.
struct Lockable {
  virtual ~Lockable() = default;
  virtual void lock(bool on) = 0;
};
}  // namespace Game::Combat
