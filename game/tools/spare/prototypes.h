#pragma once
// Tools of development that no scene holds today: towers placed on a grid, a menu of effect scenes, a drawn radius, and the
// sending of a player's record.
#include "engine/node.h"
#include "engine/routine.h"
#include "engine/template.h"
#include "game/prelude.h"

namespace Game {

class RouteWalker : public Component {  // from a start to an end, around what stands between
 public:
  PROPS(RouteWalker, Component)
  PROP(float, speed) = 1;
  void walk(Vec2 from, Vec2 to);

 private:
  Routine follow(std::vector<Vec2> way);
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

class UIController : public Component {
 public:
  PROPS(UIController, Component)
  ACTION(back) { Runtime::current().loadScene("effect_demo"); }
  ACTION(show, std::string effects);  // "object", "scene", "interface", "weapon", "shield"...
};

class DrawCircle : public Component {  // red, around its node
 public:
  PROPS(DrawCircle, Component)
  PROP(float, radius) = 1;  // in units
  void draw(Painter& painter) override;
};

class NewBehaviourScript : public Component {
 public:
  PROPS(NewBehaviourScript, Component)
  PROP(std::string, address) = "http://127.0.0.1:8080/";
  struct Record { std::string userID, userName, country, timeZone, itemData, runeData, skillData, pvpData, flag; };
  void send(const Record& record);
};

}  // namespace Game
