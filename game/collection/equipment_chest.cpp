/*
 * Draws gear from a chest and holds back the reward popup until the chest has opened. The signal's
 * handler draws and credits the pieces before the window opens, and leaves the popup in showPieces
 * for hiding() to run. In between the animation leads: the end of "start" lets the player tap, the
 * tap plays "open", and the end of "open" closes the window.
 */
#include "game/collection/equipment_chest.h"
#include "engine/platform/sound.h"
#include "game/core/random_utils.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/tables/db_summon.h"
#include "game/wallet/reward_popups.h"
#include <numeric>

namespace Game {
REGISTER(GachaEquipmentPopupController)

static void draw(const GachaTable::Pool& pool, int times, std::vector<RewardLine>& found) {
  // The two lists run in parallel: the index drawn from rates picks the item.
  std::vector<const std::string*> items;  // what does not exist cannot be drawn
  std::vector<float> rates;
  for (auto& [id, row] : pool)
    if (tables().DB_Items->Get(row.ItemId)) items.push_back(&row.ItemId), rates.push_back(row.Rate);
  // Only kept rows count, so the share of a missing item is spread over the others: of rates 50,
  // 30 and 20 without the last, the total is 80.
  float total = std::accumulate(rates.begin(), rates.end(), 0.f);
  // Nothing is removed after a draw, so one piece can come up several times.
  for (; times > 0 && !items.empty(); times--)
    found.push_back(gearReward(*items[std::size_t(RandomUtils::RandomWithProbability(rates, total))]));
}
std::vector<RewardLine> drawChest(GachaType type) {
  // Relies on the order of GachaType, where both golden kinds come last.
  auto& table =
      type >= GachaType::Golden_1 ? static_cast<const GachaTable&>(*tables().DB_Gacha_Golden) : *tables().DB_Gacha_Silver;
  bool isTen = type == GachaType::Silver_10 || type == GachaType::Golden_10;
  std::vector<RewardLine> found;
  draw(table.db_gacha, isTen ? 10 : 1, found);
  if (isTen) draw(table.db_gacha_bonus, 1, found);
  return found;
}

HANDLES(GachaEquipmentPopupSignal, inHome, [](ScreenFrame& screens, GachaEquipmentPopupProperties chest) {
  auto pieces = drawChest(chest.Type);
  if (pieces.size() == 1)
    chest.showPieces = [one = credited(RewardX1PopupProperties(pieces[0]))] { signal<RewardX1PopupSignal>().dispatch(one); };
  else chest.showPieces = [all = credited(RewardPopupProperties(pieces))] { signal<RewardPopupSignal>().dispatch(all); };
  auto* current = screens.currentWindow();
  // Set only when another chest is already the current window.
  chest.waits = current && current->screenId() == ScreenIds::GACHA_EQUIPMENT_POPUP;
  screens.openWindow(ScreenIds::GACHA_EQUIPMENT_POPUP, std::move(chest));
})

void GachaEquipmentPopupController::created() {
  _chestSkeleton->onEvent.add(this, [this](Figure&, const Figure::Entry&, const std::string&) { burst->restart(); });
  _chestSkeleton->onComplete.add(this, [this](Figure& chest, const Figure::Entry& entry) {
    if (entry.name == "start") {
      _clickArea->setActive(true);
      chest.play("idleA2", true);
    } else if (entry.name == "open") {
      chest.play("idleB", true);
      close();
    }
  });
}
void GachaEquipmentPopupController::propertiesSet() {
  if (!properties().showPieces) return;  // back in front, on its way out
  _clickArea->setActive(false);
  _chestSkeleton->setSkin(isGolden() ? "set_Gold" : "set_Silver");
  _chestSkeleton->restart("start", false);
  sound().play("chest_land");
}
void GachaEquipmentPopupController::OnClickOpenChest() {
  // Off at once, or a second tap would start the opening over.
  _clickArea->setActive(false);
  _chestSkeleton->restart("open", false);
  sound().play(isGolden() ? "chest_open_gold" : "chest_open");
}
void GachaEquipmentPopupController::hiding() {  // also when the player did not wait
  // Emptied before it is called, so the reward is shown once, and propertiesSet() can tell by the
  // empty function that this chest is done.
  if (auto show = std::exchange(properties().showPieces, {})) show();
}

}  // namespace Game
