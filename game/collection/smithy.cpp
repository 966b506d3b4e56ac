/*
 * Checks recipes against the player's stock, forges, and shows both in a window of two panels. A
 * tapped recipe reaches the craft panel through the choose callback, and changing the tab sends
 * null, which hides that panel. Forging settles materials and pieces at once; the prize then waits
 * in prize_ while the figures play, until showPrize tells of it. The badge signal makes the rows
 * check again what can be forged.
 */
#include "game/collection/smithy.h"
#include "engine/platform/sound.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/ui/notification_badge.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(UISmithyEquipmentItem)
REGISTER(SmithyInventoryPanelController)
REGISTER(SmithyCraftPanelController)
REGISTER(SmithyWindowController)

// ---- Forging.
static bool isPiece(const RewardLine& line) { return line && line->CurrencyTag == EnumCurrency::Equipment; }
Lacking lackingFor(const DB_Smithy_Model& recipe, int quantity) {
  for (auto& line : recipe.Materials) {
    // A line without data makes the recipe impossible to forge, so forge never reads through it.
    if (!line) return Lacking::Pieces;
    // Widened before multiplying: 50,000 times 50,000 is more than 32 bits hold.
    auto needed = std::int64_t(line->Amount) * quantity;
    if (isPiece(line)) {
      auto stack = player().EquipmentsPrefs->Get(line->ToEquipment()->ItemId);
      if (!stack || stack->StackCount < needed) return Lacking::Pieces;
    } else if (player().GetCurrencyValue(line->CurrencyTag) < needed) {
      return line->CurrencyTag == EnumCurrency::Gold ? Lacking::Money : Lacking::Material;
    }
  }
  return Lacking::Nothing;
}
std::optional<RewardX1PopupProperties> forge(const DB_Smithy_Model& recipe, int quantity) {
  // An item missing from the table is refused here, before the first payment: the materials would
  // be gone with nothing to give.
  if (quantity <= 0 || !tables().DB_Items->Get(recipe.ItemId) || lackingFor(recipe, quantity) != Lacking::Nothing) return {};
  std::vector<DB_Material_Model> costs;
  for (auto& line : recipe.Materials)
    if (!isPiece(line)) costs.push_back({line->CurrencyTag, line->Amount * quantity});
  // Currencies go first, as this step can still refuse; the pieces were counted above and follow
  // only when it is paid.
  if (!player().TrySpend(costs)) return {};
  for (auto& line : recipe.Materials)
    if (isPiece(line)) player().EquipmentsPrefs->Remove(line->ToEquipment()->ItemId, line->Amount * quantity);
  for (auto& cost : costs)
    if (cost.Tag == EnumCurrency::Gold)
      FirebaseHandler::Instance()->GoldConsume(LocationKey::Smithy, ActionKey::Forge, cost.Amount);
  return credited(RewardX1PopupProperties(gearReward(recipe.ItemId, quantity)));
}

// ---- The recipes.
void UISmithyEquipmentItem::created() {
  signal<NotificationBadgeSignal>().add(this, [this](std::string_view key) {
    if (key == "badge_smithy") SetNoti();
  });
}
void UISmithyEquipmentItem::SetNoti() {
  // Without a table row or a recipe the dot goes out.
  auto* recipe = Database() ? tables().DB_Smithy->Get(Database()->Id) : nullptr;
  _notiBadge->setActive(recipe && lackingFor(*recipe, 1) == Lacking::Nothing);
}

void SmithyInventoryPanelController::created() {
  _tabView->RegisterClickEvent([this](int index) {
    if (index != _currentTabIndex) OnTabChanged(index);
  });
  _listView->tapped.add(this, [this](std::size_t entry) {
    chosen_ = recipes_.at(entry);
    _listView->refresh();
    if (choose) choose(chosen_);
  });
}
void SmithyInventoryPanelController::propertiesSet() {
  // An index from 0 on means that a tab is open already: its recipes and the chosen one stay, only
  // the rows are drawn again.
  if (_currentTabIndex >= 0) return _listView->refresh();  // back from a popup
  _tabView->SetIndex(0);
  OnTabChanged(0);
}
void SmithyInventoryPanelController::OnTabChanged(int index) {
  static constexpr EquipmentType types[] = {EquipmentType::Weapon, EquipmentType::Armor, EquipmentType::Gloves,
                                            EquipmentType::Ring};
  _currentTabIndex = index;
  // Forgotten with the old list, and told to the window below, or the craft panel would go on with
  // a recipe of another tab.
  chosen_ = nullptr;
  recipes_.clear();
  for (auto* recipe : tables().DB_Smithy->DB_Values())
    if (recipe->EquipmentType == types[std::size_t(index)]) recipes_.push_back(recipe);
  _listView->scrollToStart();
  _listView->setCount(recipes_.size(), [this](Node& row, std::size_t entry) {
    auto& item = row.need<UISmithyEquipmentItem>();
    item.SetData(pieceOf(recipes_[entry]->ItemId));
    item._selected->setActive(recipes_[entry] == chosen_);
    item.SetNoti();
  });
  if (choose) choose(nullptr);
}

// ---- The forge flares up, then the smith strikes, then the pieces are there.
void SmithyCraftPanelController::created() {
  // OnBtnForge starts this "atk"; an event within it sets off the smith's, whose own event brings
  // sound, sparks and, 0.35 seconds later, the prize.
  _smithyGraphic->onEvent.add(this, [this](Figure&, const Figure::Entry& entry, const std::string&) {
    if (entry.name == "atk") _blackSmithGraphic->restart("atk", false);
  });
  _blackSmithGraphic->onEvent.add(this, [this](Figure&, const Figure::Entry& entry, const std::string&) {
    if (entry.name != "atk") return;
    sound().play("smith_hammer");
    sound().play("smith_done", 0.8f);
    sparks->restart();
    after(0.35f, [this] { showPrize(); }, this);
  });
  for (auto* figure : {&*_smithyGraphic, &*_blackSmithGraphic})
    figure->onComplete.add(this, [](Figure& it, const Figure::Entry& entry) {
      if (entry.name == "atk") it.play("idle", true);
    });
}
void SmithyCraftPanelController::propertiesSet() {
  auto& recipe = *properties();
  _uiEquipmentItem->SetData(pieceOf(recipe.ItemId));
  if (auto* row = _uiEquipmentItem->Database())
    _smithyGraphic->setSkin("set " + std::to_string(int(row->EquipmentRarity) + 1));
  _smithyGraphic->play("idle", true);
  _blackSmithGraphic->play("idle", true);
  // Begins at 1 even when gold or another currency is short, so that a tap on forging can name it;
  // only missing pieces begin at 0.
  setQuantity(lackingFor(recipe, 1) == Lacking::Pieces ? 0 : 1);
}
void SmithyCraftPanelController::setQuantity(int quantity) {
  _quantity = std::max(quantity, 0);
  UpdateUI();
}
void SmithyCraftPanelController::UpdateUI() {
  for (auto& line : properties()->Materials) {
    // At 0 the price of one is shown: a line of 3 reads 3 at 0 and at 1, and 6 at 2.
    int amount = line->Amount * std::max(_quantity, 1);
    if (isPiece(line)) _uiMaterialItem->SetData(pieceOf(line->ToEquipment()->ItemId, amount));
    else _uiCurrencyItem->SetPrice({line->CurrencyTag, amount});
  }
  _tmpQuantity->set(ToCurrencyString(_quantity));
}
void SmithyCraftPanelController::OnBtnForge() {
  if (prize_) return;  // a second tap
  auto& recipe = *properties();
  // Paid and credited here, before any figure strikes; prize_ also bars a second forging until
  // showPrize empties it.
  prize_ = forge(recipe, _quantity);
  if (!prize_)
    return toast(_quantity > 0 && lackingFor(recipe, _quantity) == Lacking::Money ? "Notification/gold_not_enough"
                                                                                  : "Notification/not_enough_material");
  _lock->setActive(true);
  sound().play("smith_fire");
  _smithyGraphic->restart("atk", false);
}
void SmithyCraftPanelController::showPrize() {
  _lock->setActive(false);
  if (!prize_) return;
  // Emptied before the popup: the timer and the closing window both come here, and the later one
  // must find nothing.
  auto prize = *std::exchange(prize_, {});
  signal<NotificationBadgeSignal>().dispatch("badge_smithy");
  UpdateUI();
  signal<RewardX1PopupSignal>().dispatch(std::move(prize));
}

// ---- The window.
void SmithyWindowController::created() {
  _inventoryPanel->choose = [this](const DB_Smithy_Model* recipe) {
    _craftPanel->hide();
    if (recipe) _craftPanel->show(hold(recipe));
  };
}
void SmithyWindowController::propertiesSet() {
  // After a popup the panels stay as they were; a new visit closes both first.
  if (!isReturn()) {
    _craftPanel->hide(false);
    _inventoryPanel->hide(false);
  }
  _inventoryPanel->show();
  if (_craftPanel->isVisible()) _craftPanel->refresh();
  signal<NotificationBadgeSignal>().dispatch("badge_smithy");
}

}  // namespace Game
