#pragma once
// Counts for the achievements. Some are counted for each difficulty of the adventure, some for each step at once.
#include "game/prelude.h"
#include "game/tables/keys/script_achievement.h"

namespace Game {

namespace PrefsV1 {
struct AchievementNodePrefs;
}

class AchievementController {
 public:
  static AchievementController& Instance();
  void Initialize() {}
  // A category is a group of ScriptAchievement:   AddValue(ScriptAchievement::Shiva::category, 1)
  void AddValue(std::string_view category, int value);                       // to the step that the player is at
  void AddValue(std::string_view category, std::string_view id, int value);  // to that step
  void AddToAll(std::string_view category, int value);
  void AddByDifficulty(std::string_view category);
  bool IsComplete(std::string_view category, std::string_view id) const;
  std::string GetCurrentAchievement(std::string_view category) const;  // the id of the step that the player is at

  void ForestOfDeath() { AddByDifficulty(ScriptAchievement::Forest_Of_Death::category); }
  void TombOfTheKing() { AddByDifficulty(ScriptAchievement::Tomb_Of_The_King::category); }
  void FearOfTheSea() { AddByDifficulty(ScriptAchievement::Fear_Of_The_Sea::category); }
  void LavaCave() { AddByDifficulty(ScriptAchievement::Lava_Cave::category); }
  void TheDarkLabyrinth() { AddByDifficulty(ScriptAchievement::The_Dark_Labyrinth::category); }
  void PhantomHunter() { AddByDifficulty(ScriptAchievement::Phantom_Hunter::category); }
  void Shiva() { AddByDifficulty(ScriptAchievement::Shiva::category); }
  void Artina() { AddByDifficulty(ScriptAchievement::Artina::category); }
  void LavaKing() { AddByDifficulty(ScriptAchievement::Lava_King::category); }
  void TreeOfLife() { AddByDifficulty(ScriptAchievement::Tree_Of_Life::category); }
  void BowUp(int tier) { awakened(ScriptAchievement::Bow_Up::category, tier); }
  void WallUp(int tier) { awakened(ScriptAchievement::Wall_Up::category, tier); }
  void Monsters() { AddToAll(ScriptAchievement::Monster::category, 1); }
  void Elites() { AddToAll(ScriptAchievement::Elite::category, 1); }
  void SummonHeroes() { AddToAll(ScriptAchievement::Summon_Heroes::category, 1); }
  void HeroCollection() { AddToAll(ScriptAchievement::Hero_Collection::category, 1); }
  void MasterCollection() { AddToAll(ScriptAchievement::Master_Collection::category, 1); }
  void FusionHeroes() { AddToAll(ScriptAchievement::Fusion_Heroes::category, 1); }
  void BigBang(int gold) { AddToAll(ScriptAchievement::Big_Bag::category, gold); }
  void DeepPocket(int gems) { AddToAll(ScriptAchievement::Deep_Pocket::category, gems); }
  void BeStronger() { AddToAll(ScriptAchievement::Be_Stronger::category, 1); }

 private:
  void add(PrefsV1::AchievementNodePrefs* node, int value);
  void addToStep(std::string_view category, int place);  // as the table orders them
  void awakened(std::string_view category, int tier);
};

}  // namespace Game
