#pragma once
// There while the game runs with --tester. Screens then show their cheats: if (Tester::HasInstance()) ...
#include "engine/ui/ui.h"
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

// A corner of the window that tells the build, and what the log says at a tap.
class LogViewer : public Component {
 public:
  PROPS(LogViewer, Component)
  PROP(Ref<Text>, buildText);
  PROP(Ref<Text>, troubles);  // how many warnings and errors there are
  PROP(Ref<Node>, panel);
  PROP(Ref<TileList>, lines);  // the latest first
  ACTION(toggle);
  void frame() override;

 private:
  void show();
  double nextLook_ = 0;
};

}  // namespace Game
