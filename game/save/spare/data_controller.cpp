/*
 * Holds a hero maker with given slots, the popup's clock test and the removal of a stacked piece.
 */
#include "game/save/spare/data_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/hero_prefs.h"

namespace Game {
REGISTER(DataController)

std::shared_ptr<PrefsV1::HeroPrefs> GenerateHeroPrefs(std::string_view heroName, int level, RarityType rarity,
                                                      const PrefsV1::EquipmentSlots& equipments) {
  auto hero = player().GenerateHeroPrefs(heroName, level, rarity);
  hero->Equipments = equipments;
  return hero;
}

bool EventPopupTimer::CheckTimeOpenEvent() const {
  auto fields = [](DateTime t) {
    return std::array{t.year(), t.month(), t.dayOfMonth(), int(t.ticks % DateTime::day / DateTime::second / 3600)};
  };
  auto minute = [](DateTime t) { return t.ticks / DateTime::second / 60 % 60; };
  DateTime now = localNow(), before = preTimeOpenPopupEvent;
  // A later hour, day, month or year is enough, however few minutes have passed.
  for (std::size_t i = 0; i < 4; i++)
    if (fields(before)[i] < fields(now)[i]) return true;
  // Within the same hour only. Opened at 10:58, the popup would need minute 63, so it waits for
  // 11:00.
  return minute(now) >= minute(before) + 5;
}

bool PrefsV1::StackEquipmentPrefs::Remove(const EquipmentPrefs& equipment) {
  // Also false for an empty stack, which keeps pop_back() from running on nothing.
  if (!IsStackable(equipment)) return false;
  Equipments.pop_back();
  return true;
}

}  // namespace Game
