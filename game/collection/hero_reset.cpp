/*
 * Works out what a reset hero gives back, shows it beside the price, and carries it out. The page
 * and the button use the same refund functions, so what is shown and what is paid agree as long as
 * the hero stays the same. The button takes the hero out of prefs, pays, collects the rewards,
 * empties the gear slots and only then dismisses the hero.
 */
#include "game/collection/hero_reset.h"
#include "engine/platform/sound.h"
#include "game/collection/hero_bag.h"
#include "game/collection/heroes_window.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_heroes.h"
#include "game/tables/formula.h"
#include "game/ui/colours.h"
#include "game/ui/navigation_controller.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/not_enough_popup.h"
#include "game/wallet/reward_popups.h"

namespace Game {
REGISTER(UIHeroCardReset)
REGISTER(UIResetResultHero)
REGISTER(UIResetResultItem)
REGISTER(UIResetResultEquipment)
REGISTER(HeroesResetPanelController)

// ---- What comes back.
int goldRefund(int level) {
  int spent = 0;
  // Starts at 2 because level 1 costs nothing to reach. If levels 2 and 3 cost 100 and 200, a hero
  // of level 3 gets 300 * 0.7 = 210.
  for (int l = 2; l <= level; l++) spent += Formula::CostOfHeroLevelUp(l);
  // Rounded, not cut off: 0.7 has no exact binary form, and a product just under a whole number
  // would lose a coin.
  return int(std::nearbyint(spent * 0.7));
}
int spiritDustRefund(int level) {
  int dust = 0;
  // Visits the first level after each full block. Were the block 20, a hero of level 45 would
  // count the costs at 21 and 41. Steps without a cost row add nothing, nor do other currencies.
  for (int step = Global::LevelAwakenOfHero + 1; step <= level; step += Global::LevelAwakenOfHero)
    if (auto* cost = tables().DB_Heroes->GetAwakenCost(step))
      for (auto& line : *cost)
        if (line.Tag == EnumCurrency::Spirit_Dust) dust += line.Amount;
  return dust;
}
std::vector<RewardLine> resetRewards(const PrefsV1::HeroPrefs& hero) {
  // The gold line is there even when it is 0, as for level 1; dust gets a line only if there is
  // some.
  std::vector<RewardLine> lines{heroReward(hero.Name, hero.RarityType), reward(EnumCurrency::Gold, goldRefund(hero.Level))};
  if (int dust = spiritDustRefund(hero.Level)) lines.push_back(reward(EnumCurrency::Spirit_Dust, dust));
  for (auto& slot : hero.Equipments)
    if (!slot->IsEmpty()) lines.push_back(gearReward(slot->ItemId));
  return lines;
}

// ---- The page.
void HeroesResetPanelController::propertiesSet() {
  prefs = node().getInParents<HeroesWindowController>()->CurrentHeroPrefs;
  if (!prefs) return;
  _uiHeroCardSource->SetData(prefs);
  // A copy, so that level 1 appears on the result card without touching the player's hero.
  auto result = prefs->DeepCopy();
  result->Level = 1;
  _uiHeroCardResult->SetData(result);
  _uiItemCardResult1->SetData({EnumCurrency::Gold, goldRefund(prefs->Level)});
  int dust = spiritDustRefund(prefs->Level);
  _uiItemCardResult2->node().setActive(dust > 0);
  if (dust > 0) _uiItemCardResult2->SetData({EnumCurrency::Spirit_Dust, dust});

  std::pair<EquipmentType, UIResetResultEquipment*> cards[] = {{EquipmentType::Weapon, _uiEquipmentCardResult1},
                                                               {EquipmentType::Armor, _uiEquipmentCardResult2},
                                                               {EquipmentType::Gloves, _uiEquipmentCardResult3},
                                                               {EquipmentType::Ring, _uiEquipmentCardResult4}};
  for (auto& [type, card] : cards) {
    auto slot = prefs->Get(type);
    // A slot that is missing and one that is empty are treated alike: the card is hidden.
    bool isWorn = slot && !slot->IsEmpty();
    card->node().setActive(isWorn);
    if (isWorn) card->SetData(pieceOf(slot->ItemId, 1));
  }
  auto* price = tables().DB_Heroes_Reset->Get(prefs->RarityType);
  auto* currency = price ? tables().DB_Currency->Get(wordOf(price->CurrencyTag)) : nullptr;
  // Without a price row or its currency the price is left blank.
  if (!currency) return _tmpPrice->set("");
  std::string amount = ToCurrencyString(price->CurrencyValue);
  bool isLacking = player().GetCurrencyValue(price->CurrencyTag) < price->CurrencyValue;
  _tmpPrice->set(inlineIcon(currency->Icon) + " " + (isLacking ? coloured("lacking", amount) : amount));
}
void HeroesResetPanelController::ButtonReset() {
  auto hero = std::exchange(prefs, nullptr);  // a second tap finds nobody
  auto* price = hero ? tables().DB_Heroes_Reset->Get(hero->RarityType) : nullptr;
  // Both table rows are checked before paying, so a hero unknown to them costs nothing.
  if (!price || !tables().DB_Heroes->Get(hero->Name)) return;
  if (!player().TrySpend(price->CurrencyTag, price->CurrencyValue)) {
    // Put back, so the button works again once the player has got the gems.
    prefs = hero;
    signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gem, [] { NavigationController::ShowShopGem(); }});
    return;
  }
  FirebaseHandler::Instance()->GemConsume(LocationKey::Hero_Revert, "Hero", price->CurrencyValue);
  // The order matters. The rewards read the item ids, so they come before the clearing; and
  // dismiss() sends worn gear to the storage, so the slots must be empty by then or each piece
  // would come back twice.
  auto rewards = resetRewards(*hero);
  for (auto& slot : hero->Equipments) slot->ItemId.clear();  // each piece is among the rewards
  dismiss({hero});
  sound().play("ui_extract");
  signal<RewardPopupSignal>().dispatch({std::move(rewards)});
  node().getInParents<HeroesWindowController>()->SetCurrentTab(Global::TabHeroResetIndex, true);
}

}  // namespace Game
