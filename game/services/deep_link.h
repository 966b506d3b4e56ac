#pragma once
// The address with which the program was opened (./play --link korvanth://home?utm=abc): its campaign, "utm=abc", is told to
// the event log.
#include "game/core/singleton.h"

namespace Game {

class DeepLinkMgr : public Singleton<DeepLinkMgr> {
 public:
  PROPS(DeepLinkMgr, Singleton)
  std::string deeplinkURL = "[none]";
  void firstFrame() override;
  void OnDeepLinkActivated(std::string url);  // also while the game runs

 private:
  void report() const;
};

}  // namespace Game
