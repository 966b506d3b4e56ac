/*
 * Lets the player pick from the owned heroes and work on them in four tabs, or look through the
 * gallery. Choosing a list leads through SetInventory to SetCurrentTab, which forgets the chosen
 * hero and fills the list for that tab. A tap on a card then either makes its hero the
 * CurrentHeroPrefs and opens the page, or offers him to the page as material. The marks IsLocked,
 * IsSelected and IsFocus lie in the hero records themselves; cards only draw them, so whoever
 * changes a mark has the list redrawn.
 */
#include "game/collection/heroes_window.h"
#include "engine/text/translate.h"
#include "game/collection/expand_inventory_popup.h"
#include "game/collection/fusion.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/rule_popup.h"
#include "game/ui/toast_panel.h"
#include <algorithm>
#include <tuple>

namespace Game {
REGISTER(UIHeroCardItem)
REGISTER(UIListViewInventory)
REGISTER(HeroesOwnedPanelController)
REGISTER(HeroInventoryPanelController)
REGISTER(HeroesTabviewPanelController)
REGISTER(HeroesTextPanelController)
REGISTER(HeroesWindowController)

using Global::TabHeroExtractIndex, Global::TabHeroFusionIndex, Global::TabHeroResetIndex, Global::TabHeroUpgradeIndex;
using HeroRecord = std::shared_ptr<PrefsV1::HeroPrefs>;

// ---- A card of the list.
void UIHeroCardItem::SetData(HeroRecord hero) {
  // The record has moved into the base class, so the lines below ask HeroPrefs() for it. Not every
  // card has all of these nodes.
  UIInventoryCardTemplate::SetData(std::move(hero));
  if (_selected) _selected->setActive(HeroPrefs()->IsSelected);
  if (_focus) _focus->setActive(HeroPrefs()->IsFocus);
  if (_lock) _lock->setActive(HeroPrefs()->IsLocked);
  if (inTeam) inTeam->setActive(player().SelectHeroPrefs->Contains(HeroPrefs()->Id));
}
// What a tap means depends on the tab: upgrade and reset take one hero, extraction collects
// material at once, and fusion needs a main hero before any material.
void UIHeroCardItem::OnClick() {
  auto* window = node().getInParents<HeroesWindowController>();
  if (!window || !HeroPrefs()) return;
  switch (window->CurrentTabIndex()) {
    case TabHeroUpgradeIndex:
    case TabHeroResetIndex: return choose(*window);
    case TabHeroFusionIndex: return ClickWithFusion(*window);
    case TabHeroExtractIndex:
      return pick(*window, window->pageOf(TabHeroExtractIndex)->get<HeroMaterials>(), "Notification/upgrade_machine_full");
    default: return;
  }
}
void UIHeroCardItem::choose(HeroesWindowController& window) {
  auto hero = HeroPrefs();  // the card may show another one before this is over
  // The old page goes first, and the new hero is set before ShowCurrentPage, which hands him to
  // the view.
  window.HideCurrentPanel();
  window.CurrentHeroPrefs = hero;
  window._inventoryPanel->ownedPanel->InvokeOnItemFocus(*hero);
  window.ShowCurrentPage();
}
// The first tap chooses the main hero, a tap on him again starts the tab afresh without one, and
// others are offered as his material. Those locked by FusionFilterByHeroes do not react.
void UIHeroCardItem::ClickWithFusion(HeroesWindowController& window) {
  if (HeroPrefs()->IsLocked) return;
  if (!window.CurrentHeroPrefs) return choose(window);
  if (window.CurrentHeroPrefs->Id == HeroPrefs()->Id) return window.SetCurrentTab(TabHeroFusionIndex, true);
  pick(window, window.pageOf(TabHeroFusionIndex)->get<HeroMaterials>(), "Notification/incompatible_hero_card");
}
// The mark follows the answer of the page: it changes only when the page has really taken the hero
// in or let him go, so the cards and the page agree.
void UIHeroCardItem::pick(HeroesWindowController& window, HeroMaterials* page, std::string_view refusal) {
  if (!page) return;
  auto hero = HeroPrefs();
  if (hero->IsSelected) {
    if (page->RemoveCardMaterial(hero)) hero->IsSelected = false;
  } else if (page->AddCardMaterial(hero)) {
    hero->IsSelected = true;
  } else {
    toast(refusal);
  }
  window._inventoryPanel->ownedPanel->redraw();
}

// ---- The owned heroes.
void HeroesOwnedPanelController::created() {
  _uiTabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
// The count is taken before the filter, since propertiesSet compares it with the whole bag. With
// 30 heroes, 5 of them legendary, the fusion tab lists 25 but remembers 30.
void HeroesOwnedPanelController::SetBase(int windowTab) {
  _currentFilters = player().HeroBagPrefs->HeroPrefs;
  bagCount_ = _currentFilters.size();
  std::erase_if(_currentFilters, [&](auto& hero) {
    return (windowTab == TabHeroFusionIndex && hero->RarityType == RarityType::Legendary) ||
           (windowTab == TabHeroResetIndex && hero->Level <= 1);
  });
  OnTabRefresh();
}
void HeroesOwnedPanelController::OnTabChanged(int index) {
  // In the order of the tabs; 0 stands for all elements.
  static constexpr std::string_view elements[] = {"", "Fire", "Metal", "Wood", "Earth", "Water", "Primitive"};
  if (index < 0 || index >= int(std::size(elements))) return;
  // Refreshing the same tab keeps the place in the list.
  if (index != _currentTabIndex) _listViewInventory->scrollToStart();
  _currentTabIndex = index;
  // Starts from the heroes of the window's tab each time; narrowing _shown further would leave
  // nothing after a change from Fire to Wood.
  _shown = _currentFilters;
  if (index > 0) std::erase_if(_shown, [&](auto& hero) { return hero->Elemental != elements[index]; });
  // Rarity decides first, then level, then name, each from high to low. Heroes equal in all three
  // keep their order from the bag.
  auto rank = [](auto& hero) { return std::tie(hero->RarityType, hero->Level, hero->Name); };
  std::stable_sort(_shown.begin(), _shown.end(), [&](auto& a, auto& b) { return rank(a) > rank(b); });
  // Rows fetch their hero by index, so _shown has to be complete and sorted before the count is
  // set.
  _listViewInventory->setCount(_shown.size(),
                               [this](Node& row, std::size_t i) { row.need<UIHeroCardItem>().SetData(_shown.at(i)); });
  emptyNote->setActive(_shown.empty());
  SetTextSlots();
}
void HeroesOwnedPanelController::BackToCurrentTabview() {
  // The whole bag is cleared, not only what is listed, or a hero filtered out now would come back
  // with old marks.
  for (auto& hero : player().HeroBagPrefs->HeroPrefs) hero->IsLocked = hero->IsSelected = hero->IsFocus = false;
  _uiTabView->SetIndex(_currentTabIndex);
}
void HeroesOwnedPanelController::SetTextSlots() {
  _tmpFooterQuantity->set(std::to_string(_shown.size()) + "/" + std::to_string(Global::MaxHeroInventorySlot()));
}
void HeroesOwnedPanelController::InvokeOnItemFocus(const PrefsV1::HeroPrefs& hero) {
  // Exactly the heroes with this Id get the focus; all others lose it in the same pass.
  for (auto& other : player().HeroBagPrefs->HeroPrefs) other->IsFocus = other->Id == hero.Id;
  redraw();
}
// Null when the list is empty or its first entry is scrolled out of sight.
UIHeroCardItem* HeroesOwnedPanelController::firstCard() {
  UIHeroCardItem* first = nullptr;
  _listViewInventory->eachVisible([&](Node& row, std::size_t i) {
    if (i == 0) first = row.get<UIHeroCardItem>();
  });
  return first;
}
// Locks whoever does not fit the main hero and brings the others into view. It relies on SetBase
// having filled both lists.
void HeroesOwnedPanelController::FusionFilterByHeroes(const HeroRecord& main) {
  if (main->RarityType == RarityType::Legendary) return;
  for (auto& hero : _currentFilters) hero->IsLocked = hero != main && !fusionFits(*main, *hero);
  auto isOpen = [](auto& hero) { return !hero->IsLocked; };
  // If 3 heroes are open in all but only 1 under the current element, the list goes over to the
  // tab of all elements.
  if (std::ranges::count_if(_shown, isOpen) < std::ranges::count_if(_currentFilters, isOpen))
    _uiTabView->SetIndex(0);  // Primitive heroes take company of all elements
  redraw();
  auto at = std::find(_shown.begin(), _shown.end(), main);
  if (at == _shown.end()) return;
  // The first who fits comes to the top, at most two rows above the main hero, who stays in sight.
  constexpr std::ptrdiff_t rows = 2 * 4;
  auto first = std::find_if(_shown.begin(), at, isOpen);
  // With the main hero at 20 and the first fit at 3, entry 12 comes to the top; with the first fit
  // at 15, entry 15. If nobody before him fits, he is at the top himself.
  _listViewInventory->scrollToEntry(std::size_t(std::max(first - _shown.begin(), at - _shown.begin() - rows)));
}

// ---- The two lists.
void HeroInventoryPanelController::created() {
  tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
void HeroInventoryPanelController::hiding() {
  ownedPanel->hide(false);
  galleryPanel->hide(false);
}
void HeroInventoryPanelController::OnTabChanged(int index) {
  if (index != 0 && index != 1) return;
  bool isGallery = index == 1;
  if (isGallery) {
    ownedPanel->hide();
    galleryPanel->show();
  } else {
    ownedPanel->show();
    galleryPanel->hide();
  }
  _uiBag->setActive(!isGallery);
  // Comes after the panels have changed places, because the window now fills the owned list or
  // clears itself for the gallery.
  node().getInParents<HeroesWindowController>()->SetInventory(index);
}

// ---- The tabs of the chosen hero, and what is said about them.
void HeroesTabviewPanelController::change(std::string_view title, int index) {
  auto& window = *node().getInParents<HeroesWindowController>();
  window.SetTitle(translate(title));
  // Not forced, so a tap on the tab that is already open keeps the chosen hero and his page.
  window.SetCurrentTab(index, false);
}
void HeroesTabviewPanelController::ButtonUpgrade(int index) {
  // SetInventory calls this directly, without a tap, so the tab has to be marked here.
  _uiTabView->SetIndex(index);
  change("Common/hero_upgrade", index);
}
void HeroesTabviewPanelController::ButtonFusion(int index) { change("Common/hero_fusion", index); }
void HeroesTabviewPanelController::ButtonExtract(int index) { change("Common/hero_extract", index); }
void HeroesTabviewPanelController::ButtonReset(int index) { change("Common/hero_reset", index); }

static void tellRule(std::string_view term) { signal<RulePopupSignal>().dispatch({translate(term)}); }
void HeroesTextPanelController::OnRuleFusion() { tellRule("Rule/hero_fusion"); }
void HeroesTextPanelController::OnRuleExtract() { tellRule("Rule/hero_extract"); }
void HeroesTextPanelController::OnRuleReset() { tellRule("Rule/hero_reset"); }
void HeroesTextPanelController::showRule(int windowTab, bool asksForHero) {
  _ruleUpgrade->setActive(false);  // it needs no explanation
  _ruleFusion->setActive(windowTab == TabHeroFusionIndex);
  _ruleExtract->setActive(windowTab == TabHeroExtractIndex);
  _ruleReset->setActive(windowTab == TabHeroResetIndex);
  // Extraction never asks for a hero first, since its page is open from the start.
  _ruleSelect->setActive(asksForHero && windowTab != TabHeroExtractIndex);
}

// ---- The window.
ScreenController* HeroesWindowController::pageOf(int index) const {
  switch (index) {
    case TabHeroUpgradeIndex: return _upgradePanel;
    case TabHeroFusionIndex: return _fusionPanel->get<ScreenController>();
    case TabHeroExtractIndex: return _extractPanel->get<ScreenController>();
    case TabHeroResetIndex: return _resetPanel->get<ScreenController>();
    default: return nullptr;
  }
}
void HeroesWindowController::enabled() {
  // Coming back from another screen keeps the tab and the chosen hero; a fresh opening starts
  // over.
  if (isReturn()) return;
  _inventoryPanel->hide(false);
  _inventoryPanel->show();  // with the owned heroes, which calls SetInventory
}
void HeroesWindowController::propertiesSet() {  // what was won, worn or bought meanwhile may count here
  auto& owned = *_inventoryPanel->ownedPanel;
  // A bag of another size means that the list is out of date.
  if (owned.bagCount() != player().HeroBagPrefs->HeroPrefs.size()) {
    _inventoryPanel->galleryPanel->_listView->refresh();
    owned.SetBase(_currentTabIndex);
    // SetBase locks nobody, so heroes who have just come in must be measured against the main hero
    // again.
    if (_currentTabIndex == TabHeroFusionIndex && CurrentHeroPrefs) owned.FusionFilterByHeroes(CurrentHeroPrefs);
  }
  // Outside the condition, because the number of slots can grow while the bag stays the same.
  owned.SetTextSlots();
  for (int tab : {TabHeroUpgradeIndex, TabHeroResetIndex})
    if (pageOf(tab)->isVisible()) pageOf(tab)->propertiesSet();
}
// The first step back closes the open skill, the next one the window.
void HeroesWindowController::back() {
  auto& skill = *_viewPanel->_skillPanel;
  if (skill.isVisible()) skill.hide();
  else close();
}
// Puts away everything that belongs to a chosen hero before either list sets up its own parts, so
// nothing of the other one stays behind.
void HeroesWindowController::SetInventory(int index) {
  _viewPanel->hide(false);
  // Counts from the upgrade tab to the reset tab, so the four indices have to follow one another
  // with these two at the ends; pageOf would give null for a gap.
  for (int tab = TabHeroUpgradeIndex; tab <= TabHeroResetIndex; tab++) pageOf(tab)->hide(false);
  _currentPanel = nullptr;
  _textPanel->hide(false);
  SetBackground("None");
  if (index == 1) {
    _tabviewPanel->hide(false);
    SetTitle(translate("Hero_Window/gallery"));
    _viewPanel->SetTopView({0, 96});  // in the middle: nothing lies below it
  } else if (index == 0) {
    // Otherwise SetCurrentTab would turn back at once if the upgrade tab was the last one open.
    _currentTabIndex = -1;
    _tabviewPanel->show();
    _textPanel->show();
    _viewPanel->SetTopView({});
    _tabviewPanel->ButtonUpgrade(TabHeroUpgradeIndex);
  }
}
// Leaves the tab without a chosen hero. With force the open tab starts over, as when the main hero
// of a fusion is put back, and the list then stays where it was scrolled to.
void HeroesWindowController::SetCurrentTab(int index, bool force) {
  if (!force && index == _currentTabIndex) return;
  _currentTabIndex = index;
  CurrentHeroPrefs = nullptr;
  _viewPanel->hide(false);
  SetBackground("None");
  auto& owned = *_inventoryPanel->ownedPanel;
  if (!force) owned._listViewInventory->scrollToStart();
  // Clears the marks before SetBase builds the list for the new tab, so no lock or selection is
  // carried over.
  owned.BackToCurrentTabview();
  _tmpTip->set(translate("Hero_Window/select_hero"));
  // One hand is enough while the tutorial has its own.
  _textPanel->node().need("Hand").setActive(TutorialController::Instance().IsComplete(ScriptTutorial::Tag::GoSlotHero));
  HideCurrentPanel();
  owned.SetBase(index);
  _textPanel->showRule(index, true);
  // The other tabs wait for a card to be tapped; this one collects heroes and needs its page for
  // the first of them.
  if (index == TabHeroExtractIndex) ShowCurrentPage();
}
void HeroesWindowController::SetBackground(std::string_view element) {
  _imgBg->sprite = AtlasManager::Instance().GetHeroBgElement(element);
}
void HeroesWindowController::HideCurrentPanel() {
  if (_currentPanel) _currentPanel->hide(false);
  _currentPanel = nullptr;
}
// Only upgrade and fusion show the hero in full, and both expect CurrentHeroPrefs to be set;
// extraction comes here without one.
void HeroesWindowController::ShowCurrentPage() {
  bool isUpgrade = _currentTabIndex == TabHeroUpgradeIndex, isFusion = _currentTabIndex == TabHeroFusionIndex;
  if (isUpgrade || isFusion) {
    _viewPanel->show();
    if (isFusion) _viewPanel->SetDataByFusion(CurrentHeroPrefs);
    else _viewPanel->SetData(CurrentHeroPrefs);
  } else {
    _viewPanel->hide(false);
  }
  _currentPanel = pageOf(_currentTabIndex);
  _textPanel->showRule(_currentTabIndex, false);
  if (_currentPanel) _currentPanel->show();
}
void HeroesWindowController::ShowGalleryUI(const HeroRecord& hero) {
  _viewPanel->show();
  _viewPanel->SetData(hero);
  // After SetData, which would bring the gear page back.
  _viewPanel->ShowGallery();
}

void HeroesWindowController::ButtonBuySlot() {
  // The callback may come after the window has gone, so it asks its Ref before using it.
  signal<ExpandInventoryPopupSignal>().dispatch({ExpandType::HeroBag, [self = Ref<HeroesWindowController>(this)] {
                                                   if (self) self->_inventoryPanel->ownedPanel->SetTextSlots();
                                                 }});
}

// The first levels for the first hero, then the way back.
void HeroesWindowController::firstFrame() {
  using Tag = ScriptTutorial::Tag;
  // A plain function pointer, which the lambdas below copy; they are called after this method has
  // returned, when a reference to a local would be dead.
  bool (*isUpgrade)(HeroesWindowController&) = [](auto& window) {
    return window.CurrentTabIndex() == Global::TabHeroUpgradeIndex;
  };
  // The target is looked up whenever it is asked for, since cards change their heroes while the
  // list scrolls. Null means that there is nothing to point at yet.
  auto card = [=, this] {
    auto* first = isUpgrade(*this) ? _inventoryPanel->ownedPanel->firstCard() : nullptr;
    return first ? &first->node() : nullptr;
  };
  auto raise = [=, this] { return isUpgrade(*this) && CurrentHeroPrefs ? _upgradeHeroButton.get() : nullptr; };
  auto& tutorial = TutorialController::Instance();
  tutorial.asks(*this, {{Tag::GoUpgradeTabHero, _upgradeButton, Tag::GoUpgradeHero3},
                        {Tag::GoSlotHero, card, Tag::GoUpgradeHero3},
                        {Tag::GoBackHero, _backButton}});
  // Each of the three steps gives one level when it ends. ButtonUpgrade ignores taps during them,
  // so none of these levels is paid for or counted twice.
  for (auto* gift : {Tag::GoUpgradeHero, Tag::GoUpgradeHero2, Tag::GoUpgradeHero3})
    tutorial.asks(*this, {{.step = gift, .target = raise, .then = [this] { _upgradePanel->giveLevel(); }}});
}

}  // namespace Game
