#pragma once
// There while the game runs with --tester. Screens then show their cheats: if (Tester::HasInstance()) ...
#include "game/core/singleton.h"

namespace Game {

class Tester : public Singleton<Tester> {
 public:
  PROPS(Tester, Singleton)
  std::string developmentDisplayText;
  static inline bool EnableBuildText = true;
  void created() override;
  void frame() override;  // F10 at home: the cheat panel
};

// While it stands somewhere, the shop's packs for development give what they show. Nothing makes one by itself.
class TestController : public Singleton<TestController> {
 public:
  PROPS(TestController, Singleton)
  void created() override;
};

}  // namespace Game
