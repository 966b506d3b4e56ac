/*
 * Divides the castle between a window, which owns the tab index and the way to the element popups,
 * and a panel, which writes the player's bow and wall into its texts. The window holds the panel
 * and the cards node side by side and shows one of them at a time.
 */
#pragma once
// The castle: what the bow and the wall can do, the ways to raise them, and a page for the prophecy cards.
#include "engine/text/translate.h"
#include "game/castle/castle_part.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class CastlePanelController : public Panel<> {  // the first page
 public:
  PROPS(CastlePanelController, ScreenController)
  PROP(Ref<Figure>, _skeletonBow);
  PROP(Ref<Image>, _imgWall);
  PROP(Ref<Text>, _tmpTitleTurret);
  PROP(Ref<Text>, _tmpLevelTurret);
  PROP(Ref<LocalizedText>, _tmpDamageTurret);
  PROP(Ref<LocalizedText>, _tmpAtkSpeedTurret);
  PROP(Ref<LocalizedText>, _tmpCritChanceTurret);
  PROP(Ref<LocalizedText>, _tmpCritDamageTurret);
  PROP(Ref<Figure>, _skeletonWall);
  PROP(Ref<Text>, _tmpTitleCastle);
  PROP(Ref<Text>, _tmpLevelCastle);
  PROP(Ref<LocalizedText>, _tmpArmorCastle);
  PROP(Ref<LocalizedText>, _tmpMaxLifeCastle);
  PROP(Ref<LocalizedText>, _tmpLifeRegenCastle);
  PROP(Ref<LocalizedText>, _tmpMaxManaCastle);
  PROP(Ref<LocalizedText>, _tmpManaRegenCastle);
  PROP(Ref<Image>, bowOrbs);
  PROP(Ref<Image>, wallOrbs);
  ACTION(OnBtnUpBow);
  ACTION(OnBtnUpWall);
  void propertiesSet() override;
};

class CastlePopupController : public Window<> {
 public:
  PROPS(CastlePopupController, ScreenController)
  PROP(Ref<UITabView>, m_TabView);
  PROP(Ref<CastlePanelController>, m_CastlePanel);
  // A plain node, so that the window needs to know nothing of the cards; showPage() looks for a
  // controller on it.
  PROP(Ref<Node>, m_ProphecyPanel);
  PROP(Ref<Node>, _upgradeButton);
  PROP(Ref<Node>, _btnUpgradeWall);
  PROP(Ref<Node>, _backButton);
  ACTION(ButtonElementalTurret);
  ACTION(ButtonElementalCastle);
  void created() override;
  void propertiesSet() override;
  // Brings the tab strip in line with m_CurTabIndex, which propertiesSet() puts back to 0 unless
  // the window is returned to.
  void shown() override { m_TabView->SetIndex(m_CurTabIndex); }
  void OnTabChanged(int tabIndex);

 private:
  void showPage();
  int m_CurTabIndex = 0;
};

}  // namespace Game
