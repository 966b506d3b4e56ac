#pragma once
// The heroes' window: the owned heroes with their filters, or the gallery of all, on the left; beside it the chosen hero and
// what the current tab does with it. The pages of the tabs are panels of their own: they ask the window for
// CurrentHeroPrefs, and say SetCurrentTab(their index, true) when they are done.
#include "engine/ui/ui.h"
#include "game/collection/hero_gallery.h"
#include "game/collection/hero_upgrade.h"
#include "game/collection/hero_view.h"
#include "game/ui/scene_screens.h"
#include "game/ui/ui_tab_view.h"

namespace Game {

class HeroesWindowController;

// ---- The list.
class HeroMaterials {  // a page that takes heroes from the list: fusion, extraction
 public:
  virtual ~HeroMaterials() = default;
  virtual bool AddCardMaterial(std::shared_ptr<PrefsV1::HeroPrefs> hero) = 0;  // false: it has no place for this one
  virtual bool RemoveCardMaterial(const std::shared_ptr<PrefsV1::HeroPrefs>& hero) = 0;
};

class UIHeroCardItem : public UIInventoryCardTemplate {  // its marks live on the hero: cards come and go with scrolling
 public:
  PROPS(UIHeroCardItem, UIInventoryCardTemplate)
  PROP(Maybe<Ref<Node>>, _selected);
  PROP(Maybe<Ref<Node>>, _focus);
  PROP(Maybe<Ref<Node>>, _lock);
  PROP(Maybe<Ref<Node>>, inTeam);  // so that nobody gives away a fighter
  ACTION(OnClick);
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) override;

 private:
  void choose(HeroesWindowController& window);
  void ClickWithFusion(HeroesWindowController& window);
  void pick(HeroesWindowController& window, HeroMaterials* page, std::string_view refusal);
};

class UIListViewInventory : public TileList {
 public:
  PROPS(UIListViewInventory, TileList)
};

class HeroesOwnedPanelController : public Panel<> {
 public:
  using Heroes = std::vector<std::shared_ptr<PrefsV1::HeroPrefs>>;
  PROPS(HeroesOwnedPanelController, ScreenController)
  PROP(Ref<UIListViewInventory>, _listViewInventory);
  PROP(Ref<UITabView>, _uiTabView);  // the elements
  PROP(Ref<Text>, _tmpFooterQuantity);
  PROP(Ref<Node>, emptyNote);
  void created() override;
  void hiding() override { _currentTabIndex = 0; }

  void SetBase(int windowTab);   // the heroes that this tab of the window can do something with
  void OnTabChanged(int index);  // an element; 0 = all
  void OnTabRefresh() { OnTabChanged(_currentTabIndex); }
  void BackToCurrentTabview();  // without any marks
  void SetTextSlots();
  void InvokeOnItemFocus(const PrefsV1::HeroPrefs& hero);  // that one is looked at
  void redraw() { _listViewInventory->refresh(); }         // after marks or levels have changed
  UIHeroCardItem* firstCard();
  const Heroes& entries() const { return _shown; }
  const Heroes& base() const { return _currentFilters; }
  std::size_t bagCount() const { return bagCount_; }  // when the list was made: others may have been bought since

  void FusionFilterByHeroes(const std::shared_ptr<PrefsV1::HeroPrefs>& main);  // locks what cannot be fused with it

 private:
  Heroes _currentFilters, _shown;
  std::size_t bagCount_ = 0;
  int _currentTabIndex = 0;
};

class HeroInventoryPanelController : public Panel<> {
 public:
  PROPS(HeroInventoryPanelController, ScreenController)
  PROP(Ref<UITabView>, tabView);
  PROP(Ref<HeroesOwnedPanelController>, ownedPanel);
  PROP(Ref<HeroesGalleryPanelController>, galleryPanel);
  PROP(Ref<Node>, _uiBag);
  void created() override;
  void shown() override { tabView->SetIndex(0); }
  void hiding() override;
  void OnTabChanged(int index);
};

// ---- The tabs of the chosen hero.
class HeroesTabviewPanelController : public Panel<> {
 public:
  PROPS(HeroesTabviewPanelController, ScreenController)
  PROP(Ref<UITabView>, _uiTabView);
  ACTION(ButtonUpgrade, int index);
  ACTION(ButtonFusion, int index);
  ACTION(ButtonExtract, int index);
  ACTION(ButtonReset, int index);

 private:
  void change(std::string_view title, int index);
};

class HeroesTextPanelController : public Panel<> {
 public:
  PROPS(HeroesTextPanelController, ScreenController)
  PROP(Ref<Node>, _ruleUpgrade);
  PROP(Ref<Node>, _ruleFusion);
  PROP(Ref<Node>, _ruleExtract);
  PROP(Ref<Node>, _ruleReset);
  PROP(Ref<Node>, _ruleSelect);  // asks for a hero
  ACTION(OnRuleFusion);
  ACTION(OnRuleExtract);
  ACTION(OnRuleReset);
  void showRule(int windowTab, bool asksForHero);
};

class HeroesWindowController : public Window<> {
 public:
  PROPS(HeroesWindowController, ScreenController)
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<HeroInventoryPanelController>, _inventoryPanel);
  PROP(Ref<HeroesViewPanelController>, _viewPanel);
  PROP(Ref<HeroesTabviewPanelController>, _tabviewPanel);
  PROP(Ref<HeroesUpgradePanelController>, _upgradePanel);
  PROP(Ref<Node>, _fusionPanel);
  PROP(Ref<Node>, _extractPanel);
  PROP(Ref<Node>, _resetPanel);
  PROP(Ref<HeroesTextPanelController>, _textPanel);
  PROP(Ref<Text>, _tmpTitle);
  PROP(Ref<Text>, _tmpTip);
  PROP(Ref<Effect>, _fxLevelUp);
  PROP(Ref<Node>, _upgradeButton);
  PROP(Ref<Node>, _upgradeHeroButton);
  PROP(Ref<Node>, _backButton);
  ACTION(ButtonBuySlot);
  void enabled() override;
  void propertiesSet() override;
  void firstFrame() override;
  void back() override;

  void SetInventory(int index);  // 0 the owned heroes, 1 the gallery
  // Global::TabHero...Index; force: also when it is current, which starts it afresh.
  void SetCurrentTab(int index, bool force);
  ScreenController* pageOf(int index) const;
  int CurrentTabIndex() const { return _currentTabIndex; }
  void SetTitle(std::string_view text) { _tmpTitle->set(text); }
  void SetBackground(std::string_view element);
  void HideCurrentPanel();
  void ShowCurrentPage();  // with the hero view where that belongs to it
  void ShowGalleryUI(const std::shared_ptr<PrefsV1::HeroPrefs>& hero);

  std::shared_ptr<PrefsV1::HeroPrefs> CurrentHeroPrefs;

 private:
  Ref<ScreenController> _currentPanel;
  int _currentTabIndex = -1;
};

}  // namespace Game
