/*
 * Deals freshly summoned heroes as cards, waits until each one has turned, and only then offers
 * the close button. The signal handler opens the popup, which hands its hero list to one of two
 * panels once its transition has finished. From there the shared panel's frame() drives the show:
 * it compares a clock with an arrival time for each card, asks the subclass to make those that are
 * due, and ends when all flips are complete. Taps go through ButtonClose(), which hurries the
 * running stage or closes.
 */
#include "game/collection/summon_reward_popup.h"
#include "engine/platform/sound.h"
#include "game/core/random_utils.h"
#include "game/progression/counters.h"
#include "game/progression/tutorial_controller.h"
#include "game/tables/keys/script_tutorial.h"
#include <algorithm>

namespace Game {
REGISTER(SummonRewardNormalPanelController)
REGISTER(SummonRewardPremiumPanelController)
REGISTER(SummonRewardPopupController)

HANDLES(SummonRewardPopupSignal, inHome, [](ScreenFrame& screens, SummonRewardPopupProperties p) {
  // Counted before the list is moved into the window below, once for each entry, however quickly
  // the player taps through.
  for (std::size_t i = 0; i < p.SummonRewardList.size(); i++) countHeroRevealed();
  screens.openWindow(ScreenIds::SUMMON_REWARD_POPUP, std::move(p));
})

// ---- The popup.
void SummonRewardPopupController::transitionFinished() { panel().show(hold(properties().SummonRewardList)); }
void SummonRewardPopupController::disabled() {
  normalPanel->hide();
  premiumPanel->hide();
}
void SummonRewardPopupController::back() {
  if (panel().isVisible()) panel().ButtonClose();
}

// ---- What both ways share.
void SummonRevealPanel::propertiesSet() {
  std::size_t count = properties().size();
  // A null entry means that the card has not been dealt yet; frame() relies on it to deal each
  // place once.
  cards_.assign(count, nullptr);
  arrivals_.clear();
  for (std::size_t i = 0; i < count; i++) arrivals_.push_back(arrival(i));
  waiting_ = count;
  time_ = 0;
  isOver_ = isBestHeard_ = false;
  letClose_.cancel();
  closeButton->setActive(false);
  celebration->setActive(false);
}
void SummonRevealPanel::frame() {
  if (isOver_ || !isVisible()) return;
  time_ += dt();
  for (std::size_t i = 0; i < cards_.size(); i++)
    if (!cards_[i] && time_ >= arrivals_[i]) deal(i);
  if (!areArrived()) return;
  arrived();
  for (auto& card : cards_)
    if (!card->IsFlipComplete()) return;
  isOver_ = true;
  letClose_ = after(0.5f, [this] { closeButton->setActive(true); }, this);
  RarityType best = bestRarity();
  if (best >= RarityType::Rare) celebration->setActive(true);
  if (best < RarityType::Epic) return;
  auto isBest = [best](auto& card) { return card->HeroPrefs()->RarityType == best; };
  bool isAlone = cards_.size() == 1;
  // With ten cards, three of the best rarity step forward (9 > 10 fails), while four stay in their
  // places (12 > 10).
  if (!isAlone && std::ranges::count_if(cards_, isBest) * 3 > std::ssize(cards_)) return;  // a crowd is no step forward
  for (auto& card : cards_) {
    if (!isBest(card)) continue;
    if (!isAlone) bringToFront(card->node());
    card->stepForward();
  }
}
// Else those beside it would cover a part of its light. Cards lie in the middle of their place, and now of the panel.
void SummonRevealPanel::bringToFront(Node& card) {
  auto middle = [](const Node& shown) { return shown.matrix() * (shown.box()->size * 0.5f); };
  // Measured before setParent(), because the card's matrix depends on the parent it hangs from.
  Vec2 aside = middle(card) - middle(node());
  card.setParent(node());
  card.setSiblingIndex(celebration->siblingIndex());
  card.position = aside;
}
RarityType SummonRevealPanel::bestRarity() {
  RarityType best = RarityType::Normal;
  for (auto& hero : properties()) best = std::max(best, hero->RarityType);
  return best;
}
void SummonRevealPanel::deal(std::size_t place) {
  auto& card = make(place);
  cards_[place] = card;
  waiting_--;
  card.SetData(properties()[place]);
}
// A tune of its own for the best of them, once.
void SummonRevealPanel::playBest(int rarity) {
  int best = int(bestRarity());
  // The exchange stands last, so a card that fails the rarity tests does not use up the single
  // playing.
  if (rarity < best || best < int(RarityType::Epic) || std::exchange(isBestHeard_, true)) return;
  sound().play(best == int(RarityType::Legendary) ? "ui_summon_legendary" : "ui_summon_rare");
}
// While cards are missing, the arrival times drop to zero and the next frame() deals the rest;
// after that a tap finishes the flips.
void SummonRevealPanel::hurry() {
  if (areArrived())
    for (auto& card : cards_) card->finish();
  else std::fill(arrivals_.begin(), arrivals_.end(), 0.f);
}
void SummonRevealPanel::ButtonClose() {
  if (!isOver_) return hurry();
  if (!closeButton->activeSelf()) return;  // who taps through the cards has not seen yet who came
  auto& popup = *node().getInParents<SummonRewardPopupController>();
  auto& tutorial = TutorialController::Instance();
  using Tag = ScriptTutorial::Tag;
  // When Show() accepts, closing is left to its callback, and the Ref covers a popup that is gone
  // by then. Otherwise control falls through to the close below.
  if (tutorial.IsComplete(Tag::GoSummonX1) && !tutorial.IsComplete(Tag::NoticeNewHero) &&
      tutorial.Show(Tag::NoticeNewHero, nullptr, [popup = Ref<SummonRewardPopupController>(&popup)] {
        if (popup) popup->close();
      }))
    return;
  popup.close();
}
void SummonRevealPanel::hiding() {
  for (auto& card : cards_)
    if (card) card->node().destroy();
  cards_.clear();
  isOver_ = true;
  letClose_.cancel();
}

// ---- Scrolls and gifts.
void SummonRewardNormalPanelController::propertiesSet() {
  SummonRevealPanel::propertiesSet();
  cardParent->destroyChildren();
  places_.clear();
  for (std::size_t i = 0; i < properties().size(); i++) places_.emplace_back(&place.make(*cardParent));
}
UIHeroCardSummon& SummonRewardNormalPanelController::make(std::size_t card) {
  sound().play("ui_item_get");
  playBest(int(properties()[card]->RarityType));
  return cardTemplate.make(properties().size() == 1 ? *singleParent : *places_[card]);
}

// ---- Royal ones.
void SummonRewardPremiumPanelController::propertiesSet() {
  delay_ = 0;
  isFlipped_ = false;
  SummonRevealPanel::propertiesSet();
}
float SummonRewardPremiumPanelController::arrival(std::size_t) {
  return generalRandom().range(0.f, properties().size() == 1 ? 0.8f : 1.5f);
}
UIHeroCardSummon& SummonRewardPremiumPanelController::make(std::size_t place) {
  sound().play("ui_card");
  return cardTemplate.make(properties().size() == 1 ? *singleParent : *_parents.at(place));
}
// Runs each frame once all cards are dealt, but delay_ grows only when every card is born, so the
// half second starts with the last of them.
void SummonRewardPremiumPanelController::arrived() {
  if (isFlipped_) return;
  for (auto& card : cards_)
    if (!static_cast<UIHeroCardSummonPremium&>(*card).IsBornComplete()) return;
  if ((delay_ += dt()) >= 0.5f) flip();
}
void SummonRewardPremiumPanelController::flip() {
  isFlipped_ = true;
  // No single card sets off the tune here, so the Legendary rank is passed to get past the
  // comparison with the best rarity.
  playBest(int(RarityType::Legendary));
  for (auto& card : cards_) static_cast<UIHeroCardSummonPremium&>(*card).StartFlip();
}
// Adds a stage between the two of the base: a tap on cards that lie there unturned flips them
// without waiting out the delay.
void SummonRewardPremiumPanelController::hurry() {
  if (areArrived() && !isFlipped_) flip();
  else SummonRevealPanel::hurry();
}

}  // namespace Game
