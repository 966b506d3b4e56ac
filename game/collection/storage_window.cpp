/*
 * Fills the storage window's lists, detail panels and amount popups from the player's save. A list
 * page rebuilds its keys together with a vector of records in the same order, draws tiles from
 * that vector by index, and passes the chosen record to its detail panel. Detail buttons either
 * act at once, as for crystals and summoning, or dispatch a signal whose popup asks for an amount.
 * The popups then call the functions of storage.h, which do the spending, and show what came of
 * it.
 */
#include "game/collection/storage_window.h"
#include "game/castle/prophecy_cards.h"
#include "game/collection/equipping.h"
#include "game/collection/summon_reward_popup.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/tables/db_prophecy.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/price.h"

namespace Game {
REGISTER(UIStorageItem)
REGISTER(UIHeroFragmentItem)
REGISTER(UIStorageProphecyItem)
REGISTER(StorageItemDetailPanelController)
REGISTER(StorageItemPanelController)
REGISTER(StorageFragmentDetailPanelController)
REGISTER(StorageFragmentPanelController)
REGISTER(StorageEquipmentDetailPanelController)
REGISTER(StorageEquipmentPanelController)
REGISTER(StorageProphecyDetailPanelController)
REGISTER(StorageProphecyPanelController)
REGISTER(StorageWindowController)
REGISTER(OpenChestPopupController)
REGISTER(SellEquipmentPopupController)
REGISTER(SellProphecyPopupController)
OPENS(OpenChestPopupSignal, ScreenIds::OPEN_CHEST_POPUP, inHome)
OPENS(SellEquipmentPopupSignal, ScreenIds::SELL_EQUIPMENT_POPUP, inHome)
OPENS(SellProphecyPopupSignal, ScreenIds::SELL_PROPHECY_CARD_POPUP, inHome)

static PrefsV1::CurrencyPrefs owned(EnumCurrency tag) { return {tag, player().GetCurrencyValue(tag)}; }

// ---- Tiles.
void UIStorageItem::SetData(const PrefsV1::CurrencyPrefs& prefs) {
  UICurrencyItem::SetData(prefs);
  auto* row = tables().DB_Currency->Get(prefs.Tag);
  // Set on each call, as the same tile is filled again for other currencies. A currency without a
  // table row gets the plain background.
  _imgBg->sprite = row && row->Rarity == "Magic" ? _spriteBg2 : _spriteBg1;
}
void UIHeroFragmentItem::SetData(const PrefsV1::HeroFragmentPrefs& stack) {
  showFragment(stack, *_imgFrame, *_imgBg, *_imgArt);
  _tmpQuantity->set(ToCurrencyString(stack.Quantity) + "/" + std::to_string(Global::MaxFragmentSummon));
  // Starts again from empty, so the bar grows each time the tile is filled. Both numbers become
  // floats before dividing, else a stack below the maximum would give 0. The ratio is capped at 1:
  // with a maximum of 50, a stack of 75 gives 1.5 and shows as full.
  _progressbar->value = 0;
  _progressbar->glideTo(std::min(float(stack.Quantity) / float(Global::MaxFragmentSummon), 1.f), 0.3f);
}
void UIStorageProphecyItem::SetData(const PrefsV1::ProphecyCardPrefs& card) {
  auto* row = tables().DB_Prophecy->Get(card.Id);
  // Built from the id and not from the row, so card 7 asks for "icon_7" even when the table has no
  // row and the name stays empty.
  icon->sprite = AtlasManager::Instance().GetProphecyIcon("icon_" + std::to_string(card.Id));
  name->set(row ? translate(row->I2Name) : "");
  count->set(ToCurrencyString(card.Number));
}

// ---- Lists.
void StorageListPanel::created() {
  listView->tapped.add(this, [this](std::size_t entry) {
    // Remembers the key, not the position: positions shift when an entry is used up and the list
    // is loaded again.
    chosen_ = keys_.at(entry);
    listView->refresh();
    showDetail();
  });
}
void StorageListPanel::propertiesSet() {
  // Comes before setCount: the tile callback reads keys_ and, through showTile, the records that
  // load() has just refilled.
  keys_ = load();
  emptyNote->setActive(keys_.empty());
  listView->setCount(keys_.size(), [this](Node& tile, std::size_t entry) {
    showTile(tile, entry);
    tile.need("_selected").setActive(keys_[entry] == chosen_);
  });
  showDetail();
}
void StorageListPanel::showDetail() {
  // Finds the choice again after a reload. With keys a, b, c and c chosen, using up b leaves a, c;
  // the search gives index 1 and the detail still gets c. When the key is gone the detail stays
  // hidden, but chosen_ is kept, so the choice returns with the item.
  auto found = std::find(keys_.begin(), keys_.end(), chosen_);
  detail().hide();
  if (found != keys_.end()) detail().show(recordOf(std::size_t(found - keys_.begin())));
}
// The detail is a screen of its own and has to be hidden along with its list.
void StorageListPanel::hiding() { detail().hide(); }

// ---- Money and materials: what has a place of its own elsewhere is left out.
std::vector<std::string> StorageItemPanelController::load() {
  static constexpr EnumCurrency elsewhere[] = {EnumCurrency::Gold, EnumCurrency::Gem, EnumCurrency::Energy,
                                               EnumCurrency::Hero, EnumCurrency::Fragment};
  std::vector<std::string> keys;
  tags_.clear();
  for (auto& entry : player().CurrenciesPrefs->CurrencyPrefs) {
    // A skipped entry must be left out of both tags_ and keys, or the indexes of the two would no
    // longer agree.
    if (entry.Value <= 0 || std::find(std::begin(elsewhere), std::end(elsewhere), entry.Tag) != std::end(elsewhere))
      continue;
    tags_.push_back(entry.Tag);
    keys.emplace_back(wordOf(entry.Tag));
  }
  return keys;
}
void StorageItemPanelController::showTile(Node& tile, std::size_t entry) {
  // tags_ holds no amounts, so the current one is read from the player whenever the tile is drawn.
  tile.need<UIStorageItem>().SetData(owned(tags_[entry]));
}
void StorageItemDetailPanelController::propertiesSet() {
  auto tag = properties();
  auto* row = tables().DB_Currency->Get(tag);
  item->SetData(owned(tag));
  nameText->set(nameOf(tag));
  description->set(row ? translate("Currency/" + row->Desc) : "");
  // A shard shows exactly one of the two combine buttons: 99 shards give the Off one, 100 the On
  // one. Anything else shows neither.
  bool isShard = crystalOf(tag).has_value(), isEnough = player().GetCurrencyValue(tag) >= ShardsOfCrystal;
  _btnOpenChest->setActive(isBox(tag));
  _btnCombineCrystalOn->setActive(isShard && isEnough);
  _btnCombineCrystalOff->setActive(isShard && !isEnough);
}
void StorageItemDetailPanelController::ButtonOpenChest() { signal<OpenChestPopupSignal>().dispatch(properties()); }
void StorageItemDetailPanelController::OnBtnCombineCrystal() {
  // combineShards decides for itself whether the shards suffice; an empty answer shows no popup.
  if (auto crystal = combineShards(properties())) signal<RewardX1PopupSignal>().dispatch(*crystal);
}

// ---- Fragments.
std::vector<std::string> StorageFragmentPanelController::load() {
  std::vector<std::string> keys;
  stacks_.clear();
  for (auto& stack : player().HeroFragmentsPrefs->HeroFragmentPrefses) {
    if (stack->Quantity <= 0) continue;
    // Shares the save's own record, so tile and detail read its present quantity.
    stacks_.push_back(stack);
    keys.push_back(stack->GroupTitle());
  }
  return keys;
}
void StorageFragmentPanelController::showTile(Node& tile, std::size_t entry) {
  tile.need<UIHeroFragmentItem>().SetData(*stacks_[entry]);
}
void StorageFragmentDetailPanelController::propertiesSet() {
  auto& stack = *properties();
  fragment->SetData(stack);
  nameText->set(fragmentName(stack));
  description->set(translate("Currency/i2_fragment", {{"0", std::to_string(Global::MaxFragmentSummon)}}));
  bool isEnough = stack.Quantity >= Global::MaxFragmentSummon;
  _btnCombineOn->setActive(isEnough);
  _btnCOmbineOff->setActive(!isEnough);
}
void StorageFragmentDetailPanelController::ButtonSummon() {
  if (!isVisible()) return;  // a second tap while it goes
  // Asked here for the sake of the message: summonFromFragments also gives null without a bed, but
  // does not say why.
  if (!hasBeds(1)) return toast("Notification/bag_full");
  auto hero = summonFromFragments(*properties());
  if (!hero) return;
  // Hidden before the reward appears, which also makes the visibility check above stop another
  // tap.
  hide();
  signal<SummonRewardPopupSignal>().dispatch({false, {hero}});
}

// ---- Gear.
std::vector<std::string> StorageEquipmentPanelController::load() {
  std::vector<std::string> keys;
  stacks_ = storedGear();
  for (auto& stack : stacks_) keys.push_back(stack->Id);
  return keys;
}
void StorageEquipmentPanelController::showTile(Node& tile, std::size_t entry) {
  tile.need<UIEquipmentItem>().SetData(stacks_[entry]);
}
void StorageEquipmentDetailPanelController::propertiesSet() {
  // Comes before Database(), which looks up the row of the piece that the tile now holds.
  equipment->SetData(properties());
  if (auto* row = equipment->Database())
    GearTexts{*nameText, *typeText, *requiredLevel, *attributes, *setElements, *setEffects}.show(*row);
}
void StorageEquipmentDetailPanelController::OnClickSell() { signal<SellEquipmentPopupSignal>().dispatch(properties()); }

// ---- Prophecy cards.
std::vector<std::string> StorageProphecyPanelController::load() {
  std::vector<std::string> keys;
  cards_.clear();
  for (auto& card : player().ProphecyPrefs->CardsPrefs) {
    if (card->Number <= 0) continue;
    cards_.push_back(card);
    keys.push_back(std::to_string(card->Id));
  }
  return keys;
}
void StorageProphecyPanelController::showTile(Node& tile, std::size_t entry) {
  tile.need<UIStorageProphecyItem>().SetData(*cards_[entry]);
}
void StorageProphecyDetailPanelController::propertiesSet() {
  auto& shown = *properties();
  card->SetData(shown);
  baseText->set(cardLevelText(shown.Id, shown.Level));
  bonusText->set(cardStarsText(shown.Id, shown.BonusLevel));
}
void StorageProphecyDetailPanelController::sell() { signal<SellProphecyPopupSignal>().dispatch(properties()); }

// ---- The window.
void StorageWindowController::created() {
  _tabView->RegisterClickEvent([this](int index) { OnTabChanged(index); });
}
// Opens the page by way of the tab view, whose click event leads to OnTabChanged.
void StorageWindowController::propertiesSet() { _tabView->SetIndex(_currentTabIndex); }
void StorageWindowController::OnTabChanged(int index) {
  // exchange stores the new index and returns the old one. Going from tab 0 to 2 compares 0 with 2
  // and drops the choice on all pages; tapping tab 2 again compares 2 with 2 and keeps it.
  if (std::exchange(_currentTabIndex, index) != index)
    for (auto* page : pages()) page->forget();
  for (int i = 0; auto* page : pages())
    if (i++ != index) page->hide();
  // at() throws for an index outside 0 to 3.
  auto& page = *pages().at(std::size_t(index));
  page.show();
  // Asked after show(), as isEmpty() depends on the keys the page has loaded. An empty page has
  // its own note instead.
  Rest->setActive(!page.isEmpty());
}
void StorageWindowController::disabled() {
  for (auto* page : pages()) page->hide();
}

// ---- How many of them?
void OpenChestPopupController::propertiesSet() {
  auto boxes = owned(properties());
  title->set(nameOf(boxes.Tag));
  item->SetData(boxes);
  choice->ask(boxes.Value, 0, [this](int count) {
    display->set(choice->text());
    // The count can be 0 here, and then there is nothing to open.
    openButton->interactable = count > 0;
  });
}
void OpenChestPopupController::ButtonOpen() {
  if (!isVisible()) return;  // a second tap while it goes
  auto found = openBoxes(properties(), choice->chosen());
  // When nothing was opened the popup stays as it is.
  if (!found) return;
  close();
  signal<RewardPopupSignal>().dispatch(*found);
}

void SellEquipmentPopupController::propertiesSet() {
  equipment->SetData(pieceOf(properties()->Id));
  auto* row = equipment->Database();
  // The price is captured by value because the callback runs after this method has returned. At a
  // price of 40, a count of 3 shows 120; without a row the price is 0.
  choice->ask(properties()->StackCount, 1, [this, price = row ? row->SellPrice : 0](int count) {
    amountText->set(choice->text());
    goldText->set(ToCurrencyString(price * count));
  });
}
void SellEquipmentPopupController::OnClickSell() {
  // A popup already closing yields an empty Prize, so one check below covers both a second tap and
  // a refused sale.
  auto gold = isVisible() ? sellGear(properties()->Id, choice->chosen()) : Prize();
  if (!gold) return;
  close();
  signal<RewardX1PopupSignal>().dispatch(*gold);
}

void SellProphecyPopupController::propertiesSet() {
  auto& sold = *properties();
  card->SetData(sold.Id, {EnumCurrency::Prophecy_Card, sold.Number});
  choice->ask(sold.Number, 1, [this](int count) {
    amountText->set(choice->text());
    // Each copy gives one fragment, so the count is also the yield: 5 copies show 5.
    fragmentText->set(ToCurrencyString(count));
  });
}
void SellProphecyPopupController::sell() {
  auto fragments = isVisible() ? sellCards(properties()->Id, choice->chosen()) : Prize();
  if (!fragments) return;
  close();
  signal<RewardX1PopupSignal>().dispatch(*fragments);
}

}  // namespace Game
