#pragma once
// Gear of the heroes: the pieces, the bonuses of sets, the stages that open the slots, and the smithy's recipes.
#include "game/tables/db_base.h"
#include "game/tables/equipment_type.h"
#include "game/tables/reward.h"
#include "game/tables/stat_modifier.h"

namespace Game {

// ---- Pieces.
struct DB_Item_Model {
  std::string Id;
  std::string SetId;
  std::string Name, I2Name;
  std::string Icon;
  int Star = 0;
  int LevelRequire = 0;
  int SellPrice = 0;  // gold
  Game::EquipmentType EquipmentType = Game::EquipmentType::Weapon;
  Game::EquipmentRarity EquipmentRarity = Game::EquipmentRarity::Normal;
  std::vector<DB_StatModifier_Model> StatModifierModels;
};
class DB_Items : public DB_Base {
 public:
  using Items = OrderedMap<std::string, DB_Item_Model>;
  using Found = std::vector<const DB_Item_Model*>;

  const DB_Item_Model* Get(std::string_view id) const { return db_items.find(id); }
  Found GetSet(std::string_view setId) const;  // the first piece of each type
  Found GetAllItemBySetId(std::string_view setId) const;
  auto DB_Keys() const { return keys(db_items); }
  auto DB_Values() const { return rows(db_items); }
  bool CheckDatabase() const override { return !db_items.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Items, DB_Base)
  PROP(Items, db_items);
};

// ---- Sets: entry i counts for who wears i + 2 pieces or more.
struct DB_Set_Item_Model {
  std::string Id;
  std::string Name;
  std::vector<DB_StatModifier_Model> statModifierModels;
};
class DB_Set_Item : public DB_Base {
 public:
  const DB_Set_Item_Model* Get(std::string_view id) const { return db_set_item.find(id); }
  auto DB_Keys() const { return keys(db_set_item); }
  auto DB_Values() const { return rows(db_set_item); }
  bool CheckDatabase() const override { return !db_set_item.empty(); }
  void PullDatabase(Books& books) override;

  using Sets = OrderedMap<std::string, DB_Set_Item_Model>;
  PROPS(DB_Set_Item, DB_Base)
  PROP(Sets, db_set_item);
};

// ---- Slots: each type opens once its stage is won.
struct DB_Equipment_Model {
  int Id = 0;
  Game::EquipmentType EquipmentType = Game::EquipmentType::Weapon;
  int DifficultyRequire = 0;  // the map
  int StageRequire = 0;       // from 0
};
class DB_Equipment : public DB_Base {
 public:
  const DB_Equipment_Model* Get(int id) const { return db_equipments.find(id); }
  const DB_Equipment_Model* Get(EquipmentType type) const;
  auto DB_Keys() const { return keys(db_equipments); }
  auto DB_Values() const { return rows(db_equipments); }
  bool CheckDatabase() const override { return !db_equipments.empty(); }
  void PullDatabase(Books& books) override;

  using Slots = OrderedMap<int, DB_Equipment_Model>;
  PROPS(DB_Equipment, DB_Base)
  PROP(Slots, db_equipments);
};

// ---- Recipes. Every line of Materials is an equipment reward; only those of the tag Equipment name an item.
struct DB_Smithy_Model {
  int Id = 0;
  std::string ItemId;
  Game::EquipmentType EquipmentType = Game::EquipmentType::Weapon;
  std::vector<RewardLine> Materials;
};
class DB_Smithy : public DB_Base {
 public:
  const DB_Smithy_Model* Get(int id) const { return db_smithy.find(id); }
  const DB_Smithy_Model* Get(std::string_view itemId) const;
  auto DB_Keys() const { return keys(db_smithy); }
  auto DB_Values() const { return rows(db_smithy); }
  static std::vector<RewardLine> MaterialReader(const Cell& cell);
  bool CheckDatabase() const override { return !db_smithy.empty(); }
  void PullDatabase(Books& books) override;

  using Recipes = OrderedMap<int, DB_Smithy_Model>;
  PROPS(DB_Smithy, DB_Base)
  PROP(Recipes, db_smithy);
};

}  // namespace Game
