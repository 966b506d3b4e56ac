// Other ways to tell what lies in storage. No screen uses them today.
#include "engine/text/translate.h"
#include "game/collection/equipment_popups.h"
#include "game/collection/storage_window.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/colours.h"

namespace Game {

// Lines of gear that stay, and are filled again for the next piece.
static void reuse(EquipmentDetailLines& panel, const std::vector<std::string>& lines) {
  while (panel.lineParent->childCount() < lines.size()) panel.lineTemplate.make(*panel.lineParent);
  // A line's place among the children picks its text: with 5 children and 3 texts the first three
  // are filled and the last two switched off, kept for a longer piece.
  std::size_t place = 0;
  panel.lineParent->eachChild([&](Node& line) {
    line.setActive(place < lines.size());
    if (place < lines.size()) line.need<Text>().set(lines[place]);
    place++;
  });
}
// Tells the changes that a piece makes to the stats, an icon and coloured words for each, and
// leaves out those that are not above zero.
class EquipmentItemDetailAttributes_Rova : public EquipmentItemDetailAttributes {
 public:
  PROPS(EquipmentItemDetailAttributes_Rova, EquipmentItemDetailAttributes)
  void SetData(const DB_Item_Model& row) override {
    std::vector<std::string> lines;
    for (auto& change : row.StatModifierModels)
      if (change.Value > 0) lines.push_back(inlineIcon(change.Tag) + coloured("#FFDBB2FF", changeWords(change)));
    reuse(*this, lines);
  }
};
class EquipmentItemDetailSetElements_Rova : public EquipmentItemDetailSetElements {
 public:
  // Lists the names of the pieces handed in, one line each; the hero has no influence on it.
  PROPS(EquipmentItemDetailSetElements_Rova, EquipmentItemDetailSetElements)
  void SetData(const DB_Items::Found& pieces, const PrefsV1::HeroPrefs*) override {
    std::vector<std::string> lines;
    for (auto* piece : pieces) lines.push_back(translate(piece->I2Name));
    reuse(*this, lines);
  }
};
REGISTER(EquipmentItemDetailAttributes_Rova)
REGISTER(EquipmentItemDetailSetElements_Rova)

struct StorageDetailPanelProperties {
  PrefsV1::CurrencyPrefs CurrencyPrefs;
};
// Shows one stack of currency: its translated name and the item itself.
class StorageDetailPanelController : public Window<StorageDetailPanelProperties> {
 public:
  PROPS(StorageDetailPanelController, ScreenController)
  PROP(Ref<Text>, nameText);
  PROP(Ref<UIStorageItem>, item);
  void propertiesSet() override {
    auto& shown = properties().CurrencyPrefs;
    // A tag without a row leaves the name empty, while the item is still given its data.
    auto* row = tables().DB_Currency->Get(shown.Tag);
    nameText->set(row ? translate(row->I2Name) : "");
    item->SetData(shown);
  }
};
REGISTER(StorageDetailPanelController)

}  // namespace Game
