#pragma once
// The sides of a battle: 0 is the castle's (bow, wall, heroes, obstacles), 1 the monsters'. Their lists hold who stands on
// the field now; nobody is in a list twice, and the dead leave before their death is told.
#include "game/combat/entity/actor.h"
#include <algorithm>

namespace Game::Combat {

// Entities in the order in which they came. They may come and go while somebody walks the list.
class ActorList {
 public:
  template <class F> void each(F&& f) const {
    Walk walk(*this);
    for (std::size_t i = 0, n = all_.size(); i < n; i++)
      if (all_[i]) f(*all_[i]);
  }
  template <class Test> Actor* first(Test&& test) const {
    for (Actor* actor : all_)
      if (actor && test(*actor)) return actor;
    return nullptr;
  }
  bool contains(const Actor& actor) const {
    return first([&](Actor& a) { return &a == &actor; }) != nullptr;
  }
  std::size_t size() const { return all_.size() - std::size_t(std::count(all_.begin(), all_.end(), nullptr)); }

 private:
  friend class TeamManager;
  void add(Actor& actor) { all_.push_back(&actor); }
  bool remove(Actor& actor) {
    auto found = std::find(all_.begin(), all_.end(), &actor);
    if (found == all_.end()) return false;
    if (walks_ > 0) *found = nullptr;
    else all_.erase(found);
    return true;
  }
  void clear() {
    if (walks_ > 0) std::fill(all_.begin(), all_.end(), nullptr);
    else all_.clear();
  }
  struct Walk {  // ends also when somebody fails on the way
    const ActorList& list;
    explicit Walk(const ActorList& walked) : list(walked) { ++list.walks_; }
    ~Walk() {
      if (--list.walks_ == 0) std::erase(list.all_, nullptr);
    }
  };
  mutable std::vector<Actor*> all_;
  mutable int walks_ = 0;
};

struct Team {
  int id = -1;
  Layer layer = Layer::Default;
  std::uint32_t allyLayers = 0, enemyLayers = 0;
  ActorList allies, enemies;
  Actor *wall = nullptr, *bow = nullptr;  // of its allies, the last that came
  std::vector<int> allyTeams, enemyTeams;

  Team() = default;
  Team(int teamId, Layer teamLayer);  // its own ally
  void addAlly(const Team& other);
  void addEnemy(const Team& other);
  bool isEnemy(int teamId) const;
  bool isAlly(int teamId) const;
  bool isNeutral(int teamId) const { return !isEnemy(teamId) && !isAlly(teamId); }
};

class TeamManager {
 public:
  void addTeam(Team& team) { teams_.push_back(&team); }
  Team& get(int teamId);   // the empty side when there is none of that id
  void add(Actor& actor);  // by the side that it joined
  void remove(Actor& actor);
  void clear();  // nobody is there any more

 private:
  std::vector<Team*> teams_;
};
Team& noTeam();  // id -1, nobody's enemy

}  // namespace Game::Combat
