#pragma once
// Steps carry one record between the document and the live state. The chains (chains.cpp) hold one line for each.
// Records that need no more than a copy have no step of their own. One that does has it beside its record:
//   void RatePrefsLoaderV0(const Loading& load) { TAKE_RECORD(RatePrefs, load); ... }
#include "game/save/game_data.h"
#include "game/save/game_data_default.h"
#include "game/save/save_root.h"

namespace Game {

struct Loading {
  int version;             // of the running chain
  SaveRootVer0& saveRoot;  // the document; at a first load that of a new player
  GameData& gameData;
  bool firstLoad;
  bool importsOldest;  // take what the oldest versions have left, each record under a key of its own
};
struct Saving {
  int version;
  SaveRootVer0& saveRoot;
  GameData& gameData;
};

struct LoadStep {
  std::string_view name;
  void (*run)(const Loading&);
  void (*plain)(const Loading&) = nullptr;  // what happens instead when the step fails
};
struct SaveStep {
  std::string_view name;
  void (*run)(const Saving&);
  void (*plain)(const Saving&) = nullptr;
};

// The record goes over as it is. Times that are written for people alone are told by a `tellTimes` of the record, on each
// way.
template <auto inRoot, auto live> void takeRecord(const Loading& load) {
  auto& record = load.gameData.*live;
  record = load.saveRoot.*inRoot;
  if constexpr (requires { record->tellTimes(); }) record->tellTimes();
}
template <auto inRoot, auto live> void storeRecord(const Saving& save) {
  auto& record = save.saveRoot.*inRoot = *(save.gameData.*live);
  if constexpr (requires { record.tellTimes(); }) record.tellTimes();
}
// So many days after its last refresh a record starts anew.
template <class T> void refreshAfter(T& record, int days) {
  if (daysSince(record.LastRefreshDateTime, record.LastRefreshTimeBinary) >= days) record.Refresh();
}
template <auto inRoot, auto live> void takeRefreshed(const Loading& load, int days) {
  takeRecord<inRoot, live>(load);
  if (!load.firstLoad) refreshAfter(*(load.gameData.*live), days);
}
#define TAKE_RECORD(name, load) Game::takeRecord<&SaveRootVer0::name, &GameData::name>(load)
#define TAKE_REFRESHED(name, load, days) Game::takeRefreshed<&SaveRootVer0::name, &GameData::name>(load, days)

// Completes older documents: when the live list is shorter than the default one, what is missing comes to its end.
template <class List, class IsSame> void completeList(List& live, const List& defaults, IsSame isSame) {
  if (live.size() >= defaults.size()) return;
  for (auto& item : defaults) {
    if (std::any_of(live.begin(), live.end(), [&](auto& own) { return isSame(own, item); })) continue;
    if constexpr (requires { *item; }) live.push_back(std::make_shared<std::remove_cvref_t<decltype(*item)>>(*item));
    else live.push_back(item);
  }
}

}  // namespace Game
