#pragma once
// A level of a dungeon, to enter: its name, what it brings, and the way to the team. On the home scene.
#include "game/battle/dungeon/dungeon.h"
#include "game/ui/currency_item.h"

namespace Game {

class DungeonStageCard : public Component {
 public:
  PROPS(DungeonStageCard, Component)
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<LocalizedText>, _tmpRequire);
  PROP(Ref<Node>, _btnStartOn);
  PROP(Ref<Node>, _btnStartOff);
  ACTION(ButtonStart);
  void SetData(Dungeon dungeon, int id);
  void frame() override;          // "Start" looks off while no turn is left
  std::function<void()> leaving;  // when the team is to be chosen

 protected:
  virtual void show(const DungeonLevel& level, bool isOpen) = 0;
  int id() const { return id_; }

 private:
  Dungeon dungeon_ = Dungeon::Gold;
  int id_ = 0;
};

std::string turnsText(const DungeonTurns& turns);  // "Turns left: 1/2"

}  // namespace Game
