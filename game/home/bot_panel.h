/*
 * Ties the buttons of the home scene to a few private helpers. Plain windows go straight to open,
 * features that may still be locked go through openFeature, and the five difficulties go through
 * choose. The nodes are held so that the code can show and hide them as features unlock and the
 * list opens.
 */
#pragma once
// The bottom of the home scene: the big windows, the features that the stages have opened, and the choice of the difficulty.
#include "game/save/records/adventure_prefs.h"
#include "game/ui/scene_screens.h"

namespace Game {

class BotPanelController : public Panel<> {
 public:
  PROPS(BotPanelController, ScreenController)
  PROP(Ref<Node>, _summonButton);
  PROP(Ref<Node>, _heroButton);
  PROP(Ref<Node>, _castleButton);
  PROP(Ref<Node>, _tournamentButton);
  // Shown while the tournament is unlocked and the player has not yet entered it; enterTournament
  // hides it for good.
  PROP(Ref<Node>, _tournamentHand);
  PROP(Ref<Node>, _blackmarketButton);
  PROP(Ref<Node>, _smithyButton);
  PROP(Ref<Node>, _talentButton);
  PROP(Ref<Node>, _challengeButton);
  PROP(Ref<Node>, _btnDifficult);
  // With the list closed, only the button of the current map stays visible among these five.
  PROP(Ref<Node>, _btnDiffEasy);
  PROP(Ref<Node>, _btnDiffHard);
  PROP(Ref<Node>, _btnDiffExpert);
  PROP(Ref<Node>, _btnDiffMaster);
  PROP(Ref<Node>, _btnDiffHell);
  // The two arrows take turns: up shows while the list is closed, down while it is open. choose
  // reads the down arrow to learn which it is.
  PROP(Ref<Node>, _btnDiffExpandUp);
  PROP(Ref<Node>, _btnDiffExpandDown);

  ACTION(ButtonCastle);
  ACTION(ButtonHero);
  ACTION(ButtonSummon);
  ACTION(ButtonDailyQuest);
  ACTION(ButtonShop);
  ACTION(ButtonAchievement);
  ACTION(ButtonStorage) { open(ScreenIds::STORAGE_WINDOW); }
  ACTION(ButtonChallenge) { open(ScreenIds::CHALLENGE_WINDOW); }
  ACTION(ButtonDungeonGold) { open(ScreenIds::DUNGEON_GOLD_WINDOW); }
  ACTION(ButtonDungeonMaterial) { open(ScreenIds::DUNGEON_MATERIAL_WINDOW); }
  ACTION(ButtonBattlePass) { open(ScreenIds::BATTLE_PASS_WINDOW); }
  ACTION(ButtonBlackMarket) { openFeature("blackmarket", ScreenIds::BLACK_MARKET_WINDOW); }
  ACTION(ButtonSmithy) { openFeature("smithy", ScreenIds::SMITHY_WINDOW); }
  ACTION(ButtonHeroesTalent) { openFeature("talent", ScreenIds::HERO_TALENT_WINDOW); }
  ACTION(ButtonTournament);
  ACTION(ButtonDiffEasy) { choose(DifficultyType::Easy); }
  ACTION(ButtonDiffHard) { choose(DifficultyType::Hard); }
  ACTION(ButtonDiffExpert) { choose(DifficultyType::Expert); }
  ACTION(ButtonDiffMaster) { choose(DifficultyType::Master); }
  ACTION(ButtonDiffHell) { choose(DifficultyType::Hell); }
  ACTION(ButtonDifficultyMode);
  ACTION(ButtonDifficultExpandUp) { expand(true); }
  ACTION(ButtonDifficultExpandDown) { expand(false); }

  void created() override;
  void firstFrame() override;

 private:
  static void open(std::string_view screenId);
  static bool isOpenFeature(std::string_view id);  // else says which stage opens it
  static void openFeature(std::string_view id, std::string_view screenId);
  // taps is the caller's own counter and is changed in place, so each button keeps its own rhythm.
  static void pace(int& taps, std::string_view placement);
  void returnFromBattle();
  Routine returnToTournament();
  void enterTournament();
  void choose(DifficultyType difficulty);
  // Applies the difficulty without asking whether it is open; that question belongs to choose.
  void change(DifficultyType difficulty);
  void expand(bool on);
};

}  // namespace Game
