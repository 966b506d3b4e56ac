#pragma once
// Looking at gear and putting it on: what a piece does, the pieces that fit a slot, and the four slots of a hero.
//   signal<EquipmentItemDetailPopupSignal>().dispatch({ActionEquipmentType::Info, nullptr, nullptr, stack});
#include "game/ui/equipment_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

using SlotRef = std::shared_ptr<PrefsV1::EquipmentSlotPrefs>;
struct OnEquipSuccessSignal : Signal<SlotRef> {};
struct OnUnequipSuccessSignal : Signal<SlotRef> {};  // a copy that still names the piece

// ---- What a piece does, line by line (common/gear_info).
std::string changeWords(const DB_StatModifier_Model& change);  // "+ 12.5% Damage"
class EquipmentDetailLines : public Component {
 public:
  PROPS(EquipmentDetailLines, Component)
  PROP(Ref<Node>, lineParent);
  PROP(PrefabOf<Text>, lineTemplate);

 protected:
  virtual void show(const std::vector<std::string>& lines);
};
class EquipmentItemDetailAttributes : public EquipmentDetailLines {
 public:
  PROPS(EquipmentItemDetailAttributes, EquipmentDetailLines)
  virtual void SetData(const DB_Item_Model& row);
};
class EquipmentItemDetailSetElements : public EquipmentDetailLines {  // grey: the hero does not wear it
 public:
  PROPS(EquipmentItemDetailSetElements, EquipmentDetailLines)
  virtual void SetData(const DB_Items::Found& pieces, const PrefsV1::HeroPrefs* hero = nullptr);
};
class EquipmentItemDetailSetEffects : public EquipmentDetailLines {  // grey: the hero wears too few pieces for it
 public:
  PROPS(EquipmentItemDetailSetEffects, EquipmentDetailLines)
  void SetData(const DB_Set_Item_Model* set, const PrefsV1::HeroPrefs* hero = nullptr);
};

// The texts that all screens with details of a piece have.
struct GearTexts {
  Text &name, &type, &requiredLevel;
  EquipmentItemDetailAttributes& attributes;
  EquipmentItemDetailSetElements& setElements;
  EquipmentItemDetailSetEffects& setEffects;
  void show(const DB_Item_Model& row, const PrefsV1::HeroPrefs* hero = nullptr) const;
};

class EquipmentItemDetailPopupController : public Panel<EquipmentItemDetailPopupProperties> {
 public:
  PROPS(EquipmentItemDetailPopupController, ScreenController)
  PROP(Ref<UIEquipmentItem>, item);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, typeText);
  PROP(Ref<Text>, requiredLevel);
  PROP(Ref<EquipmentItemDetailAttributes>, attributes);
  PROP(Ref<EquipmentItemDetailSetElements>, setElements);
  PROP(Ref<EquipmentItemDetailSetEffects>, setEffects);
  PROP(Ref<Node>, equipButton);
  PROP(Ref<Node>, unequipButton);
  PROP(Ref<Node>, changeButton);
  PROP(Ref<Node>, buttons);
  ACTION(OnClickEquip);
  ACTION(OnClickUnequip);
  ACTION(OnClickChange);
  void propertiesSet() override;

 private:
  bool isFor(ActionEquipmentType action) const;
};

// ---- The pieces that fit a slot.
struct EquipmentPopupProperties {
  std::shared_ptr<PrefsV1::HeroPrefs> HeroPrefs;
  SlotRef EquipmentSlotPrefs;
};
struct EquipmentPopupSignal : Signal<EquipmentPopupProperties> {};

class EquipmentPopupController : public Popup<EquipmentPopupProperties> {
 public:
  PROPS(EquipmentPopupController, ScreenController)
  PROP(PrefabOf<UIHeroEquipmentItem>, entryTemplate);
  PROP(Ref<Node>, listParent);
  PROP(Ref<Node>, emptyNote);
  ACTION(OnBack) { close(); }
  void created() override;
  void propertiesSet() override;
};

// ---- In the view of a hero.
class UIHeroEquipmentSlotItem : public Component {
 public:
  PROPS(UIHeroEquipmentSlotItem, Component)
  PROP(EquipmentType, _slotType) = EquipmentType::Weapon;
  PROP(Ref<Image>, frame);
  PROP(Ref<Image>, icon);
  PROP(Ref<Image>, statusImage);
  PROP(Ref<Node>, defaultIcon);
  PROP(Ref<Node>, itemIcon);
  PROP(Ref<Node>, status);
  PROP(std::vector<Ref<Node>>, stars);
  ACTION(OnClick);
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> heroPrefs);  // also opens the slot when its stage has been won
  void SetSlotLocked() { showEmpty("lock"); }
  void SetStar(int star);
  void SetStatus(std::string_view key);

 private:
  void showEmpty(std::string_view status);
  std::shared_ptr<PrefsV1::HeroPrefs> hero_;
  SlotRef slot_;
};

class HeroViewEquipmentPanelController : public Window<> {
 public:
  PROPS(HeroViewEquipmentPanelController, ScreenController)
  PROP(Ref<UIHeroEquipmentSlotItem>, _equipment0);
  PROP(Ref<UIHeroEquipmentSlotItem>, _equipment1);
  PROP(Ref<UIHeroEquipmentSlotItem>, _equipment2);
  PROP(Ref<UIHeroEquipmentSlotItem>, _equipment3);
  UIHeroEquipmentSlotItem* GetSlotItem(EquipmentType type) const;
  void shown() override;
  void hiding() override;

 private:
  void stop();  // all slots in their size
};

}  // namespace Game
