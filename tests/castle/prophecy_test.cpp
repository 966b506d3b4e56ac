// Prophecy cards: what the castle window lets players do with them, and what they do in battle.
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/castle/bow.h"
#include "game/castle/castle_window.h"
#include "game/castle/prophecy_cards.h"
#include "game/castle/prophecy_panel.h"
#include "game/castle/wall.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/stats/stat_component.h"
#include "game/core/string_extensions.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_prophecy.h"
#include "game/tables/db_stats.h"
#include "game/ui/colours.h"
#include "game/ui/routes.h"
#include "tests/home/home.h"

namespace {
using Combat::StatKey;
using PrefsV1::ProphecyCardPrefs;

// Checks prophecy cards in two places: the castle's pages, where they are unlocked, raised and
// given stars, and the battle, where their effects reach the bow and the wall. The tests write
// card records directly through card and learn, then press buttons or enter the game. Effects are
// judged by comparing a battle before a card is learned with one after it. The game is entered
// anew for each reading, because a card acts on the next battle and not on a running one.
struct Prophecy : Home {
  ProphecyCardPrefs& card(int id) { return *data().ProphecyPrefs->GetCard(id); }
  void learn(int id, int level, int stars = 0) {
    card(id).Unlocked = true;
    card(id).Level = level;
    card(id).BonusLevel = stars;
  }
};

TEST_F(Prophecy, CardsAreUnlockedRaisedAndEnhancedInTheCastle) {
  // Unlocking this card uses up both copies, so none is left afterwards.
  card(3).Number = 2;
  signal<BotPanelSignal>().dispatch("Castle_Window");
  auto& castle = opened<CastlePopupController>();
  castle.m_TabView->SetIndex(1);
  castle.OnTabChanged(1);
  wait(0.5f);
  auto& page = *castle.m_ProphecyPanel->get<ProphecyPanelController>();
  page.OnBtnUnlock();  // the first card has no copies
  EXPECT_FALSE(card(0).Unlocked);
  page.OnShowDetail(data().ProphecyPrefs->GetCard(3));
  EXPECT_FALSE(page.bonusGroup->activeSelf());
  // A locked card already shows the effect of its first level, and the text must stay the same
  // once the card is unlocked.
  std::string promised = page.baseEffect->text;
  page.OnBtnUnlock();
  EXPECT_TRUE(card(3).Unlocked);
  EXPECT_EQ(page.baseEffect->text, promised);
  EXPECT_EQ(card(3).Number, 0);
  EXPECT_EQ(card(3).Level, 1);
  EXPECT_TRUE(page.bonusGroup->activeSelf());

  // From level 1 to 2: 800 gold and 300 more for the level that it has; these tries never fail.
  own(EnumCurrency::Gold, 1100);
  // On a card that is already unlocked, the same button opens the upgrade popup.
  page.OnBtnUnlock();
  auto& upgrade = opened<ProphecyUpgradePopupController>();
  EXPECT_EQ(upgrade.costParent->getInChildren<UICurrencyItem>()->_tmpQuantity->text,
            coloured("good", ToCurrencyString(1100)));
  engine::random().state = {0, 0, 0, 0x7ffff0};  // the highest draw that there is
  upgrade.OnBtnUpgrade();
  upgrade.OnBtnUpgrade();  // nothing is left to pay with
  EXPECT_EQ(card(3).Level, 2);
  EXPECT_EQ(owned(EnumCurrency::Gold), 0);

  // The search ends at the highest level whose raise has a single cost. If the raise to 5 were the
  // first with two costs, last would be 4. Starting at last - 1 leaves exactly one raise before
  // fragments are asked for.
  auto& prices = *tables().DB_Prophecy_Upgrade->Get(tables().DB_Prophecy->Get(3)->GroupId);
  int last = 2;  // that costs gold alone
  while (prices.itemTo(last + 1)->Costs.size() == 1) last++;
  card(3).Level = last - 1;
  for (EnumCurrency tag : {EnumCurrency::Gold, EnumCurrency::Memory_Fragment}) own(tag, 1000000);
  // Of eight taps 0.12 seconds apart, only the first may buy. The next raise costs fragments, and
  // its price has only just appeared.
  for (int i = 0; i < 8; i++, wait(0.12f)) tap(screenPlace(upgrade.node().need("Main")));  // a quick thumb
  EXPECT_EQ(card(3).Level, last);
  EXPECT_EQ(owned(EnumCurrency::Memory_Fragment), 1000000) << "their price was not seen yet";
  wait(0.5f);
  // After half a second the new price counts as seen, so the same button now takes fragments.
  upgrade.OnBtnUpgrade();
  EXPECT_LT(owned(EnumCurrency::Memory_Fragment), 1000000);
  EXPECT_GT(data().BattlePassPrefs->WeeklyQuestPrefses[6].Value, 0) << "the pass has a quest for it";

  // At the highest level of its row a card cannot be tried at all, which is a different answer
  // from a try that fails.
  card(3).Level = tables().DB_Prophecy->Get(3)->MaxLevel;
  EXPECT_EQ(upgradeCard(card(3)), CardTry::Impossible);
  upgrade.close();
  wait(0.5f);

  // A single copy pays for the first star, with no other currency handed out for it.
  card(3).Number = 1;
  page.OnBtnEnhancement();
  auto& enhancement = opened<ProphecyEnhancementPopupController>();
  wait(1);
  enhancement.OnBtnEnhancement();
  EXPECT_EQ(card(3).BonusLevel, 1);
  EXPECT_EQ(enhancement.node().box()->news, engine::clock().unscaledNow)
      << "who taps on does not know yet that it asks for tears";
  // Nothing has been handed out for the tenth star yet, so the press must leave the card at 9.
  card(3).BonusLevel = 9;
  enhancement.OnBtnEnhancement();
  EXPECT_EQ(card(3).BonusLevel, 9);
  card(3).Number = 1000;
  for (EnumCurrency tag : {EnumCurrency::Blessing_Tear, EnumCurrency::Gold, EnumCurrency::Chaos_Orb}) own(tag, 1000000);
  enhancement.OnBtnEnhancement();
  // The tenth star is the last one. This press finds nothing to raise, though every currency is
  // still in plenty.
  enhancement.OnBtnEnhancement();
  EXPECT_EQ(card(3).BonusLevel, 10);
  EXPECT_LT(card(3).Number, 1000);
  EXPECT_EQ(enhancement.buttonText->text, translate("Button/btn_maximum"));
}

TEST_F(Prophecy, ATryFailsAsOftenAsItSays) {
  int worked = 0, tries = 4000;
  for (int i = 0; i < tries; i++) {
    // The card is put back to level 20 for each try, as a success would otherwise change the
    // chance of the next one.
    learn(0, 20);  // 50 %
    for (EnumCurrency tag : {EnumCurrency::Gold, EnumCurrency::Memory_Fragment, EnumCurrency::Chaos_Orb}) own(tag, 1000000);
    worked += upgradeCard(card(0)) == CardTry::Succeeded;
    // The gold is gone whether the try worked or not.
    EXPECT_LT(owned(EnumCurrency::Gold), 1000000);
  }
  // With 4000 tries at one half, the spread is about 32 (the root of 4000 * 0.25). A margin of 150
  // is more than four times that, so chance alone hardly ever breaks the test.
  EXPECT_NEAR(worked, tries / 2, 150);
}

// What the bow and the wall of the next battle have.
struct Castle {
  int arrows;
  // toWood and fromWood are read from stats of metal, the element that defeats wood. hunter is 1
  // if the bow has the boss stat at all, otherwise 0.
  float damage, critical, toWood, health, fromWood, hunter;
};
TEST_F(Prophecy, CardsActOnTheBowAndTheWallOfTheNextBattle) {
  // Enters the game again and reads the bow and the wall once the battle has had a second to set
  // up.
  auto look = [&] {
    go("game");
    wait(1);
    auto& battle = *GameModeController::Instance();
    return Castle{battle.Bow->numberArrow,
                  battle.Bow->stat(StatKey::DMG),
                  battle.Bow->stat(StatKey::CRIT_CHANCE),
                  battle.Bow->stat(StatKey::ID_ELEMENTAL_METAL),
                  battle.Wall->health->max(),
                  battle.Wall->stat(StatKey::DD_ELEMENTAL_METAL),
                  battle.Bow->stats->has(StatKey::DMG_3_BOSS) ? 1.f : 0.f};
  };
  for (int id = 0; id <= 20; id++) card(id).Level = 5;  // locked: no help
  Castle plain = look();
  learn(0, 5);
  learn(2, 5);
  learn(3, 5, 10);  // arrows against the defeated element, a shield from its own
  learn(13, 5);
  learn(16, 5);
  learn(19, 2, 10);
  Castle helped = look();
  EXPECT_EQ(helped.arrows, plain.arrows + 2);
  // The margin is one percent of the plain damage, so the factor may lie between 1.18 and 1.20.
  EXPECT_NEAR(helped.damage, plain.damage * 1.19f, 0.01f * plain.damage);
  EXPECT_GT(helped.critical, plain.critical);
  EXPECT_NEAR(helped.toWood, plain.toWood + 0.14f, 1e-4);
  EXPECT_NEAR(helped.health, plain.health * 1.105f, 1.5f);
  EXPECT_NEAR(helped.fromWood, plain.fromWood + 0.1f, 1e-4);
  EXPECT_EQ(helped.hunter, 0);  // only in the realm
}

// Each card by itself, its level and its stars: what its row names changes on the bow or on the wall.
TEST_F(Prophecy, EveryCardChangesWhatItNames) {
  // Starts a new battle and applies the same reader to both parts, giving the bow's result first
  // and the wall's second.
  auto partsOf = [&](auto&& read) {
    go("game");
    wait(0.3f);
    auto& battle = *GameModeController::Instance();
    return std::pair{read(*battle.Bow), read(*battle.Wall)};
  };
  for (auto* row : tables().DB_Prophecy->DB_Values()) {
    if (row->Id == 16 || row->Id == 19 || row->Id == 20) continue;  // of the realm; arrows and gold are no stats
    SCOPED_TRACE(row->Name);
    auto& stars = *tables().DB_Prophecy_Bonus->Get(row->Id);
    // For one part, the first number is the stat that the card's level raises, and the second is
    // the one that its stars raise.
    auto read = [&](Combat::Actor& part) {
      return std::pair{part.stat(*Combat::statOf(tables().DB_Stats->Get(row->BaseStatModifier.Tag)->Name)),
                       part.stat(*Combat::statOf(tables().DB_Stats->Get(stars.BonusStatModifier.Tag)->Name))};
    };
    auto before = partsOf(read);
    learn(row->Id, 30, 10);
    auto after = partsOf(read);
    // Locked again, the card adds nothing to the readings of the next one.
    card(row->Id).Unlocked = false;
    // The values of bow and wall are added up, so the check holds whichever of the two the card
    // acts on.
    EXPECT_GT(after.first.first + after.second.first, before.first.first + before.second.first);
    EXPECT_GT(after.first.second + after.second.second, before.first.second + before.second.second) << "with its stars";
  }
}

TEST_F(Prophecy, TheMiserPaysForMonstersOnly) {
  learn(20, 3);
  go("game");
  wait(1);
  auto& battle = *GameModeController::Instance();
  int before = battle.Gameplay->GetCurrencyInGame(EnumCurrency::Gold);
  // The bow is an actor too, but its death must not pay.
  signal<Combat::ActorDiedSignal>().dispatch(*battle.Bow);
  EXPECT_EQ(battle.Gameplay->GetCurrencyInGame(EnumCurrency::Gold), before);
  // A bare actor is enough here: the signal is sent by hand, so nothing has to be fought.
  auto& monster = Runtime::current().scene().addChild("Monster").add<Combat::Actor>();
  for (auto kind : {Combat::EActorType::Enemy, Combat::EActorType::Elite, Combat::EActorType::Boss}) {
    monster.actorType = kind;
    signal<Combat::ActorDiedSignal>().dispatch(monster);
  }
  // One death of each of the three kinds brings 9 gold in all with the card at level 3.
  EXPECT_EQ(battle.Gameplay->GetCurrencyInGame(EnumCurrency::Gold), before + 9);
}

}  // namespace
