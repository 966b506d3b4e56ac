// The shop of the maze: ancient coins for heroes' fragments and rare things. Each ware is there once until new ones come.
#include "engine/globals/random.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_shop_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_items.h"
#include "game/tables/db_tournament_shop.h"
#include "game/tournament/countdown.h"
#include "game/tournament/popups.h"
#include "game/ui/equipment_item.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"
#include "game/wallet/reward_cells.h"
#include "game/wallet/reward_popups.h"

namespace Game {

// Refers to the saved data itself, so changes made through it are part of the next save. The shop
// data must exist before this is called.
static PrefsV1::TournamentShopData& stock() { return *player().tournamentShopData; }

class TournamentEquipment : public UIEquipmentItem {
 public:
  PROPS(TournamentEquipment, UIEquipmentItem)
};
REGISTER(TournamentEquipment)

// What is sold, as the player gets it.
static RewardLine wareOf(int id) {
  // The id is the ware's position in the table, counted from 0, and not the row's own id field. at
  // throws when it is out of range.
  auto& row = tables().DB_ItemTournamentShop->lstItemTournamentShop_Model.at(std::size_t(id));
  switch (row.itemTournamentShopType) {
    case ItemTournamentShopType::Random: {
      // The drawn fragments are looked up by the same position as the table's rows, so that list
      // must reach at least as far as the last Random row.
      auto& drawn = stock().lstHeroFragment.at(std::size_t(id));
      return fragmentReward(drawn.Name, drawn.RarityType, drawn.Quantity);
    }
    case ItemTournamentShopType::Fragment: return fragmentReward(row.itemName, row.rarityType, row.number);
    case ItemTournamentShopType::Equipment: return gearReward(std::to_string(row.id), row.number);
    default: return reward(row.itemCurrency, row.number);
  }
}

// Takes the same cases as wareOf, so a new type of ware needs a look at both. Money is named by
// its currency tag, which is why the ready ware is passed in.
static std::string_view tellingName(int id, const DB_Reward_Model_Base& ware) {  // for the event log
  auto& row = tables().DB_ItemTournamentShop->lstItemTournamentShop_Model.at(std::size_t(id));
  switch (row.itemTournamentShopType) {
    case ItemTournamentShopType::Random: return stock().lstHeroFragment.at(std::size_t(id)).Name;
    case ItemTournamentShopType::Fragment: return "fragment-magic";
    case ItemTournamentShopType::Equipment: return row.itemName;
    default: return wordOf(ware.CurrencyTag);
  }
}

class PopupTournamentShop;
class ItemTournamentShop : public Component {
 public:
  PROPS(ItemTournamentShop, Component)
  PROP(Ref<UIFragmentItem>, fragmentItem);
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<TournamentEquipment>, equipmentItem);
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, numberText);
  PROP(Ref<Text>, priceText);
  PROP(Ref<Node>, buttonBuy);
  PROP(Ref<Node>, soldOut);
  // Defined at the end of the file, because PopupTournamentShop is only declared at this point.
  ACTION(ButtonBuy);
  // These three accessors are what fillCell works with: asking for a cell also switches it on, so
  // only the one that suits the ware becomes visible.
  UIFragmentItem& fragment() { return switchedOn(fragmentItem); }
  UIEquipmentItem& equipment() { return switchedOn(equipmentItem); }
  UICurrencyItem& currency() { return switchedOn(currencyItem); }
  void Init(PopupTournamentShop& shop, int id) {
    shop_ = shop;
    id_ = id;
    auto ware = wareOf(id);
    // All cells go dark first, since the accessors only switch on.
    for (Node* cell : {&fragmentItem->node(), &equipmentItem->node(), &currencyItem->node()}) cell->setActive(false);
    fillCell(*ware, *this);
    numberText->node().setActive(false);  // the cell tells it
    // A fragment is titled with its hero, found from name and rarity; other wares carry their
    // reward's own name. The pointer stays null for anything but a fragment.
    auto* part = ware->CurrencyTag == EnumCurrency::Fragment ? ware->ToFragment() : nullptr;
    nameText->set(part ? ownerOf({part->Name, part->RarityType, part->Amount}) : rewardName(*ware));
    Refresh();
  }
  // Also called for every ware after a purchase, because the coins spent may have put other prices
  // out of reach.
  void Refresh() {
    bool isBought = stock().IsBought(id_);
    int price = tables().DB_ItemTournamentShop->lstItemTournamentShop_Model[std::size_t(id_)].priceAncientCoin;
    priceText->set(ToCurrencyString(price));
    // Red when the ware is sold or the coins fall short: with 80 coins a price of 100 is red and
    // one of 80 is white.
    priceText->colour = isBought || player().GetCurrencyValue(EnumCurrency::Ancient_Coin) < price ? "#ff6a6a" : "#ffffff";
    buttonBuy->setActive(!isBought);
    soldOut->setActive(isBought);
  }

 private:
  Ref<PopupTournamentShop> shop_;
  int id_ = 0;
};
REGISTER(ItemTournamentShop)

class PopupTournamentShop : public Popup<> {
 public:
  PROPS(PopupTournamentShop, ScreenController)
  PROP(Ref<Node>, itemParent);
  PROP(PrefabOf<ItemTournamentShop>, itemTemplate);
  ACTION(ButtonRefresh) {
    // The roll's time is remembered when the question opens and compared when the player says yes.
    // If the goods have changed in between, the gems are kept, as the player agreed to replace
    // other goods.
    signal<PopupTournamentQuestion_Signal>().dispatch({[self = Ref<PopupTournamentShop>(this), rolledAt = stock().time] {
      if (stock().time != rolledAt) return;  // new goods have come by themselves meanwhile
      int price = tables().DB_ItemTournamentShop->priceRefresh;
      // Nothing is rolled unless the gems have really been taken.
      if (!player().TrySpend(EnumCurrency::Gem, price)) return toast("Notification/gem_not_enough");
      stock().SetRefreshShop();
      FirebaseHandler::Instance()->GemConsume(LocationKey::Shop_Primitive_Maze, "refresh", price);
      // The new stock is in the saved data by now; only drawing it needs the screen, which may
      // have closed.
      if (self) self->unpack();
    }});
  }
  void propertiesSet() override { unpack(); }

  void OnBuy(int id) {
    int price = tables().DB_ItemTournamentShop->lstItemTournamentShop_Model.at(std::size_t(id)).priceAncientCoin;
    // An early check that spares the player the price question. It does not replace TrySpend
    // below, since the coins may change before the answer.
    if (player().GetCurrencyValue(EnumCurrency::Ancient_Coin) < price) return toast("Tournament/ui_not_enough_ancient");
    // Identifies this set of goods. After a new roll the same id may stand for a different ware.
    auto rolledAt = stock().time;
    askPrice("Tournament/ui_shop_buy_item", EnumCurrency::Ancient_Coin, price, [=, self = Ref<PopupTournamentShop>(this)] {
      // Meanwhile it may have been sold, or other goods have come.
      if (stock().time != rolledAt || stock().IsBought(id)) return;
      if (!player().TrySpend(EnumCurrency::Ancient_Coin, price)) return toast("Tournament/ui_not_enough_ancient");
      // Marked as sold only after the payment has succeeded, and before the reward is shown, so a
      // repeated answer stops at the IsBought test above.
      stock().SetBoughtItem(id);
      sound().play("ui_purchase");
      // The ware is read anew from the stock, which the test of rolledAt has shown to be the set
      // the player chose from.
      auto ware = wareOf(id);
      FirebaseHandler::Instance()->AncientCoinSpend(tellingName(id, *ware));
      signal<RewardX1PopupSignal>().dispatch({ware});
      // Refreshes all the wares and not just this one, since their price colours depend on the
      // coins left.
      if (self) self->refresh();
    });
  }

 private:
  // Builds the whole list from the stock, on opening and after each roll. The order matters: the
  // stock must be filled before the items read it, and the old items must go before new ones are
  // made.
  void unpack() {
    stock().InitListItem(false);
    player().SaveSoon();  // what is offered stays, also after a crash
    itemParent->destroyChildren();
    items_.clear();
    // The loop index becomes the ware's id, so items stand in the order of the table.
    for (int i = 0; i < int(tables().DB_ItemTournamentShop->lstItemTournamentShop_Model.size()); i++) {
      auto& item = itemTemplate.make(*itemParent);
      item.Init(*this, i);
      items_.push_back(&item);
    }
    // When the countdown calls back, new goods are rolled for free and the list is rebuilt, which
    // also sets up the countdown for the next round.
    node().getInChildren<TournamentTimeCoolDownInShop>()->Init([this] {
      stock().SetRefreshShop();
      unpack();
    });
  }
  void refresh() {
    for (auto& item : items_)
      if (item) item->Refresh();
  }
  std::vector<Ref<ItemTournamentShop>> items_;
};
REGISTER(PopupTournamentShop)
void ItemTournamentShop::ButtonBuy() { shop_->OnBuy(id_); }

}  // namespace Game
