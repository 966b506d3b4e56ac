#pragma once
// Two scenes for trying things out, apart from the game:
//   ./play --scene tower_demo     towers on a grid, and who finds a way between them
//   ./play --scene effect_demo    the effects, by what they are for
#include "engine/tree/routine.h"
#include "engine/ui/screens.h"
#include "game/prelude.h"

namespace Game {

// ---- Towers on a grid.
class RouteWalker : public Component {  // from a start to an end, around what stands between; gone when it arrives
 public:
  PROPS(RouteWalker, Component)
  PROP(float, speed) = 1;
  void walk(Vec2 from, Vec2 to);

 private:
  Routine follow(Vec2 to);
};

// The pointer carries a ghost of a tower over the grid: green on nodes tagged "Ground", where a tap builds one. A tower that
// closes the last way from start to end goes again.
class TDManager : public Component {
 public:
  PROPS(TDManager, Component)
  PROP(Ref<Node>, start);
  PROP(Ref<Node>, end);
  PROP(Prefab, tower);
  PROP(Ref<Image>, ghostTower);
  PROP(PrefabOf<RouteWalker>, enemy);
  std::vector<Ref<Node>> towers;  // the oldest first
  void firstFrame() override;
  void frame() override;

 private:
  void place(Vec2 at);
};

class DrawCircle : public Component {  // red, around its node
 public:
  PROPS(DrawCircle, Component)
  PROP(float, radius) = 1;  // in units
  void draw(Painter& painter) override;
};

// ---- Effects. Each kind is a scene, data/templates/scenes/effect_demo_KIND.xml, that names what it shows.
struct EffectDemoProperties {
  std::vector<std::string> effects;  // none: the menu
};
class EffectDemo : public Component {
 public:
  PROPS(EffectDemo, Component)
  PROP(std::vector<std::string>, effects);
  void created() override;
  void check(const Report& report) const override;
};
class UIController : public Window<EffectDemoProperties> {
 public:
  PROPS(UIController, ScreenController)
  PROP(Ref<Node>, menu);
  PROP(Ref<Node>, stage);
  PROP(Ref<Text>, title);
  PROP(Ref<Node>, shown);
  PROP(Prefab, shownEffect);
  ACTION(back) override;
  ACTION(show, std::string kind);
  void propertiesSet() override;
  void frame() override;
};

}  // namespace Game
