#pragma once
// The desktop. A headless run only tells the log what it would have done; tests may put in their own.
#include "engine/globals/time.h"

namespace engine {

struct Platform {
  Platform();
  std::string version;  // of the program; the game says it
  std::string identifier;
  std::string name;  // as the player reads it
  int memoryMB = 0;
  std::function<void(const std::string& address)> openAddress;
  std::function<void(const std::string& text)> copyText;
  // For when the game can show nothing itself: it stands still meanwhile, and some desktops have no Arabic letters for it.
  std::function<void(const std::string& title, const std::string& message)> alert;
  std::function<void(const std::string& title, const std::string& message)> notify;  // among the news of the desktop
};
Platform& platform();

// ---- News for later, told by `platform().notify` also while the program waits in the background. They end with the
// program.
struct Notice {
  std::string title, message;
  DateTime at;        // on the clock of the wall
  double repeat = 0;  // seconds to the next one; 0: once
};
std::vector<Notice>& pendingNotices();
void tellNotices();  // the loop calls it

}  // namespace engine
