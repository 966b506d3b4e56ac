/*
 * Groups the achievement ids by category, so that code can write
 * ScriptAchievement::Elite::elite_1. Each nested struct holds the text of its category, equal to
 * the name of the struct, and ids numbered from 1 without gaps. Of the 21 categories 16 have five
 * ids; the others have three, four or six. All 100 ids differ, so an id is enough to tell an
 * achievement without its category.
 */
#pragma once
// Written by `./play data keys` from DB_Achievement.

namespace Game {
// The nested structs serve as scopes: each can have a member called category without a clash, and
// no object of them is needed to read it.
struct ScriptAchievement {
  // The ids say bow_level_up, not bow_up, so they cannot be built by putting the category in small
  // letters: that would give "bow_up_1", which is no id here. There are four, not five.
  struct Bow_Up {
    static constexpr char category[] = "Bow_Up";
    static constexpr char bow_level_up_1[] = "bow_level_up_1";
    static constexpr char bow_level_up_2[] = "bow_level_up_2";
    static constexpr char bow_level_up_3[] = "bow_level_up_3";
    static constexpr char bow_level_up_4[] = "bow_level_up_4";
  };
  // Built like Bow_Up: the category is "Wall_Up", the ids begin with "wall_level_up_", and the
  // last is number 4.
  struct Wall_Up {
    static constexpr char category[] = "Wall_Up";
    static constexpr char wall_level_up_1[] = "wall_level_up_1";
    static constexpr char wall_level_up_2[] = "wall_level_up_2";
    static constexpr char wall_level_up_3[] = "wall_level_up_3";
    static constexpr char wall_level_up_4[] = "wall_level_up_4";
  };
  // Here begins the common pattern: the category in small letters, an underscore and a number, as
  // "Forest_Of_Death" gives "forest_of_death_1" to "forest_of_death_5". The exceptions are noted
  // where they stand.
  struct Forest_Of_Death {
    static constexpr char category[] = "Forest_Of_Death";
    static constexpr char forest_of_death_1[] = "forest_of_death_1";
    static constexpr char forest_of_death_2[] = "forest_of_death_2";
    static constexpr char forest_of_death_3[] = "forest_of_death_3";
    static constexpr char forest_of_death_4[] = "forest_of_death_4";
    static constexpr char forest_of_death_5[] = "forest_of_death_5";
  };
  struct Tomb_Of_The_King {
    static constexpr char category[] = "Tomb_Of_The_King";
    static constexpr char tomb_of_the_king_1[] = "tomb_of_the_king_1";
    static constexpr char tomb_of_the_king_2[] = "tomb_of_the_king_2";
    static constexpr char tomb_of_the_king_3[] = "tomb_of_the_king_3";
    static constexpr char tomb_of_the_king_4[] = "tomb_of_the_king_4";
    static constexpr char tomb_of_the_king_5[] = "tomb_of_the_king_5";
  };
  struct Fear_Of_The_Sea {
    static constexpr char category[] = "Fear_Of_The_Sea";
    static constexpr char fear_of_the_sea_1[] = "fear_of_the_sea_1";
    static constexpr char fear_of_the_sea_2[] = "fear_of_the_sea_2";
    static constexpr char fear_of_the_sea_3[] = "fear_of_the_sea_3";
    static constexpr char fear_of_the_sea_4[] = "fear_of_the_sea_4";
    static constexpr char fear_of_the_sea_5[] = "fear_of_the_sea_5";
  };
  // Lava_King below also starts with "lava_", so a match by prefix has to run as far as
  // "lava_cave_" to keep the two apart.
  struct Lava_Cave {
    static constexpr char category[] = "Lava_Cave";
    static constexpr char lava_cave_1[] = "lava_cave_1";
    static constexpr char lava_cave_2[] = "lava_cave_2";
    static constexpr char lava_cave_3[] = "lava_cave_3";
    static constexpr char lava_cave_4[] = "lava_cave_4";
    static constexpr char lava_cave_5[] = "lava_cave_5";
  };
  struct The_Dark_Labyrinth {
    static constexpr char category[] = "The_Dark_Labyrinth";
    static constexpr char the_dark_labyrinth_1[] = "the_dark_labyrinth_1";
    static constexpr char the_dark_labyrinth_2[] = "the_dark_labyrinth_2";
    static constexpr char the_dark_labyrinth_3[] = "the_dark_labyrinth_3";
    static constexpr char the_dark_labyrinth_4[] = "the_dark_labyrinth_4";
    static constexpr char the_dark_labyrinth_5[] = "the_dark_labyrinth_5";
  };
  // The ids are built on "slayer", not on the name of the category: "monster_1" does not exist,
  // and nothing in "slayer_1" points back to "Monster".
  struct Monster {
    static constexpr char category[] = "Monster";
    static constexpr char slayer_1[] = "slayer_1";
    static constexpr char slayer_2[] = "slayer_2";
    static constexpr char slayer_3[] = "slayer_3";
    static constexpr char slayer_4[] = "slayer_4";
    static constexpr char slayer_5[] = "slayer_5";
  };
  // The ids "elite_1" to "elite_5" are achievements; the monster keys E1 to E5 in MonsterKey are
  // other texts and do not match them.
  struct Elite {
    static constexpr char category[] = "Elite";
    static constexpr char elite_1[] = "elite_1";
    static constexpr char elite_2[] = "elite_2";
    static constexpr char elite_3[] = "elite_3";
    static constexpr char elite_4[] = "elite_4";
    static constexpr char elite_5[] = "elite_5";
  };
  // The category is spelled with "hunter", the ids with "huner". Both are keys that must match
  // letter for letter, so respelling an id on one side alone would break the match with the other.
  struct Phantom_Hunter {
    static constexpr char category[] = "Phantom_Hunter";
    static constexpr char phantom_huner_1[] = "phantom_huner_1";
    static constexpr char phantom_huner_2[] = "phantom_huner_2";
    static constexpr char phantom_huner_3[] = "phantom_huner_3";
    static constexpr char phantom_huner_4[] = "phantom_huner_4";
    static constexpr char phantom_huner_5[] = "phantom_huner_5";
  };
  struct Shiva {
    static constexpr char category[] = "Shiva";
    static constexpr char shiva_1[] = "shiva_1";
    static constexpr char shiva_2[] = "shiva_2";
    static constexpr char shiva_3[] = "shiva_3";
    static constexpr char shiva_4[] = "shiva_4";
    static constexpr char shiva_5[] = "shiva_5";
  };
  struct Artina {
    static constexpr char category[] = "Artina";
    static constexpr char artina_1[] = "artina_1";
    static constexpr char artina_2[] = "artina_2";
    static constexpr char artina_3[] = "artina_3";
    static constexpr char artina_4[] = "artina_4";
    static constexpr char artina_5[] = "artina_5";
  };
  struct Lava_King {
    static constexpr char category[] = "Lava_King";
    static constexpr char lava_king_1[] = "lava_king_1";
    static constexpr char lava_king_2[] = "lava_king_2";
    static constexpr char lava_king_3[] = "lava_king_3";
    static constexpr char lava_king_4[] = "lava_king_4";
    static constexpr char lava_king_5[] = "lava_king_5";
  };
  struct Tree_Of_Life {
    static constexpr char category[] = "Tree_Of_Life";
    static constexpr char tree_of_life_1[] = "tree_of_life_1";
    static constexpr char tree_of_life_2[] = "tree_of_life_2";
    static constexpr char tree_of_life_3[] = "tree_of_life_3";
    static constexpr char tree_of_life_4[] = "tree_of_life_4";
    static constexpr char tree_of_life_5[] = "tree_of_life_5";
  };
  // The text is plural and differs from the quest keys with a like meaning: EventSummonQuestKey
  // has "Summon_Hero" and DailyQuestKey has "Hero_Summon". None of the three can stand in for
  // another.
  struct Summon_Heroes {
    static constexpr char category[] = "Summon_Heroes";
    static constexpr char summon_heroes_1[] = "summon_heroes_1";
    static constexpr char summon_heroes_2[] = "summon_heroes_2";
    static constexpr char summon_heroes_3[] = "summon_heroes_3";
    static constexpr char summon_heroes_4[] = "summon_heroes_4";
    static constexpr char summon_heroes_5[] = "summon_heroes_5";
  };
  // Three ids, as in Master_Collection; a loop that counts to five here would ask for
  // "hero_collection_4", which is not listed.
  struct Hero_Collection {
    static constexpr char category[] = "Hero_Collection";
    static constexpr char hero_collection_1[] = "hero_collection_1";
    static constexpr char hero_collection_2[] = "hero_collection_2";
    static constexpr char hero_collection_3[] = "hero_collection_3";
  };
  // The ids end like those of Hero_Collection, so "collection_1" alone fits both; the first word
  // is needed to tell them apart.
  struct Master_Collection {
    static constexpr char category[] = "Master_Collection";
    static constexpr char master_collection_1[] = "master_collection_1";
    static constexpr char master_collection_2[] = "master_collection_2";
    static constexpr char master_collection_3[] = "master_collection_3";
  };
  struct Fusion_Heroes {
    static constexpr char category[] = "Fusion_Heroes";
    static constexpr char fusion_heroes_1[] = "fusion_heroes_1";
    static constexpr char fusion_heroes_2[] = "fusion_heroes_2";
    static constexpr char fusion_heroes_3[] = "fusion_heroes_3";
    static constexpr char fusion_heroes_4[] = "fusion_heroes_4";
    static constexpr char fusion_heroes_5[] = "fusion_heroes_5";
  };
  struct Big_Bag {
    static constexpr char category[] = "Big_Bag";
    static constexpr char big_bag_1[] = "big_bag_1";
    static constexpr char big_bag_2[] = "big_bag_2";
    static constexpr char big_bag_3[] = "big_bag_3";
    static constexpr char big_bag_4[] = "big_bag_4";
    static constexpr char big_bag_5[] = "big_bag_5";
  };
  struct Deep_Pocket {
    static constexpr char category[] = "Deep_Pocket";
    static constexpr char deep_pocket_1[] = "deep_pocket_1";
    static constexpr char deep_pocket_2[] = "deep_pocket_2";
    static constexpr char deep_pocket_3[] = "deep_pocket_3";
    static constexpr char deep_pocket_4[] = "deep_pocket_4";
    static constexpr char deep_pocket_5[] = "deep_pocket_5";
  };
  // The one category with six ids. Code that takes five for granted would leave out the last.
  struct Be_Stronger {
    static constexpr char category[] = "Be_Stronger";
    static constexpr char be_stronger_1[] = "be_stronger_1";
    static constexpr char be_stronger_2[] = "be_stronger_2";
    static constexpr char be_stronger_3[] = "be_stronger_3";
    static constexpr char be_stronger_4[] = "be_stronger_4";
    static constexpr char be_stronger_5[] = "be_stronger_5";
    static constexpr char be_stronger_6[] = "be_stronger_6";
  };
};
}
