#pragma once
// What the player does, told to all who count it: daily quests, achievements, battle pass and summon event. One call for
// each thing that happens; battles, castle and wallet have signals for theirs, which are heard here.
// What only one of them counts is told to its controller:   BattlePassController::Instance().LuckyWheel(1);
#include "game/prelude.h"

namespace engine {
class Component;
}

namespace Game {

enum class Dungeon : std::uint8_t { Gold, Material, Fragment };

void countDungeonWon(Dungeon dungeon);
void countRealmBattle(bool isWon);
void countTournamentBattle(bool isWon);
void countHeroRevealed();  // each card of a summon
void countHeroImproved();  // a paid level or awakening
void countHeroesFused();

void listenForCounters(Component& owner);  // GameData does it once

}  // namespace Game
