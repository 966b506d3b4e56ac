/*
 * Carries one of three kinds of item to a single panel. Each constructor sets one member and
 * leaves the other two empty, and the controller tells the kind by the member that is filled. The
 * constructors are not explicit, so a currency or a shared pointer can be dispatched directly.
 */
#pragma once
// What a currency, a stack of fragments or a prophecy card is:   signal<ItemDetailPanelSignal>().dispatch(stack);
#include "game/save/records/prophecy_prefs.h"
#include "game/ui/currency_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct ItemDetailPanelProperties : PanelProperties {
  ItemDetailPanelProperties(const PrefsV1::CurrencyPrefs& currency) : CurrencyPrefs(currency) {}
  // A null pointer sets no kind at all: the panel then has blank texts and no cell.
  ItemDetailPanelProperties(std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments)
      : HeroFragmentPrefs(std::move(fragments)) {}
  ItemDetailPanelProperties(std::shared_ptr<PrefsV1::ProphecyCardPrefs> card) : ProphecyCardPrefs(std::move(card)) {}
  // Held by value, so the panel has its own copy, while fragments and card are shared with the
  // sender.
  std::optional<PrefsV1::CurrencyPrefs> CurrencyPrefs;
  std::shared_ptr<PrefsV1::HeroFragmentPrefs> HeroFragmentPrefs;
  std::shared_ptr<PrefsV1::ProphecyCardPrefs> ProphecyCardPrefs;
};
struct ItemDetailPanelSignal : Signal<ItemDetailPanelProperties> {};

class ItemDetailPanelController : public Panel<ItemDetailPanelProperties> {
 public:
  PROPS(ItemDetailPanelController, ScreenController)
  PROP(Ref<Text>, itemName);
  PROP(Ref<Text>, itemDescription);
  PROP(Ref<UICurrencyItem>, currencyCell);
  PROP(Ref<UIFragmentItem>, fragmentCell);
  PROP(Ref<UIProphecyCardItem>, prophecyCell);
  ItemDetailPanelController() {
    priority = PanelPriority::Prioritary;
    ofWindow = true;
  }
  void propertiesSet() override;

 private:
  void showCurrency(const PrefsV1::CurrencyPrefs& currency);
  void showFragments(const std::shared_ptr<PrefsV1::HeroFragmentPrefs>& fragments);
  void showCard(const PrefsV1::ProphecyCardPrefs& card);
};

}  // namespace Game
