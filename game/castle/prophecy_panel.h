/*
 * Declares what can be done to a card and the components that draw it. The page, its items and the
 * popup properties all hold a card by shared_ptr, so one record can stand behind every view of it
 * and no copy has to be written back. Each popup has a signal that carries its properties, and the
 * card in them is the only thing its sender has to supply.
 */
#pragma once
// The prophecy cards: a page of the castle window that lists them all, and the popups in which a card gains levels and
// stars.
#include "engine/figures/effect.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

using PrefsV1::ProphecyCardPrefs;

// ---- What the player can do to a card; each is paid and done at once, or nothing happens.
bool unlockCard(ProphecyCardPrefs& card);
// Failed is no refusal: the price is gone by then, so a caller has to refresh the costs it shows
// just as after Succeeded.
enum class CardTry : std::uint8_t { Impossible, TooPoor, Failed, Succeeded };
CardTry upgradeCard(ProphecyCardPrefs& card);  // a failure costs as much
CardTry enhanceCard(ProphecyCardPrefs& card);

// ---- Cards on the screen.
class ProphecyPanelController;
class UIProphecyItem : public Component {
 public:
  PROPS(UIProphecyItem, Component)
  PROP(Ref<Image>, icon);
  PROP(Ref<Text>, name);
  PROP(Ref<Text>, level);
  // Maybe marks a reference that can be left unset, so test it before use.
  PROP(Maybe<Ref<Node>>, highlight);
  PROP(Maybe<Ref<Node>>, locked);
  ACTION(OnClicked);
  void SetData(ProphecyPanelController* panel, std::shared_ptr<ProphecyCardPrefs> card);
  void UpdateUI();
  void ShowHighlight(bool on);
  // The reference lasts no longer than the item and follows the next SetData(); copy the pointer
  // to keep the card.
  const std::shared_ptr<ProphecyCardPrefs>& card() const { return card_; }

 private:
  // The panel is only declared at this point, because its own class names UIProphecyItem in turn.
  // Code that looks inside it belongs after that class.
  Ref<ProphecyPanelController> panel_;
  std::shared_ptr<ProphecyCardPrefs> card_;
};
class UIProphecyBonusItem : public Component {
 public:
  PROPS(UIProphecyBonusItem, Component)
  PROP(Ref<Image>, icon);
  PROP(Ref<Text>, name);
  PROP(std::vector<Ref<Node>>, stars);
  // Takes the card by reference and has no field to keep it in, so it must be called again after
  // the stars change.
  void SetData(const ProphecyCardPrefs& card);
};

class ProphecyPanelController : public Panel<> {
 public:
  PROPS(ProphecyPanelController, ScreenController)
  PROP(PrefabOf<UIProphecyItem>, cardTemplate);
  PROP(Ref<Node>, listParent);
  PROP(Ref<UIProphecyItem>, detail);
  PROP(Ref<Effect>, glow);
  PROP(Ref<Text>, baseEffect);
  PROP(Ref<Node>, requirement);  // of a locked card
  PROP(Ref<Text>, copies);
  PROP(Ref<Text>, cardIcon);
  PROP(Ref<Node>, bonusGroup);  // of an unlocked one
  PROP(std::vector<Ref<Node>>, m_Stars);
  PROP(Ref<Text>, bonusCurrent);
  PROP(Ref<Text>, bonusNext);
  PROP(Ref<Text>, buttonLabel);
  PROP(Ref<Button>, mainButton);
  ACTION(OnBtnUnlock);
  ACTION(OnBtnEnhancement);
  void propertiesSet() override;
  void hiding() override;
  void OnShowDetail(const std::shared_ptr<ProphecyCardPrefs>& card);

 private:
  // Shares ownership, so the card in the detail view does not depend on the list items staying
  // alive.
  std::shared_ptr<ProphecyCardPrefs> current_;
  std::vector<Ref<UIProphecyItem>> items_;
};

// ---- The popups. Both stay open and show the next step.
struct ProphecyUpgradePopupProperties {
  std::shared_ptr<ProphecyCardPrefs> CardPrefs;
};
struct ProphecyUpgradePopupSignal : Signal<ProphecyUpgradePopupProperties> {};
class ProphecyUpgradePopupController : public Popup<ProphecyUpgradePopupProperties> {
 public:
  PROPS(ProphecyUpgradePopupController, ScreenController)
  PROP(Ref<UIProphecyItem>, currentCard);
  PROP(Ref<Effect>, glow);
  PROP(Ref<Text>, currentStat);
  PROP(Ref<Node>, nextGroup);
  PROP(Ref<UIProphecyItem>, nextCard);
  PROP(Ref<Text>, nextStat);
  // Belongs to the upgrade alone: enhancing has no such text in its popup.
  PROP(Ref<Text>, successRate);
  PROP(Ref<Node>, costParent);
  PROP(PrefabOf<UICurrencyItem>, currencyTemplate);
  PROP(Ref<Text>, buttonText);
  ACTION(OnBtnUpgrade);
  void propertiesSet() override;
};

struct ProphecyEnhancementPopupProperties {
  std::shared_ptr<ProphecyCardPrefs> CardPrefs;
};
struct ProphecyEnhancementPopupSignal : Signal<ProphecyEnhancementPopupProperties> {};
class ProphecyEnhancementPopupController : public Popup<ProphecyEnhancementPopupProperties> {
 public:
  PROPS(ProphecyEnhancementPopupController, ScreenController)
  PROP(Ref<UIProphecyBonusItem>, currentCard);
  PROP(Ref<Effect>, glow);
  PROP(Ref<Text>, currentBonus);
  PROP(Ref<Node>, nextGroup);
  PROP(Ref<UIProphecyBonusItem>, nextCard);
  PROP(Ref<Text>, nextBonus);
  PROP(Ref<Node>, costParent);
  PROP(PrefabOf<UICurrencyItem>, currencyTemplate);
  PROP(PrefabOf<UIProphecyCardItem>, cardTemplate);
  PROP(Ref<Text>, buttonText);
  ACTION(OnBtnEnhancement);
  void propertiesSet() override;
};

}  // namespace Game
