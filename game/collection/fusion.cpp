/*
 * Holds the rules for fusing heroes, the page where materials are gathered, and the popup that
 * previews the result and carries it out. The page makes one waiting place for each material its
 * main hero needs, and fusionFits decides who may fill one. When all are filled the popup compares
 * old and new numbers, and its button calls back into the page's UseFusion, which runs fuse. The
 * new hero is in the bag before the animation starts; the popup keeps him in raised_ until it
 * hides and then hands him to the summon screen.
 */
#include "game/collection/fusion.h"
#include "engine/motion/tween.h"
#include "engine/platform/sound.h"
#include "engine/tree/schedule.h"
#include "game/collection/equipping.h"
#include "game/collection/summon_reward_popup.h"
#include "game/progression/counters.h"
#include "game/save/game_data.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"
#include <algorithm>

namespace Game {
REGISTER(UIFusionOpacityItem)
REGISTER(UIFusionActiveItem)
REGISTER(UIFusionWaitItem)
REGISTER(UIFusionCardItem)
REGISTER(HeroesFusionPanelController)
REGISTER(HeroesFusionDetailPopupController)
OPENS(HeroesFusionDetailPopupSignal, ScreenIds::FUSION_DETAIL_POPUP, inHome)

using HeroRecord = std::shared_ptr<PrefsV1::HeroPrefs>;

// ---- The rules. Primitive heroes have few equals: from Epic on they take any others that have come far enough.
static int levelWanted(const PrefsV1::HeroPrefs& main) {
  // Zero means that level plays no part, and the name or the element decides instead.
  if (main.Elemental != "Primitive") return 0;
  return main.RarityType == RarityType::Epic ? 60 : main.RarityType == RarityType::Rare ? 80 : 0;
}
static bool wantsName(const PrefsV1::HeroPrefs& main) {
  // The level rule wins over the name, so a Primitive Epic hero is never matched by name.
  return !levelWanted(main) && (main.RarityType == RarityType::Normal || main.RarityType == RarityType::Epic);
}
int fusionPlaces(const PrefsV1::HeroPrefs& main) {
  // Counts the materials besides the main hero; zero means that this rarity cannot be fused, and
  // fusionFits then refuses everyone.
  switch (main.RarityType) {
    case RarityType::Normal:
    case RarityType::Magic: return 3;
    case RarityType::Epic:
    case RarityType::Rare: return 2;
    default: return 0;
  }
}
bool fusionFits(const PrefsV1::HeroPrefs& main, const PrefsV1::HeroPrefs& material) {
  // A hero cannot be his own material, and rarities must be equal whichever rule follows.
  if (material.Id == main.Id || material.RarityType != main.RarityType || !fusionPlaces(main)) return false;
  if (int level = levelWanted(main)) return material.Level >= level;
  // A Normal hero needs others of his name, a Magic one others of his element; a Primitive Epic
  // hero has already been dealt with above and takes any Epic hero of level 60 or more.
  return wantsName(main) ? material.Name == main.Name : material.Elemental == main.Elemental;
}
RarityType nextRarity(RarityType rarity) { return RarityType(std::min(int(rarity) + 1, int(RarityType::Legendary))); }

HeroRecord fuse(const HeroRecord& main, HeroList materials) {
  auto& bag = *player().HeroBagPrefs;
  // The same id is not enough: the record must be the very object the bag holds, so an outdated or
  // copied record does not count.
  auto isThere = [&](auto& hero) { return bag.GetHeroPrefs(hero->Id) == hero; };
  if (!isThere(main)) return nullptr;
  std::erase_if(materials, [&](auto& hero) { return !isThere(hero); });
  auto raised = player().GenerateHeroPrefs(main->Name, main->Level, nextRarity(main->RarityType));
  // The main hero joins the materials so that one dismiss returns the gear of all and clears their
  // slots. He goes before the new one is added, so the bag never holds both.
  materials.push_back(main);
  dismiss(materials);
  bag.Add(raised);
  countHeroesFused();
  player().SaveSoon();
  return raised;
}

// ---- Places for the materials.
static void showWanted(UIHeroItem& item, const PrefsV1::HeroPrefs& hero, bool hasLevel) {
  item.element->node().setActive(hero.Elemental != "None");
  item.level->set(hasLevel ? std::to_string(hero.Level) : "");
}
void UIFusionOpacityItem::SetData(HeroRecord hero) {
  if (hero->RarityType == RarityType::None) return;
  // The name and element below are changed for display only, so they go into a copy and the
  // caller's record stays as it is.
  auto shadow = hero->DeepCopy();
  shadow->Name = wordOf(hero->RarityType);  // the shape that stands for all of that rarity
  if (hero->Elemental == "None") shadow->Elemental = "Primitive";
  UIHeroItem::SetData(shadow);
  // Gets the original rather than the shadow, so a hero without an element still has his element
  // sign hidden.
  showWanted(*this, *hero, hero->Level > 0);
}
void UIFusionActiveItem::SetData(HeroRecord hero) {
  UIHeroItem::SetData(hero);
  showWanted(*this, *hero, hero->Elemental == "Primitive" && hero->Level > 0);
}
void UIFusionWaitItem::SetData(const PrefsV1::HeroPrefs& main) {
  // Builds a pattern of what is wanted. A Normal hero keeps his name and gets level 0; a Magic one
  // loses the name but keeps the element; a Primitive Epic one loses both and asks for level 60.
  // RemoveMaterial reads this pattern, so it has to be complete before that call.
  wanted_ = main.DeepCopy();
  wanted_->Level = levelWanted(main);
  if (!wantsName(main)) {
    wanted_->Name.clear();
    if (wanted_->Level) wanted_->Elemental = "None";
  }
  RemoveMaterial();
}
void UIFusionWaitItem::AddMaterial(HeroRecord hero) {
  material_ = std::move(hero);
  heroObject->SetData(material_);
  // Undoes the faintness that RemoveMaterial left on the portrait.
  heroObject->portrait->alpha = 1;
  heroObject->node().setActive(true);
  fadedObject->node().setActive(false);
}
void UIFusionWaitItem::RemoveMaterial() {
  material_ = nullptr;
  // A name in the pattern shows that hero, faint; without one the shape for the rarity is shown
  // instead.
  bool isNamed = !wanted_->Name.empty();
  heroObject->node().setActive(isNamed);
  fadedObject->node().setActive(!isNamed);
  if (isNamed) heroObject->SetData(wanted_);
  else fadedObject->SetData(wanted_);
  heroObject->portrait->alpha = 0.5f;
}
void UIFusionWaitItem::OnClick() {
  if (!material_) return;
  // The flag sits on the hero's own record, so it is cleared before RemoveMaterial drops the
  // pointer; the redraw then lets the list show him as free.
  material_->IsSelected = false;
  RemoveMaterial();
  node().getInParents<HeroesWindowController>()->_inventoryPanel->ownedPanel->redraw();
}
void UIFusionCardItem::OnClick() {
  node().getInParents<HeroesWindowController>()->SetCurrentTab(Global::TabHeroFusionIndex, true);
}

// ---- The page.
void HeroesFusionPanelController::propertiesSet() {
  // Places are added below, not replaced, so those of the hero before must go first.
  hiding();
  auto& window = *node().getInParents<HeroesWindowController>();
  main_ = window.CurrentHeroPrefs;
  _btnMax->setActive(false);
  _btnFusion->setActive(true);
  if (!main_) return;
  _uiFusionCardItem->SetData(main_);
  // Each place gets its own copy of the pattern; a Normal or Magic hero makes three of them, an
  // Epic or Rare one two.
  for (int i = fusionPlaces(*main_); i > 0; i--) places_.emplace_back(_waitItemTemplate.make(*_parentWait))->SetData(*main_);
  window._inventoryPanel->ownedPanel->FusionFilterByHeroes(main_);
}
void HeroesFusionPanelController::hiding() {
  places_.clear();
  _parentWait->destroyChildren();
  main_ = nullptr;
}
bool HeroesFusionPanelController::AddCardMaterial(HeroRecord hero) {
  if (!main_ || !fusionFits(*main_, *hero)) return false;
  // The first empty place takes the hero; when all are taken the answer is false and he stays
  // unchosen.
  for (auto& place : places_)
    if (!place->material()) {
      place->AddMaterial(std::move(hero));
      sound().play("ui_card");
      return true;
    }
  return false;
}
bool HeroesFusionPanelController::RemoveCardMaterial(const HeroRecord& hero) {
  for (auto& place : places_)
    if (place->material() && place->material()->Id == hero->Id) {
      place->RemoveMaterial();
      return true;
    }
  return false;
}
HeroList HeroesFusionPanelController::materials() const {
  HeroList all;
  for (auto& place : places_)
    if (place->material()) all.push_back(place->material());
  return all;
}
bool HeroesFusionPanelController::IsFull() const { return materials().size() == places_.size(); }
void HeroesFusionPanelController::ButtonFusion() {
  if (!main_) return;
  if (!IsFull()) return toast("Notification/add_fusion_heroes");
  // A copy for the preview only, with the rarity raised and the rest unchanged; the hero the
  // player gets is made in fuse.
  auto next = main_->DeepCopy();
  next->RarityType = nextRarity(main_->RarityType);
  signal<HeroesFusionDetailPopupSignal>().dispatch({this, main_, next});
}
HeroRecord HeroesFusionPanelController::UseFusion() {
  // Checked again, because the popup calls this later and the page may have changed since it
  // opened.
  if (!main_ || !IsFull()) return nullptr;
  auto raised = fuse(main_, materials());
  node().getInParents<HeroesWindowController>()->SetCurrentTab(Global::TabHeroFusionIndex, true);
  return raised;
}

// ---- Before it happens.
void HeroesFusionDetailPopupController::propertiesSet() {
  auto& heroes = properties();
  currentHero->SetData(heroes.CurrentPrefs);
  nextHero->SetData(heroes.NextPrefs);
  // An earlier fusion may have left the two cards moved together, so they go back to their places,
  // and the parts that it hid or showed are reset too.
  currentHero->node().position = nextHero->node().position = {};
  stats->setActive(true);
  fuseButton->setActive(true);
  flash->setActive(false);
  auto bare = [](const PrefsV1::HeroPrefs& hero) {  // without talents; the gear stays behind
    auto copy = hero.DeepCopy();
    copy->Equipments.clear();
    return heroNumbers(*copy, false);
  };
  auto now = bare(*heroes.CurrentPrefs), then = bare(*heroes.NextPrefs);
  // The new value is coloured only when it is really higher; an equal or lower one stays plain.
  auto show = [](Text& current, Text& next, float from, float to, std::string_view unit = {}) {
    auto text = [&](float value) { return heroNumberText(value) + std::string(unit); };
    current.set(text(from));
    next.set(to > from ? coloured("good", text(to)) : text(to));
  };
  show(*currentDamage, *nextDamage, now.damage, then.damage);
  show(*currentAttackSpeed, *nextAttackSpeed, now.attackSpeed, then.attackSpeed);
  show(*currentCritChance, *nextCritChance, now.critChance, then.critChance, "%");
  show(*currentCritDamage, *nextCritDamage, now.critDamage, then.critDamage, "%");
}
void HeroesFusionDetailPopupController::ButtonFusion() {
  // raised_ also serves as the guard against a second tap while the animation runs.
  if (!isVisible() || raised_) return;
  auto page = properties().Controller;
  if (!page || !(raised_ = page->UseFusion())) return close();
  sound().play("ui_fusion");
  stats->setActive(false);
  fuseButton->setActive(false);
  Node &left = currentHero->node(), &right = nextHero->node();
  // Half the distance between the cards, so that they meet in the middle: at 100 and 500 it is
  // 200, and both arrive at 300.
  float half = (right.box()->at.x - left.box()->at.x) / 2;
  moveTo(left, {half, 0}, {.seconds = 0.25f, .ease = Ease::InQuad});
  moveTo(right, {-half, 0}, {.seconds = 0.25f, .ease = Ease::InQuad});
  // The flash starts shortly before the cards meet at 0.25 seconds, and the popup closes at 0.45.
  after(0.2f, [this] { flash->setActive(true); }, this);
  after(
      0.45f,
      [this] {
        // An empty raised_ means that hiding has already handed the hero over, so there is nothing
        // left to close.
        if (raised_) close();
      },
      this);
}
void HeroesFusionDetailPopupController::hiding() {  // however it ends
  // The exchange empties raised_, so the hero is shown once and the button works again at the next
  // opening.
  if (auto raised = std::exchange(raised_, nullptr)) signal<SummonRewardPopupSignal>().dispatch({false, {raised}});
}

}  // namespace Game
