#pragma once
// What the player does, told to all who count it: daily quests, achievements, battle pass and summon event. Each thing that
// happens has one signal or one call.
// What only one of them counts is told to its controller:   BattlePassController::Instance().LuckyWheel(1);
#include "engine/globals/signal.h"
#include "game/combat/entity/actor.h"

namespace Game {

struct MonsterKilledSignal : Signal<Combat::EActorType> {};  // Enemy, Elite or Boss
struct StageWonSignal : Signal<int> {};                      // with its chapter, 0 to 4: ten stages each
struct BowAwakenedSignal : Signal<int> {};                   // with the new tier
struct WallAwakenedSignal : Signal<int> {};
struct CardTriedSignal : Signal<> {};  // a prophecy card, whether it worked or not
enum class BossAchievement : std::uint8_t { Shiva, PhantomHunter, Artina, LavaKing, TreeOfLife };
struct BossKilledSignal : Signal<BossAchievement> {};

enum class Dungeon : std::uint8_t { Gold, Material, Fragment };

void countDungeonWon(Dungeon dungeon);
void countRealmBattle(bool isWon);
void countHeroRevealed();  // each card of a summon
void countHeroImproved();  // a paid level or awakening
void countHeroesFused();

void listenForCounters(Component& owner);  // beginGame does it once

}  // namespace Game
