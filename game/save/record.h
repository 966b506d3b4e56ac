#pragma once
// What every record of the player builds on. A record is a plain struct; it stands in save/records/ together with the
// steps that load and save it (save/chains.cpp lists them, docs/records.md tells how to add one).
#include "engine/types/fields.h"
#include "game/save/days.h"

namespace Game {

struct Loading;  // save/steps.h
struct Saving;

// How far a thing is that is done step by step and then claimed.
enum ClaimStatus : int { InProgress = -1, Claimable = 0, Claimed = 1 };

// The first item whose member has this value; lists hold the items or share them. Null when there is none.
template <class List, class Member, class Value> auto findBy(List& items, Member member, const Value& value) {
  if constexpr (requires { items[0].*member; }) {
    for (auto& item : items)
      if (item.*member == value) return &item;
    return static_cast<decltype(&items[0])>(nullptr);
  } else {
    for (auto& item : items)
      if (item && (*item).*member == value) return item;
    return std::remove_cvref_t<decltype(items[0])>();
  }
}

int addAmounts(int owned, int more);  // stays at the limit instead of turning negative

// Moments are stored twice: `binary` counts, `readable` is for people.
void stampTime(std::string& readable, std::string& binary, DateTime moment = utcNow());
// The stored moment. One that was never stamped is stamped now.
DateTime stampedTime(std::string& readable, std::string& binary);
// The same for what has happened. When the clock was set back, a later moment becomes now: a wait begins anew, and ends.
DateTime pastTime(std::string& readable, std::string& binary);
std::string readableTime(std::string_view binary);  // the copy for people; that of now when there is no moment

}  // namespace Game
