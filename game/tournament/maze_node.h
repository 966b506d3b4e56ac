#pragma once
// One place of the maze: a plate, the sign of what waits there, and an arrow with its name while the player can go there. It
// holds nothing of the maze: each layout reads it anew.
#include "engine/ui/ui.h"
#include "game/save/records/tournament_prefs.h"

namespace Game {

class TournamentWindowController;

enum class FlagIconState : std::int32_t { animComplete, atk, end };  // what the player's flag does while it jumps

class UITournamentNode : public Component {
 public:
  PROPS(UITournamentNode, Component)
  PROP(Ref<Figure>, baseAnim);
  PROP(Ref<Figure>, iconAnim);
  PROP(Ref<Node>, anim);  // the box of a won fight
  PROP(Ref<Node>, objArrow);
  PROP(Ref<Node>, mainAnim);
  PROP(Ref<LocalizedText>, kindName);
  PROP(std::vector<Ref<Button>>, btnSelects);
  ACTION(ButtonClick);
  ACTION(ButtonClickBox);

  // back: as it was before the player's last step, from which his flag is about to jump.
  void Init(TournamentWindowController& screen, int floor, int levelID, int nodeID, bool back);
  void Refresh() { UpdateUI(false); }

  // From place `from` of the level below, with so many places there and here.
  static bool CheckShowNodeTarget(int numCurNode, int numBackNode, int from, int nodeID);
  bool isIconShown() const { return iconAnim->node().active(); }

  // ---- Moving through the maze.
  void HideNodeIcon(std::function<void()> done);
  void Dismiss(std::function<void()> done);
  void SetBaseAnim_BornChoose(int from);
  void SetBaseAnim_End();
  using FlagTold = std::function<void(FlagIconState)>;
  void FlagJump(FlagTold told);

  void enabled() override;
  void frame() override;
  void disabled() override;

 private:
  void UpdateUI(bool back);
  void showPassed(int player);
  void showCurrent();
  void showAhead(int player);
  void showIcon(bool on, std::string_view animation = "idle");
  void showBase(std::string_view animation);  // "": hides it
  void setButtons(bool on);
  void standFlag();
  Vec2 flagPlace() const;
  void forgetFlag();
  Routine vanish(float before, float afterwards, std::function<void()> done);
  NodeEnemy& place() const;
  TournamentNodeType type() const { return TournamentNodeType(place().nodeType); }
  bool isReachableFrom(int from) const;

  Ref<TournamentWindowController> screen_;
  int floor_ = 0, level_ = 0, node_ = 0;
  NodeState state_ = NodeState::next;
  float bob_ = 0, speed_ = 0;  // its idle motion
  bool isStill_ = false;
  Connection event_, complete_;
};

}  // namespace Game
