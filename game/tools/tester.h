#pragma once
// With --tester a window gets a corner that tells the build, and what the log says at a tap. F10 in the menu goes on from
// the server's copy.
#include "engine/template.h"
#include "engine/ui.h"
#include "game/core/tester.h"

namespace Game {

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
