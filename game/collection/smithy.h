#pragma once
// The smithy makes better gear of lesser.
//   if (auto prize = forge(*recipe, 2)) signal<RewardX1PopupSignal>().dispatch(*prize);     now or later
#include "game/tables/db_items.h"
#include "game/ui/ui_tab_view.h"
#include "game/wallet/reward_popups.h"

namespace Game {

// The first line of the recipe that falls short decides.
enum class Lacking : std::uint8_t { Nothing, Pieces, Material, Money };
Lacking lackingFor(const DB_Smithy_Model& recipe, int quantity);
// Takes the materials and puts the pieces into the storage. None, and nothing taken, when something is lacking.
std::optional<RewardX1PopupProperties> forge(const DB_Smithy_Model& recipe, int quantity);

// ---- The window: recipes on the left, the forge on the right.
class UISmithyEquipmentItem : public UIEquipmentItem {  // a recipe, with a dot when its materials are there
 public:
  PROPS(UISmithyEquipmentItem, UIEquipmentItem)
  PROP(Ref<Node>, _selected);
  PROP(Ref<Node>, _notiBadge);
  UISmithyEquipmentItem() { _viewable = false; }  // a tap chooses it
  void SetNoti();
  void created() override;
};

class SmithyInventoryPanelController : public Window<> {
 public:
  PROPS(SmithyInventoryPanelController, ScreenController)
  PROP(Ref<UITabView>, _tabView);
  PROP(Ref<TileList>, _listView);
  std::function<void(const DB_Smithy_Model* recipe)> choose;  // null: none any more
  void created() override;
  void propertiesSet() override;
  void hiding() override { _currentTabIndex = -1; }  // the next visit begins with the weapons
  void OnTabChanged(int index);

 private:
  int _currentTabIndex = -1;
  std::vector<const DB_Smithy_Model*> recipes_;
  const DB_Smithy_Model* chosen_ = nullptr;
};

class SmithyCraftPanelController : public Window<const DB_Smithy_Model*> {
 public:
  PROPS(SmithyCraftPanelController, ScreenController)
  PROP(Ref<Figure>, _blackSmithGraphic);
  PROP(Ref<Figure>, _smithyGraphic);
  PROP(Ref<Effect>, sparks);
  PROP(Ref<UIEquipmentItem>, _uiEquipmentItem);
  PROP(Ref<UISmithyMaterialItem>, _uiMaterialItem);
  PROP(Ref<UICurrencyItem>, _uiCurrencyItem);
  PROP(Ref<Text>, _tmpQuantity);
  PROP(Ref<Node>, _lock);
  ACTION(OnBtnAdd) { setQuantity(_quantity + 1); }
  ACTION(OnBtnSub) { setQuantity(_quantity - 1); }
  ACTION(OnBtnForge);
  void created() override;
  void propertiesSet() override;
  void UpdateUI();
  void refresh() { _quantity > 0 ? UpdateUI() : propertiesSet(); }  // what was bought meanwhile may be what was lacking
  void showPrize();

 private:
  void setQuantity(int quantity);
  int _quantity = 0;
  std::optional<RewardX1PopupProperties> prize_;  // the player's already, but still on the anvil
};

class SmithyWindowController : public Window<> {
 public:
  PROPS(SmithyWindowController, ScreenController)
  PROP(Ref<SmithyInventoryPanelController>, _inventoryPanel);
  PROP(Ref<SmithyCraftPanelController>, _craftPanel);
  void created() override;
  void propertiesSet() override;
  void hiding() override { _craftPanel->showPrize(); }  // who leaves in the middle sees it, too
};

}  // namespace Game
