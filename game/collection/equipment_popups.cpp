/*
 * Shows gear in three places: the details of one piece, the list of stored pieces for a slot, and
 * the four slots in the view of a hero. A tap on a slot leads to the details if something is worn
 * there, or to the list if it is empty; from the details the player can equip, take off, or go on
 * to the list for a change. Hero and slot are passed along as shared pointers, so each step works
 * on the same records, and success is announced by signal after the popup has been told to close.
 */
#include "game/collection/equipment_popups.h"
#include "engine/platform/sound.h"
#include "game/collection/equipping.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_stats.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(EquipmentItemDetailAttributes)
REGISTER(EquipmentItemDetailSetElements)
REGISTER(EquipmentItemDetailSetEffects)
REGISTER(EquipmentItemDetailPopupController)
REGISTER(EquipmentPopupController)
REGISTER(UIHeroEquipmentSlotItem)
REGISTER(HeroViewEquipmentPanelController)
OPENS(EquipmentItemDetailPopupSignal, ScreenIds::EQUIPMENT_ITEM_DETAIL_PANEL, inHome | inBattles)
OPENS(EquipmentPopupSignal, ScreenIds::EQUIPMENT_POPUP, inHome)

// ---- What a piece does.
void EquipmentDetailLines::show(const std::vector<std::string>& lines) {
  // The old lines go first, so an empty list clears what the last piece left.
  lineParent->destroyChildren();
  for (auto& line : lines) lineTemplate.make(*lineParent).set(line);
}
std::string changeWords(const DB_StatModifier_Model& change) {
  // A tag without a row in DB_Stats still gives the number, only without a name.
  auto* stat = tables().DB_Stats->Get(change.Tag);
  return changeText(change) + (stat ? " " + translate("Stats/" + stat->I2Key) : "");
}
static std::string inGrey(const std::string& text) { return coloured(Colours::HEX(ColorName::Gray), text); }
static std::string inLime(const std::string& text) { return coloured(Colours::HEX(ColorName::Lime), text); }

void EquipmentItemDetailAttributes::SetData(const DB_Item_Model& row) {
  std::vector<std::string> lines;
  // Changes of zero or less get no line here, while the set effects further down list theirs
  // whatever the value.
  for (auto& change : row.StatModifierModels)
    if (change.Value > 0) lines.push_back("<size=40>" + inlineIcon(change.Tag) + "</size>" + inLime(changeWords(change)));
  show(lines);
}
void EquipmentItemDetailSetElements::SetData(const DB_Items::Found& pieces, const PrefsV1::HeroPrefs* hero) {
  std::vector<std::string> lines;
  for (auto* piece : pieces) {
    // Without a hero there is no slot and nothing worn, so all names turn grey.
    auto slot = hero ? hero->Get(piece->EquipmentType) : nullptr;
    auto* worn = slot ? tables().DB_Items->Get(slot->ItemId) : nullptr;
    auto& name = translate(piece->I2Name);
    // Compares the sets and not the items: any worn piece of this set in the same slot lights up
    // the name.
    lines.push_back(worn && worn->SetId == piece->SetId ? name : inGrey(name));
  }
  show(lines);
}
void EquipmentItemDetailSetEffects::SetData(const DB_Set_Item_Model* set, const PrefsV1::HeroPrefs* hero) {
  std::vector<std::string> lines;
  int worn = set && hero ? wornOfSet(*hero, set->Id) : 0, needed = 1;
  if (set)
    for (auto& change : set->statModifierModels) {
      // Counted before the empty tag is skipped, because the place in the list says how many
      // pieces are needed. With the changes A, empty, B, A needs two pieces and B four; a hero who
      // wears three sees A in lime and B in grey.
      ++needed;
      if (change.Tag.empty()) continue;
      std::string line = translate("Common/set_pieces", {{"0", std::to_string(needed)}}) + ": " + changeWords(change);
      lines.push_back(worn < needed ? inGrey(line) : inLime(line));
    }
  show(lines);
}

void GearTexts::show(const DB_Item_Model& row, const PrefsV1::HeroPrefs* hero) const {
  name.set(translate(row.I2Name));
  type.set(translate("Hero_Equipment/" + lower(wordOf(row.EquipmentType))));
  std::string level = std::to_string(row.LevelRequire);
  // Reaching the level is enough: for 20, a hero of 19 sees red and one of 20 lime. Without a hero
  // the number keeps its plain colour.
  if (hero) level = coloured(Colours::HEX(hero->Level < row.LevelRequire ? ColorName::Red : ColorName::Lime), level);
  requiredLevel.set(translate("Hero_Equipment/required_level", {{"0", level}}));
  attributes.SetData(row);
  setElements.SetData(tables().DB_Items->GetSet(row.SetId), hero);
  setEffects.SetData(tables().DB_Set_Item->Get(row.SetId), hero);
}

void EquipmentItemDetailPopupController::propertiesSet() {
  // Bound by position, here and in the handlers below, so the order of the fields in the
  // properties matters.
  auto& [action, hero, slot, piece] = properties();
  item->SetData(piece);
  // Read from the item, so SetData() has to come first. It can be null, and then the texts are
  // blanked.
  auto* row = item->Database();
  if (row) GearTexts{*nameText, *typeText, *requiredLevel, *attributes, *setElements, *setEffects}.show(*row, hero.get());
  else nameText->set(""), typeText->set(""), requiredLevel->set("");
  equipButton->setActive(action == ActionEquipmentType::Equip);
  unequipButton->setActive(action == ActionEquipmentType::UnEquip);
  // Changing goes with UnEquip, since both need a piece that is worn.
  changeButton->setActive(action == ActionEquipmentType::UnEquip);
  buttons->setActive(action != ActionEquipmentType::Info);
}
bool EquipmentItemDetailPopupController::isFor(ActionEquipmentType action) const {
  return isVisible() && properties().ActionEquipmentType == action;  // not for a second tap while it goes
}
void EquipmentItemDetailPopupController::OnClickEquip() {
  if (!isFor(ActionEquipmentType::Equip)) return;
  // Copied, unlike in propertiesSet(), so that the slot is still at hand for the signal after
  // close().
  auto [action, hero, slot, piece] = properties();
  auto* row = item->Database();
  // Too low a level leaves the popup open and the slot untouched. The test is the one that colours
  // the level in GearTexts::show().
  if (row && hero->Level < row->LevelRequire)
    return toast("Notification/require_level", {{"0", std::to_string(row->LevelRequire)}});
  bool isWorn = equip(*hero, *slot, piece->Id);
  // Closes whether or not it worked; only the sound and the signal depend on success.
  close();
  if (!isWorn) return;
  sound().play("ui_equip");
  signal<OnEquipSuccessSignal>().dispatch(slot);
}
void EquipmentItemDetailPopupController::OnClickUnequip() {
  if (!isFor(ActionEquipmentType::UnEquip)) return;
  // The copy is taken before unequip() changes the slot, so that listeners learn what was worn
  // there.
  auto slot = properties().EquipmentSlotPrefs, before = std::make_shared<PrefsV1::EquipmentSlotPrefs>(*slot);
  bool isOff = unequip(*slot);
  close();
  if (!isOff) return;
  sound().play("ui_unequip");
  signal<OnUnequipSuccessSignal>().dispatch(before);
}
void EquipmentItemDetailPopupController::OnClickChange() {
  if (!isFor(ActionEquipmentType::UnEquip)) return;
  auto [action, hero, slot, piece] = properties();
  // Nothing is taken off here: the list receives the slot with the old piece still in it.
  close();
  signal<EquipmentPopupSignal>().dispatch({hero, slot});
}

// ---- The pieces that fit a slot.
void EquipmentPopupController::created() {
  // Pieces are equipped in the details popup, so the list hears of it by signal. That can also
  // happen while the list is not on screen, hence the test.
  signal<OnEquipSuccessSignal>().add(this, [this](const SlotRef&) {
    if (isVisible()) close();
  });
}
void EquipmentPopupController::propertiesSet() {
  auto& [hero, slot] = properties();
  listParent->destroyChildren();
  auto stacks = storedGear(slot->SlotType);
  // One entry for each stack that storedGear() returns, made anew each time; the note stands in
  // when there are none.
  for (auto& stack : stacks) entryTemplate.make(*listParent).SetData(hero, slot, stack);
  emptyNote->setActive(stacks.empty());
}

// ---- In the view of a hero.
void UIHeroEquipmentSlotItem::SetData(std::shared_ptr<PrefsV1::HeroPrefs> heroPrefs) {
  hero_ = std::move(heroPrefs);
  slot_ = hero_ ? hero_->Get(_slotType) : nullptr;
  // With no hero, or no slot of this type, the picture stays as it was and OnClick() does nothing.
  if (!slot_) return;
  if (!openSlot(*slot_)) return SetSlotLocked();
  auto* row = tables().DB_Items->Get(slot_->ItemId);
  // Two cases have no row: an empty slot shows the plus, an id that DB_Items does not know shows
  // the lock.
  if (!row) return showEmpty(slot_->IsEmpty() ? "plus" : "lock");
  auto& atlas = AtlasManager::Instance();
  frame->sprite = atlas.GetHeroEquipmentIcon("equipment_frame_" + std::string(wordOf(row->EquipmentRarity)));
  icon->sprite = atlas.GetHeroEquipmentIcon(row->Icon);
  frame->node().setActive(true);
  itemIcon->setActive(true);
  status->setActive(false);
  defaultIcon->setActive(false);
  SetStar(row->Star);
}
// The counterpart of the end of SetData(): both set the same four nodes the opposite way, so a
// slot can go from filled to empty and back. A node added to one belongs in the other too.
void UIHeroEquipmentSlotItem::showEmpty(std::string_view key) {
  SetStar(0);
  SetStatus(key);
  frame->node().setActive(false);
  itemIcon->setActive(false);
  status->setActive(true);
  defaultIcon->setActive(true);
}
void UIHeroEquipmentSlotItem::SetStar(int star) {
  // With five nodes and a star of 3 the first three are on; 0 turns all off.
  for (std::size_t i = 0; i < stars.size(); i++) stars[i]->setActive(int(i) < star);
}
void UIHeroEquipmentSlotItem::SetStatus(std::string_view key) {
  statusImage->sprite = AtlasManager::Instance().GetHeroEquipmentIcon(key);
}
void UIHeroEquipmentSlotItem::OnClick() {
  if (!slot_) return;
  if (slot_->IsLocked) {
    // A locked slot without a rule in the table stays silent when tapped.
    if (auto* rule = tables().DB_Equipment->Get(slot_->SlotType))
      toast("Notification/unlock_equipment",
            {{"0", std::to_string(PrefsV1::AdventurePrefs::NumberOf(rule->DifficultyRequire, rule->StageRequire))}});
  } else if (slot_->IsEmpty()) {
    signal<EquipmentPopupSignal>().dispatch({hero_, slot_});
  } else {
    // UnEquip as the action brings up the buttons for both taking off and changing.
    signal<EquipmentItemDetailPopupSignal>().dispatch({ActionEquipmentType::UnEquip, hero_, slot_, pieceOf(slot_->ItemId)});
  }
}

// The numbers in the field names do not follow the types: the weapon is in _equipment1, the armour
// in _equipment0. Other types give null, which callers must expect.
UIHeroEquipmentSlotItem* HeroViewEquipmentPanelController::GetSlotItem(EquipmentType type) const {
  switch (type) {
    case EquipmentType::Weapon: return _equipment1;
    case EquipmentType::Armor: return _equipment0;
    case EquipmentType::Gloves: return _equipment3;
    case EquipmentType::Ring: return _equipment2;
    default: return nullptr;
  }
}
void HeroViewEquipmentPanelController::stop() {
  for (Component* slot : std::initializer_list<Component*>{_equipment0, _equipment1, _equipment2, _equipment3}) {
    killTweens(slot->node());
    // A tween killed halfway leaves the slot at whatever size it had, so the full size is set by
    // hand.
    slot->node().scale = {1, 1};
  }
}
void HeroViewEquipmentPanelController::shown() {
  // Ends what an earlier showing left running, so that two tweens do not pull at the same scale.
  stop();
  for (Component* slot : std::initializer_list<Component*>{_equipment0, _equipment1, _equipment2, _equipment3}) {
    slot->node().scale = {};
    scaleTo(slot->node(), {1, 1}, {.seconds = 0.3f, .unscaled = true});
  }
}
void HeroViewEquipmentPanelController::hiding() { stop(); }

}  // namespace Game
