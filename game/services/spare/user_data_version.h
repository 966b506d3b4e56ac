#pragma once
// An older form of the server's version record: the fields of UserVersion (api_mgr.h), all as texts.
#include <string>

namespace Game {

struct UserDataVersion {
  std::string id, AndroidVersion, IOSVersion, isOpen, timeReopen, reason, seasonTimeStart, seasonTimeEnd, currentSeason;
};

}  // namespace Game
