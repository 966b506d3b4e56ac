/*
 * Prices the next level of the hero in the window's CurrentHeroPrefs and carries it out. SetData
 * draws that price, or the state of a hero at his limit. A tap has to pass the checks for limit,
 * tutorial and price and pays before it reaches raise, while a gift from the tutorial gets there
 * without paying. raise changes the record first and then lets the panels around it, and last this
 * one, draw themselves from it.
 */
#include "game/collection/hero_upgrade.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/collection/heroes_window.h"
#include "game/progression/counters.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_heroes.h"
#include "game/tables/formula.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/navigation_controller.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/not_enough_popup.h"

namespace Game {
REGISTER(HeroesUpgradePanelController)

std::vector<DB_Material_Model> heroLevelCost(int level) {
  auto& table = *tables().DB_Heroes;
  auto gold = [&](int asked) {
    auto* row = table.GetUpCost(asked);
    return row ? row->Cost : 0;
  };
  if (!isAwakening(level)) return {{EnumCurrency::Gold, gold(level)}};
  auto* row = table.GetAwakenCost(level);
  if (!row) return {};
  // A copy, because its gold line is overwritten: an amount of 10 there becomes the gold that
  // GetUpCost asks for level 10, and the table has to keep its 10.
  auto cost = *row;
  for (auto& line : cost)
    if (line.Tag == EnumCurrency::Gold) line.Amount = gold(line.Amount);  // there it names a level
  return cost;
}

void HeroesUpgradePanelController::SetData() {
  _materialGroup->destroyChildren();
  auto& hero = node().getInParents<HeroesWindowController>()->CurrentHeroPrefs;
  if (!hero) return;
  bool isDone = hero->Level >= Formula::LevelMaximum(hero->RarityType);
  maximumNote->setActive(isDone && hero->RarityType != RarityType::Legendary);  // fusion raises the limit
  _tmpUpgrade->set(translate(isDone ? "Button/btn_maximum" : "Button/btn_upgrade"));
  _imgUpgrade->sprite = Sprite::find(isDone ? "ui/button_yellow_off" : "ui/button_yellow_up");
  if (isDone) return;
  for (auto& line : heroLevelCost(hero->Level + 1)) {
    // The group is empty before the first price, so a plus stands only between two: three lines
    // give price, plus, price, plus, price.
    if (_materialGroup->childCount()) _plusTemplate.make(*_materialGroup);
    _materialTemplate.make(*_materialGroup).SetPrice(line);
  }
}

void HeroesUpgradePanelController::ButtonUpgrade() {
  auto hero = node().getInParents<HeroesWindowController>()->CurrentHeroPrefs;
  if (!hero) return;
  if (hero->Level >= Formula::LevelMaximum(hero->RarityType)) return toast("Notification/level_maximum");
  using Tag = ScriptTutorial::Tag;
  auto& tutorial = TutorialController::Instance();
  // These are a gift, which comes with the end of the step. Who taps through them does not mean to pay for the next.
  if (tutorial.IsVisible({Tag::GoUpgradeHero, Tag::GoUpgradeHero2, Tag::GoUpgradeHero3}) || tutorial.IsNext(Tag::GoBackHero))
    return;

  int next = hero->Level + 1;
  bool awakens = isAwakening(next);
  auto cost = heroLevelCost(next);
  // Without a row for this awakening there is no step; going on would raise him for an empty
  // price.
  if (cost.empty()) return;
  if (!player().TrySpend(cost)) return tellShortage(cost);
  raise();
  sound().play(awakens ? "ui_awaken" : "ui_lvup");
  countHeroImproved();
  for (auto& line : cost)
    if (line.Tag == EnumCurrency::Gold)
      FirebaseHandler::Instance()->GoldConsume(LocationKey::Hero_Upgrade, awakens ? ActionKey::Awaken : ActionKey::Upgrade,
                                               line.Amount);
}
void HeroesUpgradePanelController::giveLevel() {
  auto& hero = node().getInParents<HeroesWindowController>()->CurrentHeroPrefs;
  if (hero && hero->Level < Formula::LevelMaximum(hero->RarityType)) raise();
}
// Expects a chosen hero below his limit, which both callers have checked.
void HeroesUpgradePanelController::raise() {
  auto& window = *node().getInParents<HeroesWindowController>();
  auto& hero = *window.CurrentHeroPrefs;
  ++hero.Level;
  player().SaveSoon();
  // Level is the new one from here on: at 10 the coming step, to 11, is an awakening, while the
  // effect below asks about the step just made.
  if (isAwakening(hero.Level + 1)) window.hasNews();  // which costs other things, too
  window._inventoryPanel->ownedPanel->redraw();
  window._fxLevelUp->effect = isAwakening(hero.Level) ? "awaken" : "level_up";
  window._fxLevelUp->restart();
  window._viewPanel->SetDataByUpgrade();
  window._viewPanel->celebrate();
  SetData();
}
// Stops at the first line that the player cannot pay, so one refusal opens one popup at most.
void HeroesUpgradePanelController::tellShortage(const std::vector<DB_Material_Model>& cost) const {
  for (auto& line : cost) {
    if (player().GetCurrencyValue(line.Tag) >= line.Amount) continue;
    if (line.Tag == EnumCurrency::Gold)
      signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
    else if (line.Tag == EnumCurrency::Spirit_Dust)
      signal<NotEnoughPopupSignal>().dispatch(
          {LocationKey::Gift_Heroes_Package, [] { NavigationController::ShowHeroesGiftPack(); }, line.Tag});
    return;
  }
}

}  // namespace Game
