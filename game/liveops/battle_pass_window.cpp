/*
 * Draws the battle pass window from the saved pass and DB_Battle_Pass, and hands the player's taps
 * to the claim functions. BattlePassWindowController switches between three panels and redraws the
 * visible ones after a new day or a purchase. The rewards panel fills a column per level, and a
 * column makes reward cells that know their track and level id. News of a claimed quest travels
 * upwards: the row asks the window above it for UpdateProgressUI, which compares the level with
 * the one shown before and celebrates a rise.
 */
#include "game/liveops/battle_pass_window.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/progression/battle_pass_controller.h"
#include "game/save/game_data.h"
#include "game/save/new_day.h"
#include "game/shop/iap_controller.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/cell_list.h"
#include "game/ui/claim_button.h"
#include "game/ui/countdown.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(UICurrencyBattlePassItem)
REGISTER(UIFragmentBattlePassItem)
REGISTER(UIEquipmentBattlePassItem)
REGISTER(UIBattlePassHeroItem)
REGISTER(UIBattlePassRewardItem)
REGISTER(BattlePassRewardPanelController)
REGISTER(UIRewardBattlePassQuest)
REGISTER(UIBattlePassDailyQuestItem)
REGISTER(UIBattlePassWeeklyQuestItem)
REGISTER(BattlePassDailyQuestPanelController)
REGISTER(BattlePassWeeklyQuestPanelController)
REGISTER(BattlePassWindowController)

static std::string levelWords(int level) { return translate("Common/level") + " " + std::to_string(level); }
// Gives 0 when the controller has no row, so callers can compare levels without a null check.
static int currentPassLevel() {
  auto* row = BattlePassController::Instance().GetBattlePassModel();
  return row ? row->Level : 0;
}
bool isPassPlusOfUse() {
  auto& pass = *player().BattlePassPrefs;
  return pass.Purchased == 0 && currentPassLevel() < Global::MaxLevelBattlePass;
}

// ---- A level.
void PassHeroFace::firstFrame() {
  // The click goes through the virtual OnClick, so a hero cell derived through PassReward claims
  // its reward here, although this class itself does nothing on a tap.
  if (auto* button = get<Button>()) button->clicked.add(this, [this] { OnClick(); });
}
void PassHeroFace::SetData(const ShownHero& hero) {
  background->sprite = AtlasManager::Instance().GetCardBgIconSmall(lower(wordOf(hero->RarityType)));
  art->sprite = AtlasManager::Instance().GetBattlePassHeroIcon(hero->Name);
}
// belongTo comes right after the cell is made because it also sets the marks; the caller then gets
// a cell that lacks only its content.
template <class T> static T& makeReward(const PrefabOf<T>& cell, Node& list, PassTrack track, int level) {
  T& made = cell.make(list);
  made.belongTo(track, level);
  return made;
}
// Two numbers of the row are in use: Level is shown and compared with currentLevel, while Id goes
// to the cells as the key for state and claims.
void UIBattlePassRewardItem::SetData(const DB_Battle_Pass_Model& level, int currentLevel) {
  levelText->set(levelWords(level.Level));
  levelBackground->colour = special || level.Level <= currentLevel ? specialColour : normalColour;
  // Offers fillCell one maker for each kind of reward. The two instances differ only in the list
  // they fill and the track they stamp on the cells.
  struct {
    UIBattlePassRewardItem& column;
    Node& list;
    PassTrack track;
    int level;
    UICurrencyItem& currency() { return makeReward(column.currencyTemplate, list, track, level); }
    UIFragmentItem& fragment() { return makeReward(column.fragmentTemplate, list, track, level); }
    UIEquipmentItem& equipment() { return makeReward(column.equipmentTemplate, list, track, level); }
    UIBattlePassHeroItem& hero() { return makeReward(column.heroTemplate, list, track, level); }
  } normal{*this, *normalParent, PassTrack::Normal, level.Id}, premium{*this, *premiumParent, PassTrack::Premium, level.Id};
  // The old cells have to go first: the preview column gets SetData again for each new band, and
  // its rewards would pile up otherwise.
  normalParent->destroyChildren();
  for (auto& line : level.NormalRewards) fillCell(*line, normal);
  premiumParent->destroyChildren();
  for (auto& line : level.PremiumRewards) fillCell(*line, premium);
}

// ---- The two tracks.
void BattlePassRewardPanelController::propertiesSet() {
  auto& pass = *player().BattlePassPrefs;
  premiumKey->setActive(pass.Locked == 1);
  upgradeButton->setActive(pass.Locked == 1 || isPassPlusOfUse());  // the pass with levels is there after the plain one, too
  auto levels = tables().DB_Battle_Pass->Models();
  // The columns compare with the level as it was at this call; a later level shows in them after
  // the next propertiesSet.
  scrollView->setCount(levels.size(), [levels, now = currentPassLevel()](Node& column, std::size_t place) {
    column.need<UIBattlePassRewardItem>().SetData(*levels[place], now);
  });
  // Forgetting the last band makes the next line redraw the preview even if the scroll has not
  // moved, since the level may have changed.
  previewed_ = -1;
  UpdateSpecialUI(scrollView->need<ScrollView>().share().x);
  // propertiesSet runs again on signals while the panel is visible, so the old timer is cancelled
  // before a new one starts. The direct call below fills the text without waiting for the first
  // second.
  tick_.cancel();
  tick_ = schedule({.period = 1, .whileActive = true}, [this] { OnUpdateTimer(); }, this);
  OnUpdateTimer();
}
void BattlePassRewardPanelController::showWaiting() {
  std::size_t place = 0, shown = 0;
  for (auto* level : tables().DB_Battle_Pass->Models()) {
    auto waits = [&](PassTrack track) {
      auto state = passRewardState(track, level->Id);
      return state && !state->isLocked && state->status == Claimable;
    };
    // Remembers the player's own column as the fallback; a waiting reward found at or after this
    // place still replaces it.
    if (level->Level == currentPassLevel()) shown = place;
    if (waits(PassTrack::Normal) || waits(PassTrack::Premium)) {
      shown = place;
      break;
    }
    place++;
  }
  // Scrolls to one column before the target, so that its neighbour stays in view: place 7 scrolls
  // to entry 6, and place 0 stays at 0.
  scrollView->scrollToEntry(shown > 0 ? shown - 1 : 0, 0);
}
void BattlePassRewardPanelController::UpdateSpecialUI(float share) {
  // Upper ends of the scroll shares for the preview. A share of 0.5 is first reached by 0.54 at
  // index 5, so band 5 asks for row 24, which is level 25. A share beyond 0.95 gives band 10 and
  // row 49.
  static constexpr float ends[] = {0.04f, 0.1f, 0.21f, 0.32f, 0.43f, 0.54f, 0.65f, 0.76f, 0.87f, 0.95f};
  int band = int(std::lower_bound(std::begin(ends), std::end(ends), share) - std::begin(ends));
  // Scrolling reports many shares within one band; the column is rebuilt only when the band
  // changes.
  if (std::exchange(previewed_, band) == band) return;
  if (auto* level = tables().DB_Battle_Pass->GetModel(band == 0 ? 0 : band * 5 - 1))  // levels 1, 5, 10 ... 50
    previewColumn->SetData(*level, currentPassLevel());
}
void BattlePassRewardPanelController::OnUpdateTimer() {
  auto& pass = *player().BattlePassPrefs;
  double left = secondsToEnd(pass.GetLastRefreshDateTime(), pass.SeasonDays);
  // Game:: is needed because the text field of the same name hides the function inside this class.
  countdown->set(translate("Battle_Pass_Window/session_time") + ": " + Game::countdown(left, Days));
}
void BattlePassRewardPanelController::OnButtonShop() { signal<BattlePassPurchasePopupSignal>().dispatch(); }

// ---- Quests.
void BattlePassQuestItem::SetData(const PassQuest& quest) {
  auto& row = *quest.row;
  quest_ = row.Id;
  isLocked_ = quest.isLocked;
  desc->set(translate("Battle_Pass_Window/" + row.I2Key, {{"0", ToCurrencyString(row.GoalValue)}}));
  // The bar stops at full while the text below keeps the real value. The lower bound of 1 for the
  // goal avoids a division by zero.
  progress->value = std::min(1.f, float(quest.value) / float(std::max(1, row.GoalValue)));
  progressText->set(ToCurrencyString(quest.value) + " / " + ToCurrencyString(row.GoalValue));
  reward->SetData(row.ExpReward);
  background->piece = quest.isLocked ? "row_gold" : "row";
  ClaimButton button{*claim, *done, *claimFace, *claimLabel};
  if (quest.isLocked) button.showLocked();
  else button.show(quest.status);
}
// A locked quest answers with a toast, and a refused claim changes nothing. After a successful one
// this row swaps its own button for the done mark, and the window redraws the experience. The row
// must therefore sit beneath a BattlePassWindowController.
void BattlePassQuestItem::OnButtonClaim() {
  if (isLocked_) return toast("Battle_Pass_Window/noti_locked");
  if (!claimPassQuest(which(), quest_)) return;
  sound().play("quest_done");
  claim->setActive(false);
  done->setActive(true);
  node().getInParents<BattlePassWindowController>()->UpdateProgressUI();
}
void BattlePassDailyQuestPanelController::propertiesSet() {
  showCells(*questParent, questTemplate, passQuests(which()),
            [](BattlePassQuestItem& row, const PassQuest& quest) { row.SetData(quest); });
}

// ---- The window.
void BattlePassWindowController::created() {
  tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
  auto refreshShown = [this] {
    if (isVisible()) propertiesSet();
  };
  signal<NewDaySignal>().add(this, refreshShown);
  signal<BattlePassPurchaseSuccessSignal>().add(this, refreshShown);
}
void BattlePassWindowController::propertiesSet() {
  auto seasons = tables().DB_Battle_Pass->Weekly();
  auto season = std::size_t(player().BattlePassPrefs->Week);
  // Week is an index into the seasons; one past the end leaves the theme as it was.
  if (season < seasons.size()) theme->sprite = AtlasManager::Instance().GetBattlePassTheme(seasons[season]->Hero);
  UpdateProgressUI();
  for (ScreenController* panel : std::initializer_list<ScreenController*>{rewardPanel, dailyPanel, weeklyPanel})
    if (panel->isVisible()) panel->propertiesSet();
  lightPassBadges();
}
// The tab chosen last is selected again. The scroll jumps to a waiting reward only when this is
// not a return, so coming back keeps the player's place.
void BattlePassWindowController::shown() {
  tabView->SetIndex(tab_);
  if (!isReturn()) rewardPanel->showWaiting();
}
void BattlePassWindowController::hiding() { levelUpEffect->setActive(false); }
void BattlePassWindowController::OnTabChanged(int index) {
  tab_ = index;
  ScreenController* panels[] = {rewardPanel, dailyPanel, weeklyPanel};
  // The other panels are hidden before the chosen one is shown. An index outside 0 to 2 hides all
  // three.
  for (int i = 0; i < 3; i++)
    if (i != index) panels[i]->hide();
  if (index >= 0 && index < 3) panels[index]->show();
}
void BattlePassWindowController::UpdateProgressUI() {
  auto* row = BattlePassController::Instance().GetBattlePassModel();
  if (!row) return;
  // level_ takes the new level while its old value stays in before. The start value 0 means
  // nothing was shown yet, so going from 0 to 5 is silent and from 4 to 5 plays the effect.
  int exp = player().BattlePassPrefs->Exp, before = std::exchange(level_, row->Level);
  levelText->set(levelWords(row->Level));
  progressText->set("<size=40><sprite name=event_exp_icon></size> " + translate("Battle_Pass_Window/point") + ": " +
                    ToCurrencyString(exp) + "/" + ToCurrencyString(row->ExpRequire));
  progressBar->glideTo(std::min(1.f, float(exp) / float(row->ExpRequire)), 0.4f);
  if (before > 0 && before < row->Level) showLevelUp();
}
void BattlePassWindowController::showLevelUp() {
  // Switching off first restarts the effect if it is still on from an earlier level.
  levelUpEffect->setActive(false);
  levelUpEffect->setActive(true);
  sound().play("reward_notice");
}
void BattlePassWindowController::OnButtonPurchase() {
  if (currentPassLevel() >= Global::MaxLevelBattlePass) return toast("Notification/level_maximum");
  // The callback holds a Ref and tests it, since the window may be gone by the time levels are
  // bought. UpdateProgressUI then also notices the rise and plays the effect.
  signal<BattlePassPurchaseLevelPopupSignal>().dispatch({currentPassLevel(), [self = Ref<BattlePassWindowController>(this)] {
                                                           if (self) self->UpdateProgressUI();
                                                         }});
}

}  // namespace Game
