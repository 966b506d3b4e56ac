/*
 * Draws small cards for a hero and for a stack of hero fragments, with sprites chosen by rarity
 * and name. Fragments named "Empty" or "Special" belong to no single hero, and ownerOf,
 * fragmentName and showFragment each set them apart. A new name of that sort has to be added to
 * all three, or its text and picture will disagree.
 */
#include "game/ui/hero_item.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/item_detail_panel.h"

namespace Game {
REGISTER(UIHeroItem)
REGISTER(UIFragmentItem)
REGISTER(UIPrizeFragment)

void UIHeroItem::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  _heroPrefs = std::move(hero);
  auto& atlas = AtlasManager::Instance();
  std::string rarity = lower(wordOf(_heroPrefs->RarityType));
  element->sprite = atlas.GetElementIconCircle(lower(_heroPrefs->Elemental));
  frame->sprite = atlas.GetCardFrameIconSmall(rarity);
  background->sprite = atlas.GetCardBgIconSmall(rarity);
  portrait->sprite = atlas.GetHeroIconSmall(_heroPrefs->Name, _heroPrefs->RarityType);
  level->set(std::to_string(_heroPrefs->Level));
}

void UIFragmentItem::firstFrame() {
  // OnClick tests _viewable again, so a card switched off after its first frame ignores taps
  // although it still listens.
  if (auto* button = get<Button>(); button && _viewable) button->clicked.add(this, [this] { OnClick(); });
}
void UIFragmentItem::OnClick() {
  if (_viewable && _prefs) signal<ItemDetailPanelSignal>().dispatch(_prefs);
}
void UIFragmentItem::SetData(std::shared_ptr<PrefsV1::HeroFragmentPrefs> prefs) {
  _prefs = std::move(prefs);
  _tmpQuantity->set(ToCurrencyString(_prefs->Quantity));
  showFragment(*_prefs, *_imgFrame, *_imgBg, *_imgArt);
}
void UIPrizeFragment::SetData(std::shared_ptr<PrefsV1::HeroFragmentPrefs> prefs) {
  // Copied and not moved, because ownerOf reads the same stack afterwards.
  UIFragmentItem::SetData(prefs);
  prizeName->set(ownerOf(*prefs));
}
std::string ownerOf(const PrefsV1::HeroFragmentPrefs& prefs) {
  if (prefs.Name == "Special") return translate("Common/special");
  // "Empty" gives the translated name of the rarity; a hero's name is returned as it is,
  // untranslated.
  return prefs.Name == "Empty" ? translate("Common/rarity_" + lower(wordOf(prefs.RarityType))) : prefs.Name;
}
std::string fragmentName(const PrefsV1::HeroFragmentPrefs& prefs) {
  bool isOfAnyone = prefs.Name == "Empty" || prefs.Name == "Special";
  return translate(isOfAnyone ? "Common/fragment_kind" : "Common/fragment_of", {{"0", ownerOf(prefs)}});
}
void showFragment(const PrefsV1::HeroFragmentPrefs& prefs, Image& frame, Image& background, Image& art) {
  auto& atlas = AtlasManager::Instance();
  std::string rarity(wordOf(prefs.RarityType));
  frame.sprite = atlas.GetCardFrameIconSmall(lower(rarity));
  background.sprite = atlas.GetCardBgIconSmall(lower(rarity));
  // The rarity keeps its own case here, while frame and background take it in lower case. A hero's
  // picture needs the name and the rarity together.
  art.sprite = prefs.Name == "Empty"     ? atlas.GetHeroIconSmall(rarity)
               : prefs.Name == "Special" ? atlas.GetHeroIconSmall(rarity + "_Special")
                                         : atlas.GetHeroIconSmall(prefs.Name, prefs.RarityType);
}

}  // namespace Game
