// What scripts can say about battles:   team Kai:Rare:20 Fara   /   stage 7   /   auto on   /   expect value WallHealth > 0
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/spawn_controller.h"
#include "game/castle/wall.h"
#include "game/core/script.h"
#include "game/save/game_data.h"
#include "game/tools/simulate.h"

namespace Game {

// Makes all heroes before it touches a slot, so a misspelt word fails with the old slots still
// filled. words[0] is "team" itself. "Kai" alone is Normal at level 1, "Kai:Rare:20" is Rare at
// level 20.
static void setTeam(const std::vector<std::string>& words) {  // "Kai", "Kai:Rare", "Kai:Rare:20"
  auto& data = player();
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> team;
  for (std::size_t i = 1; i < words.size(); i++) {
    auto parts = split(words[i], ':');
    auto rarity = enumOf<RarityType>(parts.size() > 1 ? parts[1] : "Normal");
    int level = 1;
    if (!rarity || (parts.size() > 2 && !readNumber(parts[2], level))) fail("a hero is written Kai:Rare:20");
    team.push_back(data.GenerateHeroPrefs(parts[0], level, *rarity));
  }
  auto& slots = data.SelectHeroPrefs->SlotHeroPrefs;
  if (team.size() > slots.size()) fail("a team has " + std::to_string(slots.size()) + " heroes at the most");
  for (std::size_t i = 0; i < slots.size(); i++) {
    // Slots beyond the new team are cleared, too: two heroes fill slots 0 and 1, and nobody of the
    // former team stays in the others.
    slots[i].Clear();
    if (i >= team.size()) continue;
    // The bag and the slot get the same hero, and the slot is unlocked however far the player has
    // come.
    data.HeroBagPrefs->Add(team[i]);
    slots[i].IsUnlock = true;
    slots[i].Take(*team[i]);
  }
}

static const ScriptStep battleSteps[] = {
    {"team",
     [](ScriptLine& line) {
       setTeam(line.words);
       return true;
     },
     true},
    {"stage",
     [](ScriptLine& line) {
       // Only pass 0 chooses the stage and loads the scene; a repeated pass must not load it
       // again. The step reports itself done once passes is above 1, so the next line does not
       // come right after the call to load.
       if (line.passes == 0) {
         chooseStage(line.whole(1));
         Runtime::current().loadScene("game");
       }
       return line.passes > 1;
     },
     true},
    {"auto",
     [](ScriptLine& line) {
       // Any word but "on" switches it off.
       player().IsAutoEnable = line.word(1) == "on";
       return true;
     },
     true},
};
// Without a battle or a wall this is 0, so a script that expects more than 0 also learns that a
// battle is running.
static const ScriptValue wallValue{"WallHealth", [] {
                                     auto* battle = runningBattle();
                                     return battle && battle->Wall ? double(battle->Wall->currentHealth()) : 0;
                                   }};
static const ScriptDump battleDump{[] {
  auto* battle = runningBattle();
  if (!battle) return std::string();
  return "battle: " + std::string(wordOf(battle->GameState->CurrentState())) + ", died " +
         std::to_string(battle->Gameplay->CountMonsterDied) + " of " + std::to_string(battle->Spawner->TotalMonsterSpawn());
}};

}  // namespace Game
