/*
 * Fills the castle's first page with the numbers of the bow and the wall, and switches between
 * that page and the prophecy cards. The panel reads the player's records whenever its properties
 * are set, and its two raise buttons pass one live record to the upgrade popup, with null in the
 * other place. The window keeps the chosen tab in m_CurTabIndex, from which showPage() decides
 * what to hide and what to show. Both element buttons ask isOpenFeature() before they open their
 * popup.
 */
#include "game/castle/castle_window.h"
#include "game/castle/castle_upgrade_popup.h"
#include "game/castle/element_popups.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/feature_unlock_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_feature_unlock.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"
#include "game/ui/ui_button.h"

namespace Game {
REGISTER(CastlePanelController)
REGISTER(CastlePopupController)

// ---- The bow and the wall.
static void showPart(const CastlePart& part, Text& title, Text& level, std::initializer_list<LocalizedText*> numbers) {
  title.set(part.nameOf(part.Tier));
  level.set(part.levelText());
  auto text = numbers.begin();
  // The texts are filled in the order in which part.numbers() gives its numbers, so a caller's
  // list must follow that order and be at least as long.
  for (auto& number : part.numbers(part.Tier, part.Level)) {
    std::string value = castleNumberText(number.shown(), number.isShare) + (number.isShare ? "%" : "");
    // What the cards add stands apart in green: a shown 120 with a bonus of 6 reads "120 (+6)",
    // and a bonus of 0 leaves the number alone.
    if (float bonus = prophecyBonus(number.key, number.shown()); bonus != 0)
      value += coloured(Colours::HEX(ColorName::Lime), " (+" + castleNumberText(bonus) + ")");
    (*text++)->setParam(number.param, value);
  }
}
void CastlePanelController::propertiesSet() {
  CastlePart bow{*player().BowPrefs}, wall{*player().WallPrefs};
  _skeletonBow->setSkin("set " + std::to_string(bow.Tier));
  _imgWall->sprite = AtlasManager::Instance().GetWallIcon(wall.Tier);
  showPart(bow, *_tmpTitleTurret, *_tmpLevelTurret,
           {_tmpDamageTurret, _tmpAtkSpeedTurret, _tmpCritChanceTurret, _tmpCritDamageTurret});
  showPart(wall, *_tmpTitleCastle, *_tmpLevelCastle,
           {_tmpArmorCastle, _tmpMaxLifeCastle, _tmpLifeRegenCastle, _tmpMaxManaCastle, _tmpManaRegenCastle});
  auto& features = *player().FeatureUnlockPrefs;
  showLocked(*bowOrbs, !features.IsUnlocked("bow_elemental"));
  showLocked(*wallOrbs, !features.IsUnlocked("wall_elemental"));
}
void CastlePanelController::OnBtnUpBow() { signal<CastleUpgradePopupSignal>().dispatch({&*player().BowPrefs, nullptr}); }
void CastlePanelController::OnBtnUpWall() { signal<CastleUpgradePopupSignal>().dispatch({nullptr, &*player().WallPrefs}); }

// ---- The window around them.
void CastlePopupController::created() {
  using Tag = ScriptTutorial::Tag;
  TutorialController::Instance().asks(*this, {{Tag::GoUpgradeTabBow, _upgradeButton, Tag::GoCloseTabBow},
                                              {Tag::GoUpgradeTabWall, _btnUpgradeWall, Tag::GoCloseTabWall},
                                              {Tag::GoBackCastle, _backButton}});
  m_TabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
void CastlePopupController::propertiesSet() {
  // A fresh opening starts on the castle page, while coming back from another screen keeps the tab
  // that was open.
  if (!isReturn()) m_CurTabIndex = 0;
  showPage();
}
void CastlePopupController::OnTabChanged(int tabIndex) {
  m_CurTabIndex = tabIndex;
  // Other tabs are remembered too, but only 0 and 1 have a page here.
  if (tabIndex == 0 || tabIndex == 1) showPage();
}
void CastlePopupController::showPage() {
  bool isCards = m_CurTabIndex == 1;
  // The cards node may carry no controller. Then the node itself is switched on and off instead.
  auto* cards = m_ProphecyPanel->get<ScreenController>();
  if (isCards) {
    m_CastlePanel->hide();
    if (cards) cards->show();
    else m_ProphecyPanel->setActive(true);
  } else {
    if (cards) cards->hide();
    else m_ProphecyPanel->setActive(false);
    m_CastlePanel->show();
  }
}

// A locked feature tells the stage that unlocks it. Without a row in the table there is no stage
// to name, so the answer is a silent false.
static bool isOpenFeature(std::string_view id) {
  if (player().FeatureUnlockPrefs->IsUnlocked(id)) return true;
  if (auto* row = tables().DB_Feature_Unlock->Get(id))
    toast("Notification/unlock_require", {{"0", std::to_string(row->StageLevelUnlock)}});
  return false;
}
void CastlePopupController::ButtonElementalTurret() {
  if (isOpenFeature("bow_elemental")) signal<BowElementalPopupSignal>().dispatch({&*player().BowPrefs});
}
void CastlePopupController::ButtonElementalCastle() {
  if (isOpenFeature("wall_elemental")) signal<WallElementalPopupSignal>().dispatch({&*player().WallPrefs});
}

}  // namespace Game
