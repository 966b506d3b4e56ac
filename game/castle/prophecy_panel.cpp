/*
 * Runs the prophecy cards' page and its two popups: unlocking with copies, raising levels with a
 * chance to fail, and adding stars. The rules come first and work on the save record alone,
 * checking the price, spending it and saving; the screens call them and then draw themselves again
 * from the record. The page opens a popup with the same shared card, so a change made there is on
 * the record that the page shows. Next steps are looked up in one place for levels and one for
 * stars, used both to show a price and to charge it.
 */
#include "game/castle/prophecy_panel.h"
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/castle/prophecy_cards.h"
#include "game/core/global.h"
#include "game/core/random_utils.h"
#include "game/core/string_extensions.h"
#include "game/progression/counters.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_prophecy.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"
#include <numbers>

namespace Game {
REGISTER(UIProphecyItem)
REGISTER(UIProphecyBonusItem)
REGISTER(ProphecyPanelController)
REGISTER(ProphecyUpgradePopupController)
REGISTER(ProphecyEnhancementPopupController)
OPENS(ProphecyUpgradePopupSignal, ScreenIds::PROPHECY_UPGRADE_POPUP, inHome)
OPENS(ProphecyEnhancementPopupSignal, ScreenIds::PROPHECY_ENHANCEMENT_POPUP, inHome)

// ---- The rules.
static const DB_Prophecy_Model* rowOf(const ProphecyCardPrefs& card) { return tables().DB_Prophecy->Get(card.Id); }

// The copies used up are taken from the card's own count: 12 copies with 10 needed leave 2. A card
// without a row, already unlocked or short of copies is left untouched.
bool unlockCard(ProphecyCardPrefs& card) {
  auto* row = rowOf(card);
  if (!row || card.Unlocked || card.Number < row->NumberUnlock) return false;
  card.Number -= row->NumberUnlock;
  card.Unlocked = true;
  card.Level = 1;
  player().SaveSoon();
  return true;
}

// Null means that no step is left or that the tables lack one. upgradeCard() turns both into
// Impossible.
static const DB_Prophecy_Upgrade_Item* nextLevel(const ProphecyCardPrefs& card) {
  auto* row = rowOf(card);
  auto* group = row && card.Level < row->MaxLevel ? tables().DB_Prophecy_Upgrade->Get(row->GroupId) : nullptr;
  return group ? group->itemTo(card.Level + 1) : nullptr;
}
static const DB_Prophecy_Enhancement_Item* nextStar(const ProphecyCardPrefs& card) {
  auto* row = rowOf(card);
  auto* group =
      row && card.BonusLevel < Global::MaxProphecyStar ? tables().DB_Prophecy_Enhancement->Get(row->GroupId) : nullptr;
  return group ? group->itemTo(card.BonusLevel + 1) : nullptr;
}
// A try that costs other things than the one before is news to who taps on.
static std::size_t thingsAsked(const auto* step) { return step ? step->Costs.size() : 0; }
// Only a gold line gets the surcharge. With an amount of 100, a multiplier of 50 and a card at
// level 3, the step costs 100 + 50 * 3 = 250 gold.
static DB_Material_Model priceOf(const RewardLine& line, int goldMore) {
  return {line->CurrencyTag, line->Amount + (line->CurrencyTag == EnumCurrency::Gold ? goldMore : 0)};
}

CardTry upgradeCard(ProphecyCardPrefs& card) {
  auto* step = nextLevel(card);
  if (!step) return CardTry::Impossible;
  std::vector<DB_Material_Model> prices;
  for (auto& line : step->Costs) prices.push_back(priceOf(line, step->CostMultiplier * card.Level));
  // The price is paid before the draw, so a failed try costs as much as a lucky one.
  if (!player().TrySpend(prices)) return CardTry::TooPoor;
  bool worked = random().value() * 100 < step->Rate || step->Rate >= 100;  // a draw can be a whole 1
  // The bool adds 1 or 0, so a failure keeps the level. Both outcomes are saved and signalled, as
  // both have cost something.
  card.Level += worked;
  player().SaveSoon();
  signal<CardTriedSignal>().dispatch();
  return worked ? CardTry::Succeeded : CardTry::Failed;
}
CardTry enhanceCard(ProphecyCardPrefs& card) {
  auto* step = nextStar(card);
  if (!step) return CardTry::Impossible;
  std::vector<DB_Material_Model> prices;
  int copies = 0;
  // Copies of the card are no wallet currency here: they are summed apart and taken from
  // card.Number.
  for (auto& line : step->Costs)
    if (line->CurrencyTag == EnumCurrency::Prophecy_Card) copies += line->Amount;
    else prices.push_back(priceOf(line, 0));
  // The copies are checked first, because TrySpend() takes the money as soon as it succeeds. The
  // other way round, a player short of copies would pay and get nothing.
  if (card.Number < copies || !player().TrySpend(prices)) return CardTry::TooPoor;
  card.Number -= copies;
  card.BonusLevel++;
  player().SaveSoon();
  return CardTry::Succeeded;
}

// ---- Cards on the screen.
static void showFace(const ProphecyCardPrefs& card, Image& icon, Text& name) {
  icon.sprite = AtlasManager::Instance().GetProphecyIcon("icon_" + std::to_string(card.Id));
  auto* row = rowOf(card);
  name.set(row ? translate(row->I2Name) : "");
}
void UIProphecyItem::SetData(ProphecyPanelController* panel, std::shared_ptr<ProphecyCardPrefs> card) {
  // The item shares the record with the save, so UpdateUI() alone is enough after a change. A null
  // panel makes an item that only shows its card and ignores taps.
  panel_ = panel;
  card_ = std::move(card);
  UpdateUI();
}
void UIProphecyItem::UpdateUI() {
  showFace(*card_, *icon, *name);
  level->set(LevelText(card_->Level));
  if (locked) locked->setActive(!card_->Unlocked);
}
void UIProphecyItem::ShowHighlight(bool on) {
  if (highlight) highlight->setActive(on);
}
void UIProphecyItem::OnClicked() {
  if (panel_) panel_->OnShowDetail(card_);
}
static void showStars(const std::vector<Ref<Node>>& stars, int count) {
  for (int i = 0; i < int(stars.size()); i++) stars[std::size_t(i)]->setActive(i < count);
}
void UIProphecyBonusItem::SetData(const ProphecyCardPrefs& card) {
  showFace(card, *icon, *name);
  showStars(stars, card.BonusLevel);
}

// ---- The page.
void ProphecyPanelController::propertiesSet() {
  // The list is built when it is empty, which hiding() makes it again; otherwise the items are
  // only refreshed, as after a popup.
  if (items_.empty())
    for (auto& card : player().ProphecyPrefs->CardsPrefs) {
      auto& item = cardTemplate.make(*listParent);
      item.SetData(this, card);
      items_.push_back(&item);
    }
  else
    for (auto& item : items_) item->UpdateUI();
  // The chosen card survives a refresh. Without one the first card is taken, so the detail is
  // filled from the start.
  if (!current_ && !items_.empty()) current_ = items_.front()->card();
  if (current_) OnShowDetail(current_);
}
void ProphecyPanelController::hiding() {
  listParent->destroyChildren();
  // The pointers must go together with the nodes they point into, or the next propertiesSet()
  // would refresh destroyed items.
  items_.clear();
  current_ = nullptr;
}
void ProphecyPanelController::OnShowDetail(const std::shared_ptr<ProphecyCardPrefs>& card) {
  current_ = card;
  detail->SetData(nullptr, card);
  if (auto* row = rowOf(*card)) {
    baseEffect->set(cardLevelText(card->Id, card->Level));
    bonusGroup->setActive(card->Unlocked);
    requirement->setActive(!card->Unlocked);
    // For a locked card the button waits for enough copies. An unlocked card keeps it active even
    // at the top level, where the popup says so.
    bool isReady = card->Unlocked || card->Number >= row->NumberUnlock;
    mainButton->interactable = isReady;
    if (card->Unlocked) {
      buttonLabel->set(card->Level < row->MaxLevel ? translate("Button/btn_upgrade") : translate("Button/btn_maximum"));
      if (tables().DB_Prophecy_Bonus->Get(card->Id)) {
        showStars(m_Stars, card->BonusLevel);
        bonusCurrent->set(cardStarsText(card->Id, card->BonusLevel));
        // Asks for one star more than the card has; an empty answer means that the table ends
        // here.
        auto next = cardStarsText(card->Id, card->BonusLevel + 1);
        bonusNext->set(next.empty() ? translate("Button/btn_maximum") : next);
      }
    } else {
      copies->set(coloured(isReady ? "good" : "lacking", ToCurrencyString(card->Number)) + "/" +
                  ToCurrencyString(row->NumberUnlock));
      cardIcon->set(inlineIcon("icon_" + std::to_string(card->Id)));
      buttonLabel->set(translate("Button/btn_unlock"));
    }
  }
  for (auto& item : items_) {
    // Only the chosen card can have changed here, by an unlock, but the highlight has to be set on
    // each item to leave the old one.
    if (item->card() == card) item->UpdateUI();
    item->ShowHighlight(item->card() == card);
  }
}
static void react(Node& card, Effect& glow, bool worked) {  // a glad card leaps, a sorry one shakes its head
  // An earlier swing is ended first, so that quick taps don't leave two tweens moving the same
  // card.
  killTweens(card, true);
  if (worked) glow.restart();
  tween(card, {.seconds = 0.4f, .ease = Ease::Linear, .unscaled = true, .step = [&card, worked](float t) {
                 // One half wave for a success: 0 at the start, 18 units at t = 0.5, 0 again at
                 // the end. A failure runs six half waves, three shakes to each side, and the
                 // factor (1 - t) lets them die out. Both end at the card's resting place.
                 float swing = std::sin(t * std::numbers::pi_v<float> * (worked ? 1 : 6));
                 card.position = worked ? Vec2{0, -18 * swing} : Vec2{11 * swing * (1 - t), 0};
               }});
}
void ProphecyPanelController::OnBtnUnlock() {
  if (!current_ || !rowOf(*current_)) return;
  // One button serves both states: an unlocked card opens the level popup, and a locked one is
  // unlocked on the spot.
  if (current_->Unlocked) return signal<ProphecyUpgradePopupSignal>().dispatch({current_});
  if (!unlockCard(*current_)) return;
  sound().play("prophecy_reveal");
  OnShowDetail(current_);
  react(detail->icon->node(), *glow, true);
}
void ProphecyPanelController::OnBtnEnhancement() {
  if (current_ && current_->Unlocked) signal<ProphecyEnhancementPopupSignal>().dispatch({current_});
}

// ---- Levels.
void ProphecyUpgradePopupController::propertiesSet() {
  auto& card = properties().CardPrefs;
  auto* row = rowOf(*card);
  if (!row) return;
  currentCard->SetData(nullptr, card);
  currentStat->set(cardLevelText(card->Id, card->Level));
  // This runs again after each try, so the old price items have to go before new ones are made.
  costParent->destroyChildren();
  bool goesOn = card->Level < row->MaxLevel;
  nextGroup->setActive(goesOn);
  buttonText->set(translate(goesOn ? "Button/btn_upgrade" : "Button/btn_maximum"));
  if (!goesOn) return;
  // The preview is raised on a copy; raising the record itself would give the level away for free.
  auto next = card->DeepCopy();
  next->Level++;
  nextCard->SetData(nullptr, next);
  nextStat->set(cardLevelText(next->Id, next->Level));
  // Takes the live card, not the copy, since nextLevel() already looks one level ahead.
  auto* step = nextLevel(*card);
  if (!step) return;
  for (auto& line : step->Costs)
    currencyTemplate.make(*costParent).SetPrice(priceOf(line, step->CostMultiplier * card->Level));
  successRate->set(translate("Common/success_rate") + ": " + ShownNumber(double(step->Rate)) + "%");
}
void ProphecyUpgradePopupController::OnBtnUpgrade() {
  auto& card = *properties().CardPrefs;
  // Counted before the try, because the card's next step is another one after a success. After a
  // failure both counts are equal, so nothing is news.
  auto before = thingsAsked(nextLevel(card));
  CardTry result = upgradeCard(card);
  if (result == CardTry::Impossible) return;
  if (result == CardTry::TooPoor) return toast("Notification/not_enough_material");
  if (thingsAsked(nextLevel(card)) > before) hasNews();
  propertiesSet();
  bool worked = result == CardTry::Succeeded;
  sound().play(worked ? "prophecy_up" : "prophecy_fail");
  react(currentCard->node(), *glow, worked);
  toast(worked ? "Toast/upgrade_success" : "Toast/upgrade_failed");
}

// ---- Stars.
void ProphecyEnhancementPopupController::propertiesSet() {
  auto& card = *properties().CardPrefs;
  if (!rowOf(card)) return;
  currentCard->SetData(card);
  currentBonus->set(cardStarsText(card.Id, card.BonusLevel));
  costParent->destroyChildren();
  bool goesOn = card.BonusLevel < Global::MaxProphecyStar;
  nextGroup->setActive(goesOn);
  buttonText->set(translate(goesOn ? "Button/btn_enhancement" : "Button/btn_maximum"));
  if (!goesOn) return;
  auto next = card.DeepCopy();
  next->BonusLevel++;
  nextCard->SetData(*next);
  nextBonus->set(cardStarsText(next->Id, next->BonusLevel));
  auto* step = nextStar(card);
  if (!step) return;
  for (auto& line : step->Costs) {
    if (line->CurrencyTag != EnumCurrency::Prophecy_Card) {
      currencyTemplate.make(*costParent).SetPrice(priceOf(line, 0));
      continue;
    }
    PrefsV1::CurrencyPrefs needed{line->CurrencyTag, line->Amount};
    // The copies are shown as the card itself, with how many the player has against how many are
    // needed, since the wallet doesn't hold them.
    cardTemplate.make(*costParent).SetData(card.Id, {line->CurrencyTag, card.Number}, &needed);
  }
}
void ProphecyEnhancementPopupController::OnBtnEnhancement() {
  auto& card = *properties().CardPrefs;
  auto before = thingsAsked(nextStar(card));
  CardTry result = enhanceCard(card);
  // Unlike a level, a star has no draw: once paid for it is certain, so only too little material
  // needs a word to the player.
  if (result == CardTry::TooPoor) return toast("Notification/not_enough_material");
  if (result != CardTry::Succeeded) return;
  if (thingsAsked(nextStar(card)) > before) hasNews();
  sound().play("prophecy_up");
  // The popup is drawn anew before the leap, so the card that moves already wears its new star.
  propertiesSet();
  react(currentCard->node(), *glow, true);
}

}  // namespace Game
