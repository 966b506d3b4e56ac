#include "game/ui/currency_item.h"
#include "game/core/atlas_manager.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"

namespace Game {
REGISTER(UICurrencyItem)
REGISTER(UIRewardItem)

static const DB_Currency_Model* currencyRow(EnumCurrency tag) { return Dataconnector::Instance().DB_Currency->Get(wordOf(tag)); }

void UICurrencyItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  _prefs = prefs;
  auto* row = currencyRow(prefs.Tag);
  if (!row) return;
  _imgBg->sprite = AtlasManager::Instance().GetBaseItemIcon(lower(row->Rarity));
  _tmpIcon->set("<sprite name=" + row->Icon + ">");
  _tmpQuantity->set(std::to_string(prefs.Value));
}
void UIRewardItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  auto* row = currencyRow(prefs.Tag);
  if (!row || !_lightGraphic) return;
  if (row->Rarity == "Normal") _lightGraphic->restart("drawing d", true);
  if (row->Rarity == "Magic") _lightGraphic->restart("drawing c", true);
}

}  // namespace Game
