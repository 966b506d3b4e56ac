// Storage, smithy and chests as players use them: what was paid brings its things, however hastily one taps or leaves.
#include "game/collection/storage_window.h"
#include "game/collection/equipment_chest.h"
#include "game/collection/equipment_popups.h"
#include "game/collection/smithy.h"
#include "game/progression/feature_unlock.h"
#include "game/save/records/battle_pass_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "game/ui/item_detail_panel.h"
#include "game/ui/notification_badge.h"
#include "game/ui/routes.h"
#include "game/wallet/reward_popups.h"
#include "tests/home/home.h"

namespace {
// Takes storage, smithy, chests, sales and popups through their hasty cases: a button pressed
// twice, a window left halfway, a list looked at again. Things come in as rewards, a window is
// opened by its signal, a row is picked by dispatching its index, and the panel's own button
// methods are called. What counts is the record right after the press, before any animation has
// run; what is on the screen is checked after a wait.
struct Things : Home {
  void gain(const char* id, int amount) { CreditReward(*gearReward(id, amount)); }
  // Counts single pieces, not stacks, so it also notices a stack that grew.
  int pieces() {
    int all = 0;
    for (auto& stack : data().EquipmentsPrefs->Equipments) all += stack->StackCount;
    return all;
  }
  // A piece that has no stack counts as zero.
  int pieces(const char* id) {
    auto stack = data().EquipmentsPrefs->Get(id);
    return stack ? stack->StackCount : 0;
  }
  template <class T> T& openWindow(std::string_view id) {
    signal<BotPanelSignal>().dispatch(id);
    return opened<T>();
  }
};

// A forging takes three pieces and 600 gold and is settled at the press. The animation that
// follows may be cut short without changing the result.
TEST_F(Things, AForgeLeftInTheMiddleIsDone) {
  gain("Weapon_1_1", 9);
  own(EnumCurrency::Gold, 5000);
  openFeature("smithy");
  auto& smithy = openWindow<SmithyWindowController>("Smithy_Window");
  // The badge marks a tab where something can be forged: nine weapons light the weapon tab, while
  // no ring was gained for the other.
  auto isLit = [&](const char* tab) { return smithy.node().need(tab).need<NotificationBadge>().IsActive(); };
  EXPECT_TRUE(isLit("TabWeapon"));
  EXPECT_FALSE(isLit("TabRing"));
  smithy._inventoryPanel->_listView->tapped.dispatch(0);
  auto& forge = *smithy._craftPanel;
  EXPECT_EQ(forge._tmpQuantity->text, "1");
  forge.OnBtnForge();
  forge.OnBtnForge();  // a second tap
  // Both presses together made one weapon: 9 - 3 = 6 pieces are left. Had the second counted,
  // there would be two weapons and three pieces.
  EXPECT_EQ(pieces("Weapon_1_2"), 1);
  EXPECT_EQ(pieces("Weapon_1_1"), 6);
  EXPECT_EQ(window(), "Smithy_Window");
  back();
  wait(0.5f);
  EXPECT_EQ(window(), "Reward_X1_Popup") << "what it brought is shown";
  EXPECT_EQ(pieces("Weapon_1_2"), 1);
  back();
  wait(0.5f);

  // The same window opens again, and the forging that was left must not have kept its panel
  // locked.
  openWindow<SmithyWindowController>("Smithy_Window")._inventoryPanel->_listView->tapped.dispatch(0);
  EXPECT_FALSE(forge._lock->activeSelf());
  forge.OnBtnForge();
  // This time the animation runs to its end by itself and leads to the same popup.
  wait(2);
  EXPECT_EQ(window(), "Reward_X1_Popup");
  EXPECT_EQ(pieces("Weapon_1_2"), 2);
  // Two forgings in all: 5000 - 2 * 600.
  EXPECT_EQ(owned(EnumCurrency::Gold), 3800);
}

// Two chests are granted at once. The pieces are in storage before a lid is touched, and opening
// merely shows them, so the count is the same at the end.
TEST_F(Things, ChestsAreThePlayersBeforeTheyOpen) {
  signal<GachaEquipmentPopupSignal>().dispatch(GachaType::Golden_10);
  signal<GachaEquipmentPopupSignal>().dispatch(GachaType::Silver_1);  // waits for the first
  EXPECT_EQ(pieces(), 12);
  // The first chest is opened by its button. After its rewards are closed, the second one, which
  // had to wait, comes by itself.
  opened<GachaEquipmentPopupController>().OnClickOpenChest();
  wait(1.5f);
  EXPECT_EQ(window(), "Reward_Popup");
  back();
  wait(1);
  EXPECT_EQ(window(), "Gacha_Equipment_Popup");
  // The back key on a closed chest leads to its reward instead of skipping it, and the next press
  // leaves no window open.
  back();  // without waiting for the lid
  wait(0.5f);
  EXPECT_EQ(window(), "Reward_X1_Popup");
  back();
  wait(1);
  EXPECT_EQ(window(), "");
  EXPECT_EQ(pieces(), 12);
}

TEST_F(Things, SellingTwiceInOneBreathSellsOnce) {
  gain("Ring_1_1", 5);
  // From an empty purse, the gold afterwards is the price of the sale and nothing else.
  own(EnumCurrency::Gold, 0);
  auto& storage = openWindow<StorageWindowController>("Storage_Window");
  storage._tabView->SetIndex(2);
  storage._equipmentPanel->listView->tapped.dispatch(0);
  auto& detail = *storage._equipmentPanel->_equipmentDetailPanel;
  EXPECT_TRUE(detail.isVisible());
  detail.OnClickSell();
  auto& sale = opened<SellEquipmentPopupController>();
  // The choice begins at one, so this makes it two. A second sale would leave one ring instead of
  // three.
  sale.choice->more();
  sale.OnClickSell();
  sale.OnClickSell();
  EXPECT_EQ(pieces("Ring_1_1"), 3);
  EXPECT_EQ(owned(EnumCurrency::Gold), 2 * tables().DB_Items->Get("Ring_1_1")->SellPrice);
  wait(1);
  // Closes what the sale has shown. The detail panel underneath keeps its ring and must show the
  // new number.
  back();
  wait(0.5f);
  EXPECT_TRUE(detail.isVisible()) << "the ring is still chosen";
  EXPECT_EQ(detail.equipment->_tmpStack->text, "3");
  // Going to another tab and back gives up the choice.
  storage._tabView->SetIndex(0);
  storage._tabView->SetIndex(2);
  EXPECT_FALSE(detail.isVisible());
}

// Each sold copy brings one memory fragment: five cards, two sold, three left. The quest counts
// copies too, not sales, hence 2.
TEST_F(Things, ASoldCardIsAFragment) {
  CreditReward(*cardReward(1, 5));
  auto& storage = openWindow<StorageWindowController>("Storage_Window");
  storage._tabView->SetIndex(3);
  storage._prophecyPanel->listView->tapped.dispatch(0);
  storage._prophecyPanel->_prophecyDetailPanel->sell();
  auto& sale = opened<SellProphecyPopupController>();
  sale.choice->more();
  sale.sell();
  sale.sell();
  EXPECT_EQ(data().ProphecyPrefs->GetCard(1)->Number, 3);
  EXPECT_EQ(owned(EnumCurrency::Memory_Fragment), 2);
  EXPECT_EQ(data().BattlePassPrefs->WeeklyQuestPrefses[5].Value, 2) << "the pass has a quest for it";
}

TEST_F(Things, FragmentsBringTheirHeroOnce) {
  // 149 would pay for two heroes at 50 each. So it is the second press that is refused, not the
  // purse that is empty: 99 stay, not 49.
  data().SetFragment("Fara", RarityType::Epic, 149, true);
  auto& storage = openWindow<StorageWindowController>("Storage_Window");
  storage._tabView->SetIndex(1);
  storage._fragmentPanel->listView->tapped.dispatch(0);
  auto& detail = *storage._fragmentPanel->_fragmentDetailPanel;
  int before = data().HeroBagPrefs->Count();
  detail.ButtonSummon();
  detail.ButtonSummon();
  EXPECT_EQ(data().HeroBagPrefs->Count(), before + 1);
  EXPECT_EQ(data().GetFragmentValue("Fara", RarityType::Epic), 99);
  EXPECT_EQ(window(), "Summon_Reward_Popup");
}

// Puts the only piece on and takes it off again, with each button pressed twice.
TEST_F(Things, TheLastPieceIsPutOnOnce) {
  auto kai = data().HeroBagPrefs->HeroPrefs.at(0);
  auto weapon = kai->Get(EquipmentType::Weapon);
  weapon->IsLocked = false;
  gain("Weapon_1_1", 1);
  // The ring is there to be left out: the chooser was opened for a weapon slot and must offer one
  // piece.
  gain("Ring_1_1", 1);
  signal<EquipmentPopupSignal>().dispatch({kai, weapon});
  auto& chooser = opened<EquipmentPopupController>();
  ASSERT_EQ(chooser.listParent->childCount(), 1u);
  chooser.listParent->child(0)->need<UIHeroEquipmentItem>().OnClick();
  wait(0.5f);
  auto& detail = screen<EquipmentItemDetailPopupController>("Equipment_Item_Detail_Panel");
  EXPECT_TRUE(detail.equipButton->activeSelf());
  // Counts the signal itself, as other parts of the game act on it and would act twice.
  int heard = 0;
  signal<OnEquipSuccessSignal>().add(&detail, [&](const SlotRef&) { heard++; });
  detail.OnClickEquip();
  detail.OnClickEquip();
  EXPECT_EQ(heard, 1);
  EXPECT_EQ(weapon->ItemId, "Weapon_1_1");
  EXPECT_EQ(pieces("Weapon_1_1"), 0);
  wait(0.5f);
  EXPECT_EQ(window(), "") << "the chooser has done its work";

  std::string takenOff;
  // Collects ids by appending, so a second signal would double the text. The slot that comes with
  // the signal still names the piece that is being taken off.
  signal<OnUnequipSuccessSignal>().add(&detail, [&](const SlotRef& slot) { takenOff += slot->ItemId; });
  signal<EquipmentItemDetailPopupSignal>().dispatch({ActionEquipmentType::UnEquip, kai, weapon, pieceOf(weapon->ItemId)});
  wait(0.5f);
  detail.OnClickUnequip();
  detail.OnClickUnequip();
  EXPECT_EQ(takenOff, "Weapon_1_1");
  EXPECT_EQ(pieces("Weapon_1_1"), 1);
}

// Reward lines are read from their text form, shown in the popup and tapped. Currency, fragment
// and card each have their own way to a name.
TEST_F(Things, ATappedRewardTellsWhatItIs) {
  struct {
    const char *line, *name;
  } cases[] = {
      {"[Gold;100]", "Gold"}, {"[Fragment;5;Special;Epic]", "Special Fragment"}, {"[Prophecy_Card;4;3]", "Metal Arrow"}};
  for (auto& c : cases) {
    RewardLine line;
    ASSERT_TRUE(RewardLine::read(c.line, line));
    signal<RewardPopupSignal>().dispatch({{line}});
    wait(0.5f);
    screen<RewardPopupController>("Reward_Popup").cellParent->getInChildren<Button>()->click();
    wait(0.5f);
    auto& detail = screen<ItemDetailPanelController>("Item_Detail_Panel");
    EXPECT_EQ(detail.itemName->text, c.name);
    // A brace left in the description would be a placeholder that nobody filled.
    EXPECT_EQ(detail.itemDescription->text.find('{'), std::string::npos) << detail.itemDescription->text;
    screens().closeAllWindows(false);
    wait(0.5f);
  }
}

TEST_F(Things, LootIsShownWithoutAnAmount) {
  // Zero means that no amount is told, so the label stays empty instead of showing "0".
  for (int amount : {0, 20}) {
    signal<ItemDetailPanelSignal>().dispatch(PrefsV1::CurrencyPrefs{EnumCurrency::Gold, amount});
    wait(0.5f);
    auto& detail = screen<ItemDetailPanelController>("Item_Detail_Panel");
    EXPECT_EQ(detail.currencyCell->_tmpQuantity->text, amount ? "20" : "");
    detail.close();
    wait(0.5f);
  }
}

TEST_F(Things, BattlesTellAboutGear) {
  // In battle the panel is opened for information alone: there is neither hero nor slot, so both
  // are null and the buttons for wearing must be hidden.
  go("game");
  signal<EquipmentItemDetailPopupSignal>().dispatch({ActionEquipmentType::Info, nullptr, nullptr, pieceOf("Ring_3_3")});
  wait(0.5f);
  auto& detail = screen<EquipmentItemDetailPopupController>("Equipment_Item_Detail_Panel");
  EXPECT_TRUE(detail.isVisible());
  EXPECT_EQ(detail.nameText->text, tables().DB_Items->Get("Ring_3_3")->Name);
  EXPECT_FALSE(detail.buttons->activeSelf());
}
}  // namespace
