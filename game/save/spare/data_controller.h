#pragma once
// Older faces of the save that nothing asks for any more. What lives: GameData, toJson and fromJson.
#include "engine/types/fields.h"
#include "game/core/singleton.h"
#include "game/save/records/equipment_prefs.h"
#include "game/tables/keys/enum_currency.h"
#include "game/tables/rarity_type.h"

namespace Game {

// ---- The holder of the player's state before GameData.
class DataController : public Singleton<DataController> {
 public:
  PROPS(DataController, Singleton)
  void Initialize() {}
  void LoadAll() {}
  void SaveAll() {}
  void SaveTutorial() {}
  void WriteDailyLoginDatetime(DateTime) {}

  template <class T> static std::string ObjectToJson(const T& object) { return toJson(object); }
  template <class T> static std::vector<std::string> ObjectsToJsonArray(const std::vector<T>& objects) {
    std::vector<std::string> texts;
    for (auto& object : objects) texts.push_back(toJson(object));
    return texts;
  }
  template <class T> static T JsonToObject(const std::string& text) { return fromJson<T>(text); }
  template <class T> static std::vector<T> JsonToObjectsArray(const std::vector<std::string>& texts) {
    std::vector<T> objects;
    for (auto& text : texts) objects.push_back(fromJson<T>(text));
    return objects;
  }
};

// ---- An event's popup opens again after five minutes or in the next hour, on the clock of the wall.
struct EventPopupTimer {
  DateTime preTimeOpenPopupEvent{};
  void SetTimeOpenPopupEvent() { preTimeOpenPopupEvent = localNow(); }
  bool CheckTimeOpenEvent() const;
};

// ---- What GameData had besides.
struct OlderRunValues {
  bool IsStarterPackShowed = false;
  int PromoRovaPreorderCounter = 0;
};
std::shared_ptr<PrefsV1::HeroPrefs> GenerateHeroPrefs(std::string_view heroName, int level, RarityType rarity,
                                                      const PrefsV1::EquipmentSlots& equipments);  // with those very slots

struct Versions {
  static constexpr char V0[] = "0", V0_3[] = "0.3", V0_3_1[] = "0.3.1";
};

namespace PrefsV1 {

struct BasePrefs {  // what records with a version of their own begin with
  int Version = 0;
};

struct StackEquipmentPrefs {  // equal pieces, one upon the other
  std::string Id;
  EquipmentType Type = EquipmentType::None;
  std::vector<std::shared_ptr<EquipmentPrefs>> Equipments;  // the last one is on top

  void AddItem(const std::shared_ptr<EquipmentPrefs>& equipment) { Equipments.push_back(equipment); }
  std::shared_ptr<EquipmentPrefs> FirstEquipment() const { return IsEmpty() ? nullptr : Equipments.back(); }
  bool IsEmpty() const { return Equipments.empty(); }
  int Count() const { return int(Equipments.size()); }
  bool IsStackable(const EquipmentPrefs& equipment) const { return !IsEmpty() && Equipments.back()->Id == equipment.Id; }
  bool Remove(const EquipmentPrefs& equipment);  // the top one, when it is of the same kind
};

}  // namespace PrefsV1
}  // namespace Game
