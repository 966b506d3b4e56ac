/*
 * Fills hero cards from a HeroPrefs record and runs the cards that turn over. For a summoned card,
 * cover() lays it face down with its data, flip() starts the light and the skeleton, and the
 * skeleton's own events then call turned(), showName() and completed(). finish() does by hand
 * whatever part of that chain has not happened yet. The premium card puts a birth and an idle loop
 * between cover() and flip(). The fragment widget at the end works on a bonus step that its panel
 * owns.
 */
#include "game/collection/hero_cards.h"
#include "engine/tree/schedule.h"
#include "game/collection/hero_bag.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/formula.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(UIHeroCardTemplate)
REGISTER(UIInventoryCardTemplate)
REGISTER(UIHeroSummonChance)
REGISTER(UIHeroCardSummon)
REGISTER(UIHeroCardSummonPremium)
REGISTER(UIFragmentPremiumSummon)

std::string levelOfMaximum(const PrefsV1::HeroPrefs& hero) {
  // Only the maximum is coloured: level 37 of 100 gives 37, a slash, and 100 in the "lacking"
  // colour, all as parameter 0 of the translated text.
  std::string most = std::to_string(Formula::LevelMaximum(hero.RarityType));
  return translate("Common/level_card", {{"0", std::to_string(hero.Level) + "/<color=lacking>" + most + "</color>"}});
}
void UIHeroCardTemplate::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  _heroPrefs = std::move(hero);
  auto& atlas = AtlasManager::Instance();
  std::string rarity = lower(wordOf(_heroPrefs->RarityType));
  element->sprite = atlas.GetElementIconCircle(lower(_heroPrefs->Elemental));
  frame->sprite = atlas.GetCardFrameIconBig(rarity);
  background->sprite = atlas.GetCardBgIconBig(rarity);
  portrait->sprite = atlas.GetHeroIconBig(_heroPrefs->Name, _heroPrefs->RarityType);
  name->set(_heroPrefs->Name);
  level->set(levelOfMaximum(*_heroPrefs));
}
void UIHeroSummonChance::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero, float percent) {
  SetData(std::move(hero));
  // The chance has to arrive in percent already: 2.5 is shown as 2.5%, not as 250%.
  percentage->set(ShownNumber(double(percent), 3) + "%");
}

// ---- Summoned.
void UIHeroCardSummon::created() {
  // The animation sets the timing: the face and the name wait for its events, so renaming an event
  // there leaves them hidden until finish().
  cardSkeleton->onEvent.add(this, [this](Figure&, const Figure::Entry&, const std::string& event) {
    if (event == "attack") turned();
    if (event == "attack_text") showName(true);
  });
  cardSkeleton->onComplete.add(this, [this](Figure&, const Figure::Entry& entry) { completed(std::string(entry.name)); });
}
// The back is only made transparent here. Its node stays active until completed(), as
// "attack_text" and the end of the animation are still to come from it. The tween opens the width
// from 0 to width_ and leaves the height alone; OutBack goes a little beyond width_ before it
// settles.
void UIHeroCardSummon::turned() {  // the face swings round where the back was
  showFace(true);
  cardSkeleton->node().alpha = 0;
  rarityLight->node().setSiblingIndex(0);
  tween(node(), {.seconds = 0.25f, .ease = Ease::OutBack, .step = [this](float t) { node().scale.x = width_ * t; }});
}
void UIHeroCardSummon::showFace(bool on) {
  for (auto& image : {background, portrait, frame, element}) image->node().setActive(on);
}
void UIHeroCardSummon::showName(bool on) {
  for (Node* part : {&*nameBackdrop, &name->node(), &level->node()}) part->setActive(on);
}
// Undoes what an earlier hero left on the card, so one card can be used again and again.
void UIHeroCardSummon::cover(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  _isFlipComplete = false;
  showFace(false);
  showName(false);
  specialEffect->setActive(false);
  specialEffect->alpha = cardSkeleton->node().alpha = 1;
  // The height is read, not the width, because turned() may have left x somewhere on its way up
  // from 0.
  width_ = node().scale.y;
  killTweens(*rarityLight);
  rarityLight->node().setActive(false);
  // The base is named on purpose: a plain SetData would be the virtual one, which calls cover()
  // again without end.
  UIHeroCardTemplate::SetData(std::move(hero));
  cardSkeleton->node().setActive(true);
}
void UIHeroCardSummon::beam(int place, float flare) {
  rarityLight->sprite = beams.at(std::size_t(place));
  // Higher places are larger, and the flare adds up to 0.12: place 2 starts at 0.7 + 0.14 + 0.12 =
  // 0.96 and shrinks to 0.84.
  float size = 0.7f + 0.07f * float(place) + 0.12f * flare;
  rarityLight->node().scale = {size, size};
}
void UIHeroCardSummon::light() {
  // A rarity beyond the list takes the last beam. With no beams at all, last is -1 and the light
  // stays off.
  int last = std::min(int(HeroPrefs()->RarityType), int(beams.size()) - 1);
  if (last < 0) return;
  rarityLight->node().setActive(true);
  rarityLight->node().setSiblingIndex(node().childCount());  // over the card's back, and behind its face
  // Each beam has 0.09 seconds. With last = 3 the climb takes 0.36; at t = 0.6, now is 2.4, so
  // beam 2 shows with flare 0.6. At t = 1, now is 4, and the min keeps the place at 3 with flare
  // 0.
  tween(*rarityLight, {.seconds = 0.09f * float(last + 1), .ease = Ease::Linear, .step = [this, last](float t) {
                         float now = t * float(last + 1);
                         int place = std::min(int(now), last);
                         beam(place, 1 - (now - float(place)));  // each one flares up
                       }});
}
// Needs cover() first, since the rarity of the stored hero picks both the light and the animation.
void UIHeroCardSummon::flip() {
  specialEffect->setActive(isSpecial());
  light();
  cardSkeleton->restart(isSpecial() ? "atk_Vip" : "atk_Nor", false);
  effectSkeleton->node().setActive(true);
  effectSkeleton->restart("idle", true);
}
void UIHeroCardSummon::finish() {
  if (_isFlipComplete) return;
  // Active nodes tell how far the card has come: cover() puts out the light and flip() lights it,
  // while the portrait is on only after turned().
  if (!rarityLight->node().activeSelf()) flip();
  killTweens(*rarityLight, true);
  if (!portrait->node().activeSelf()) turned();
  showName(true);
  // "atk" is no real animation here; it only has to pass the prefix test in completed().
  completed("atk");
}
void UIHeroCardSummon::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  cover(std::move(hero));
  flip();
}
void UIHeroCardSummon::completed(const std::string& animation) {
  // Lets "atk_Nor", "atk_Vip" and the bare "atk" of finish() through. The premium card's
  // "born_Vip" and "idle_Vip" must not count as a finished flip.
  if (!animation.starts_with("atk")) return;
  _isFlipComplete = true;
  cardSkeleton->node().setActive(false);
  fadeTo(*specialEffect, 0.25f, {.seconds = 0.5f});  // ten side by side would disturb each other
}
void UIHeroCardSummon::stepForward() {
  // The turn still drives x, and completed() may still be dimming the glow; both would pull
  // against the tweens below.
  killTweens(node(), true);
  killTweens(*specialEffect);
  fadeTo(*specialEffect, 0.7f, {.seconds = 0.2f});  // it shines on those beside it, too
  scaleTo(node(), Vec2{width_, width_} * 1.2f, {.seconds = 0.15f});
  // The delay equals the length of the first tween, so the card grows to 1.2 and then settles at
  // 1.07 of its width.
  scaleTo(node(), Vec2{width_, width_} * 1.07f, {.seconds = 0.35f, .ease = Ease::OutBack, .delay = 0.15f});
}
void UIHeroCardSummonPremium::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  _isBornComplete = false;
  effectSkeleton->node().setActive(false);
  cover(std::move(hero));
  // No flip() here: the card is born, then idles until StartFlip() or finish().
  cardSkeleton->restart("born_Vip", false);
}
void UIHeroCardSummonPremium::finish() {
  // finish() may cut the birth short, so its end is noted by hand.
  _isBornComplete = true;
  UIHeroCardSummon::finish();
}
void UIHeroCardSummonPremium::completed(const std::string& animation) {
  if (animation == "born_Vip") {
    _isBornComplete = true;
    cardSkeleton->play("idle_Vip", true);
  }
  UIHeroCardSummon::completed(animation);
}

// ---- Fragments on top.
void UIFragmentPremiumSummon::SetData(SummonBonusPanel& panel, PrefsV1::SummonBonusPrefs& step,
                                      std::shared_ptr<PrefsV1::HeroFragmentPrefs> fragments) {
  // Both are kept as plain pointers, so the panel and the step have to outlive this widget's use
  // of them.
  panel_ = &panel;
  step_ = &step;
  SetData(std::move(fragments));
  // A step that is still locked shows neither mark.
  claim->setActive(step.IsUnlock && !step.IsRewarded);
  completed->setActive(step.IsRewarded);
}
void UIFragmentPremiumSummon::OnClick() {
  if (step_ && step_->IsUnlock && !step_->IsRewarded) OnClaim();
  else UIFragmentItem::OnClick();
}
void UIFragmentPremiumSummon::OnClaim() {
  // Checked before anything changes, so with a full bag the bonus stays open for a later tap.
  if (!hasBeds(1)) return toast("Notification/bag_full");
  // Set before the panel is called, so that whatever it does in ClaimBonus already finds the step
  // as taken.
  step_->IsRewarded = true;
  panel_->ClaimBonus(Prefs(), index);
}

}  // namespace Game
