/*
 * One macro list drives this code: each entry becomes a forward declaration, a member of
 * Dataconnector and, in its constructor, a load. Callers reach a table through tables(), whose
 * first call builds the Dataconnector. The member they name is a TableRef, which holds a base
 * pointer, checks it at each use and casts it to the entry's class. A new table therefore needs
 * one new entry, with the class spelled exactly as the asset's type is named.
 */
#pragma once
// Hands out the tables for the whole run: tables().DB_Currency->Get("Gem").
// Include the table's own header, too. Maps and what else is not listed here: loadTable<DB_Map>("DB_Map_Normal").
#include "game/prelude.h"

// Accessor, class, asset; in the order in which they load.
#define DATACONNECTOR_TABLES(X)                                                              \
  X(DB_Stats, DB_Stats, "DB_Stats")                                                          \
  X(DB_Monster_Affix, DB_Monster_Affix, "monster/affix/DB_Monster_Affix")                    \
  X(DB_Map, DB_Map, "DB_Map")                                                                \
  X(DB_Bow, DB_Bow, "DB_Bow")                                                                \
  X(DB_Wall, DB_Wall, "DB_Wall")                                                             \
  X(DB_Heroes, DB_Heroes, "DB_Heroes")                                                       \
  X(DB_Monsters, DB_Monsters, "DB_Monsters")                                                 \
  X(DB_Map_Reward, DB_Map_Reward, "DB_Map_Reward")                                           \
  X(DB_Daily_Quest, DB_Daily_Quest, "DB_Daily_Quest")                                        \
  X(DB_Formula, DB_Formula, "DB_Formula")                                                    \
  X(DB_Daily_Login, DB_Daily_Login, "DB_Daily_Login")                                        \
  X(DB_Daily_Login_2, DB_Daily_Login, "DB_Daily_Login_2")                                    \
  X(DB_Achievement, DB_Achievement, "DB_Achievement")                                        \
  X(DB_Currency, DB_Currency, "DB_Currency")                                                 \
  X(DB_Heroes_Extract, DB_Heroes_Extract, "hero/extract/DB_Heroes_Extract")                  \
  X(DB_Heroes_Summon, DB_Heroes_Summon, "hero/summon/DB_Heroes_Summon")                      \
  X(DB_Heroes_Skills, DB_Heroes_Skills, "hero/skill/DB_Heroes_Skills")                       \
  X(DB_Heroes_Reset, DB_Heroes_Reset, "hero/reset/DB_Heroes_Reset")                          \
  X(DB_Star_Reward, DB_Star_Reward, "DB_Star_Reward")                                        \
  X(DB_Ads_Free_Gift, DB_Ads_Free_Gift, "DB_Ads_Free_Gift")                                  \
  X(DB_Lucky_Wheel, DB_Lucky_Wheel, "DB_Lucky_Wheel")                                        \
  X(DB_Shop, DB_Shop, "DB_Shop")                                                             \
  X(DB_Gold_Mode, DB_Dungeon_Gold_Mode, "DB_Dungeon_Gold_Mode")                              \
  X(DB_Material_Mode, DB_Dungeon_Material_Mode, "DB_Dungeon_Material_Mode")                  \
  X(DB_Fragment_Mode, DB_Dungeon_Fragment_Mode, "DB_Dungeon_Fragment_Mode")                  \
  X(DB_First_Purchase, DB_First_Purchase, "DB_First_Purchase")                               \
  X(DB_Bow_Elemental, DB_Bow_Elemental, "DB_Bow_Elemental")                                  \
  X(DB_Wall_Elemental, DB_Wall_Elemental, "DB_Wall_Elemental")                               \
  X(DB_Heroes_Elemental, DB_Heroes_Elemental, "DB_Heroes_Elemental")                         \
  X(DB_Black_Market, DB_Black_Market, "DB_Black_Market")                                     \
  X(DB_Vip, DB_Vip, "DB_Vip")                                                                \
  X(DB_Resonance, DB_Resonance, "DB_Resonance")                                              \
  X(DB_Battle_Pass, DB_Battle_Pass, "DB_Battle_Pass")                                        \
  X(DB_Battle_Pass_Daily_Quest, DB_Battle_Pass_Daily_Quest, "DB_Battle_Pass_Daily_Quest")    \
  X(DB_Battle_Pass_Weekly_Quest, DB_Battle_Pass_Weekly_Quest, "DB_Battle_Pass_Weekly_Quest") \
  X(DB_Tutorial, DB_Tutorial, "DB_Tutorial")                                                 \
  X(DB_Heroes_Gallery, DB_Heroes_Gallery, "DB_Heroes_Gallery")                               \
  X(DB_Free_Rewards, DB_Free_Rewards, "DB_Free_Rewards")                                     \
  X(DB_Items, DB_Items, "DB_Items")                                                          \
  X(DB_Equipment, DB_Equipment, "DB_Equipment")                                              \
  X(DB_Set_Item, DB_Set_Item, "DB_Set_Item")                                                 \
  X(DB_Gacha_Silver, DB_Gacha_Silver, "DB_Gacha_Silver")                                     \
  X(DB_Gacha_Golden, DB_Gacha_Golden, "DB_Gacha_Golden")                                     \
  X(DB_Smithy, DB_Smithy, "DB_Smithy")                                                       \
  X(DB_Event_Summon, DB_Event_Summon, "DB_Event_Summon")                                     \
  X(DB_Event_Summon_Quest, DB_Event_Summon_Quest, "DB_Event_Summon_Quest")                   \
  X(DB_Event_Summon_Weekly, DB_Event_Summon_Weekly, "DB_Event_Summon_Weekly")                \
  X(DB_Event_Summon_Bonus, DB_Event_Summon_Bonus, "DB_Event_Summon_Bonus")                   \
  X(DB_Event_Summon_Cost, DB_Event_Summon_Cost, "DB_Event_Summon_Cost")                      \
  X(DB_Language, DB_Language, "DB_Language")                                                 \
  X(DB_Novice_Gift, DB_Novice_Gift, "DB_Novice_Gift")                                        \
  X(DB_Shop_Admob, DB_Shop_Admob, "DB_Shop_Admob")                                           \
  X(DB_TournamentHeroTemple, DB_TournamentHeroTemple, "DB_TournamentHeroTemple")             \
  X(DB_TournamentBoss, DB_TournamentBoss, "DB_TournamentBoss")                               \
  X(DB_Feature_Unlock, DB_Feature_Unlock, "DB_Feature_Unlock")                               \
  X(DB_Heroes_Fragment, DB_Heroes_Fragment, "DB_Heroes_Fragment")                            \
  X(DB_Monster_Group, DB_Monster_Group, "DB_Monster_Group")                                  \
  X(DB_ItemTournamentShop, DB_ItemTournamentShop, "DB_ItemTournamentShop")                   \
  X(DB_Artifact, DB_Artifact, "DB_Artifact")                                                 \
  X(DB_NodeDefault, DB_NodeDefault, "DB_NodeDefault")                                        \
  X(DB_Reward_Battlefield, TournamentNodeData, "DB_Reward_Battlefield")                      \
  X(DB_Monster_Battlefield, TournamentMonster_Node, "DB_Monster_Battlefield")                \
  X(DB_Reward_Darkside, TournamentNodeData, "DB_Reward_Darkside")                            \
  X(DB_Monster_DarkSide, TournamentMonster_Node, "DB_Monster_DarkSide")                      \
  X(DB_Monster_Boss, TournamentMonster_Node, "DB_Monster_Boss")                              \
  X(DB_Reward_Boss, TournamentNodeData, "DB_Reward_Boss")                                    \
  X(DB_NodeDataAssets, DB_NodeDataAssets, "DB_NodeDataAssets")                               \
  X(DB_RankReward, DB_RankReward, "DB_RankReward")                                           \
  X(DB_Rova_Preorder, DB_Rova_Preorder, "DB_Rova_Preorder")                                  \
  X(DB_Stats_ValanRealm, DB_Stats_ValanRealm, "DB_Stats_ValanRealm")                         \
  X(DB_Night_Vendor, DB_Night_Vendor, "DB_Night_Vendor")                                     \
  X(DB_Valan_RollReward, DB_Valan_RollReward, "DB_Valan_RollReward")                         \
  X(DB_Prophecy, DB_Prophecy, "DB_Prophecy")                                                 \
  X(DB_Prophecy_Bonus, DB_Prophecy_Bonus, "DB_Prophecy_Bonus")                               \
  X(DB_Prophecy_Upgrade, DB_Prophecy_Upgrade, "DB_Prophecy_Upgrade")                         \
  X(DB_Prophecy_Enhancement, DB_Prophecy_Enhancement, "DB_Prophecy_Enhancement")             \
  X(DB_Roll_Prophecy_Box, DB_Roll_Prophecy_Box, "DB_Roll_Prophecy_Box")

namespace Game {

// TableRef stores pointers to this base, for which a declaration is enough.
class DB_Base;
// Declares the class of each entry, so that this header does without the tables' own. Several
// entries share a class, as DB_Daily_Login and DB_Daily_Login_2 do; declaring it again is
// harmless.
#define X(accessor, Class, path) class Class;
// X is defined anew for each use of the list and removed right after, since a second definition
// with another body would not compile.
DATACONNECTOR_TABLES(X)
#undef X

// Reads like a pointer; a table that does not exist ends the caller's callback with an error.
template <class T> class TableRef {
 public:
  // Goes through operator*, so the arrow makes the same check for a missing table: the inner star
  // is this object, the outer one calls the operator below.
  const T* operator->() const { return &**this; }
  const T& operator*() const {
    if (!table_) fail("this table does not exist");
    // The cast needs the full class, which is why a caller includes the table's header. The body
    // of a template is compiled only where it is used, so the declarations above suffice here.
    // Nothing is checked at run time; the cast relies on the constructor having compared the
    // asset's type name with the class in the list.
    return static_cast<const T&>(*table_);
  }
  // Lets a caller ask whether the table was loaded without running into the error of the other two
  // operators.
  explicit operator bool() const { return table_; }

 private:
  // The constructor of Dataconnector fills in table_, which is private so that callers cannot
  // point it elsewhere.
  friend class Dataconnector;
  // Stays null if the asset was missing or of another class. The reference does not own the table
  // and never deletes it.
  const DB_Base* table_ = nullptr;
};

// Holds one reference for each entry of the list. Some accessors differ from their class:
// DB_Gold_Mode hands out a DB_Dungeon_Gold_Mode, and DB_Reward_Boss a TournamentNodeData.
class Dataconnector {
 public:
  static Dataconnector& Instance();  // loads all tables at the first call

// The Game:: is needed because most members bear the name of their class and hide it inside this
// one. Without it, the entry DB_Daily_Login_2 would find the member DB_Daily_Login instead of the
// class.
#define X(accessor, Class, path) TableRef<Game::Class> accessor;
  DATACONNECTOR_TABLES(X)
#undef X

 private:
  // Private, so that other code goes through Instance and does not load the tables a second time.
  Dataconnector();
};

// Gives out a const object, so callers can read through the accessors but not replace them. The
// operators of TableRef are const for this reason, and they return const tables.
inline const Dataconnector& tables() { return Dataconnector::Instance(); }

}  // namespace Game
