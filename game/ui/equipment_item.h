#pragma once
// How a stack of gear looks everywhere: a frame by rarity, its picture, stars and a count. A tap tells more about it.
#include "engine/ui/screens.h"
#include "game/save/records/hero_prefs.h"
#include "game/tables/db_items.h"

namespace Game {

enum class ActionEquipmentType : std::int32_t { None = -1, Equip, UnEquip, Info };
struct EquipmentItemDetailPopupProperties {
  using Hero = std::shared_ptr<PrefsV1::HeroPrefs>;
  using Slot = std::shared_ptr<PrefsV1::EquipmentSlotPrefs>;
  using Piece = std::shared_ptr<PrefsV1::EquipmentPrefs>;
  Game::ActionEquipmentType ActionEquipmentType;
  Hero HeroPrefs;
  Slot EquipmentSlotPrefs;
  Piece EquipmentPrefs;
};
struct EquipmentItemDetailPopupSignal : Signal<EquipmentItemDetailPopupProperties> {};

// A stack to show, which is in nobody's storage.
std::shared_ptr<PrefsV1::EquipmentPrefs> pieceOf(std::string_view itemId, int amount = 0);

class UIEquipmentItem : public Component {
 public:
  PROPS(UIEquipmentItem, Component)
  PROP(bool, _viewable) = true;  // as laid out: it says whether taps count at all
  PROP(Ref<Image>, _imgFrame);
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpStack);
  PROP(std::vector<Ref<Node>>, _stars);

  virtual void SetViewable(bool isViewable) { _viewable = isViewable; }
  virtual void SetData(std::shared_ptr<PrefsV1::EquipmentPrefs> prefs);
  virtual void UpdateUI();
  virtual void SetStar(int star);
  virtual void OnClick();
  const std::shared_ptr<PrefsV1::EquipmentPrefs>& EquipmentPrefs() const { return _equipmentPrefs; }
  const DB_Item_Model* Database() const { return _database; }  // null without a stack, or when its id is unknown
  void firstFrame() override;

 protected:
  virtual std::string stackText() const;

 private:
  std::shared_ptr<PrefsV1::EquipmentPrefs> _equipmentPrefs;
  const DB_Item_Model* _database = nullptr;
};

class UIVictoryEquipmentItem : public UIEquipmentItem {  // what dropped in a battle
 public:
  PROPS(UIVictoryEquipmentItem, UIEquipmentItem)
};

class UIHeroEquipmentItem : public UIEquipmentItem {  // one of those that a hero can put on
 public:
  PROPS(UIHeroEquipmentItem, UIEquipmentItem)
  using UIEquipmentItem::SetData;
  virtual void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero, std::shared_ptr<PrefsV1::EquipmentSlotPrefs> slot,
                       std::shared_ptr<PrefsV1::EquipmentPrefs> prefs);
  void OnClick() override;

 private:
  std::shared_ptr<PrefsV1::HeroPrefs> _heroPrefs;
  std::shared_ptr<PrefsV1::EquipmentSlotPrefs> _equipmentSlotPrefs;
};

class UISmithyMaterialItem : public UIEquipmentItem {  // owned/needed
 public:
  PROPS(UISmithyMaterialItem, UIEquipmentItem)
 protected:
  std::string stackText() const override;
};

class UIEquipmentChestItem : public Component {  // so many chests
 public:
  PROPS(UIEquipmentChestItem, Component)
  PROP(bool, _viewable) = true;
  PROP(Ref<Image>, _imgBg);
  PROP(Ref<Text>, _tmpIcon);
  PROP(Ref<Text>, _tmpQuantity);
  virtual void OnClick() {}
  virtual void SetData(std::shared_ptr<PrefsV1::EquipmentPrefs> prefs);
  const std::shared_ptr<PrefsV1::EquipmentPrefs>& EquipmentPrefs() const { return _equipmentPrefs; }
  void firstFrame() override;

 private:
  std::shared_ptr<PrefsV1::EquipmentPrefs> _equipmentPrefs;
};

}  // namespace Game
