// The player's state: what is owned, how it changes, and that it survives.
#include "engine/services.h"
#include "game/save/game_data.h"
#include "game/save/save_root.h"
#include <gtest/gtest.h>

namespace {
using namespace Game;

struct Save : testing::Test {
  Runtime run{{.seed = 1}};
  GameData& data = *GameData::Instance();
};

TEST_F(Save, ANewPlayerStartsWithTheDefaults) {
  EXPECT_EQ(data.GetCurrencyValue(EnumCurrency::Energy), 20);
  ASSERT_EQ(data.HeroBagPrefs->Count(), 1);
  EXPECT_EQ(data.SelectHeroPrefs->SlotHeroPrefs[0].HeroId, data.HeroBagPrefs->HeroPrefs[0]->Id);
  EXPECT_EQ(data.AdventurePrefs->MapPrefs.size(), 5u);
}

}  // namespace
