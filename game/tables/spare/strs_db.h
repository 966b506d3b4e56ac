#pragma once
// The headers of the columns of the tournament and of the Valan realm. Their readers name them where they read.

namespace Game {

// clang-format off
#define STRS_DB(X) \
  X(Floor) X(Metal) X(Earth) X(Water) X(Fire) X(Wood) X(floor_) X(Rarity) X(HeroLevel) X(HeroName) X(BossID)         \
  X(BossName) X(Elemental) X(Slot) X(Item) X(AncientCoin) X(FragmentA) X(FragmentB) X(FragmentC) X(TimeRefresh)      \
  X(PriceRefresh) X(ID) X(ArtifactName) X(ArtifactType) X(Info) X(Blocked) X(Value) X(Value2) X(Level) X(Node_1)     \
  X(Node_2) X(Node_3) X(Info_I2) X(Name_I2) X(Rarity_I2) X(id) X(rankName) X(maxRank) X(gem) X(ancient) X(monsterID) \
  X(elemental) X(StageName) X(Stage) X(Number) X(Rate) X(typeGroup) X(RewardName) X(RollValue) X(hp_1) X(hp_2)       \
  X(damage_1) X(damage_2) X(armor_1) X(armor_2) X(row_) X(col_) X(col) X(G6) X(G7) X(Random)
// clang-format on
struct StrsDB {
#define X(name) static constexpr char name[] = #name;
  STRS_DB(X)
#undef X
};
#undef STRS_DB

}  // namespace Game
