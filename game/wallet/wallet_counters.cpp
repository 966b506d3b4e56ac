/*
 * Keeps the currency counters on screen in step with the player's purse. A counter registers
 * itself in its first frame, listens for CurrencySignal while enabled and reads the value afresh
 * at each signal. While a WalletCurtain lives, the ordinary counters skip updates, and the last
 * curtain to go sends the signals again. Tickets of the summon event have a counter of their own,
 * which reads another value and does not heed curtains.
 */
#include "game/wallet/wallet_counters.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/ui/colours.h"
#include "game/ui/routes.h"
#include "game/ui/tester.h"

namespace Game {
REGISTER(UICurrencyComm)
REGISTER(UITicketComm)

void UICurrencyComm::firstFrame() {
  // The lookup makes an empty entry for a new currency; a later counter of the same currency
  // leaves the holder in place.
  auto& counter = player().UiCurrencyComms[_tag];
  if (!counter) counter = this;  // the first one that is still there
}
void UICurrencyComm::enabled() {
  listening_ = signal<CurrencySignal>().add(this, [this](EnumCurrency tag) { OnUpdateCurrency(tag); });
  // Signals sent while the counter was disabled were missed, so it reads the value once now.
  OnUpdateCurrency(_tag);
}
void UICurrencyComm::disabled() { listening_.remove(); }
void UICurrencyComm::OnUpdateCurrency(EnumCurrency tag) {
  // A skipped update is not stored; ~WalletCurtain makes up for it.
  if (tag != _tag || WalletCurtain::count() > 0) return;
  int value = player().GetCurrencyValue(tag);
  _tmpCurrency->set(tag == EnumCurrency::Energy ? ToCurrencyString(value) + "/" + ToCurrencyString(Global::MaxEngergy())
                                                : ToCurrencyString(value));
}
int& WalletCurtain::count() {
  struct Count {
    int value = 0;
  };
  // The number lives in the current Runtime, so one runtime's curtains do not hold the counters of
  // another.
  return Runtime::current().state<Count>().value;
}
WalletCurtain::WalletCurtain() { ++count(); }
WalletCurtain::~WalletCurtain() {
  // The count falls first in any case. Of two nested curtains only the second to end goes on, and
  // only while there is save data to read.
  if (--count() > 0 || !GameData::HasInstance()) return;
  for (auto& [tag, counter] : player().UiCurrencyComms) signal<CurrencySignal>().dispatch(tag);
  // These three are signalled even when no counter is registered under them.
  for (auto tag : {EnumCurrency::Gold, EnumCurrency::Gem, EnumCurrency::Energy}) signal<CurrencySignal>().dispatch(tag);
}
void UICurrencyComm::OnAddMore() {
  if (Tester::HasInstance() && _tag != EnumCurrency::Energy) {
    bool isScroll = _tag == EnumCurrency::Normal_Summon_Scroll || _tag == EnumCurrency::Premium_Summon_Scroll;
    player().SetCurrency(_tag, isScroll ? 99 : 9999);
  }
  auto shop = [](int tab) { signal<ShopWindowSignal>().dispatch({tab}); };
  switch (_tag) {
    case EnumCurrency::Gold: return shop(0);
    case EnumCurrency::Gem: return shop(1);
    case EnumCurrency::Platinum_Crystal:
    case EnumCurrency::Titanium_Crystal:
    case EnumCurrency::Normal_Summon_Scroll:
    case EnumCurrency::Premium_Summon_Scroll: return shop(2);
    case EnumCurrency::Energy:
      // With full energy the tap does nothing.
      if (player().GetCurrencyValue(_tag) < Global::MaxEngergy()) signal<ExchangeEnergyPopupSignal>().dispatch();
      return;
    default: return;
  }
}

void UITicketComm::enabled() {
  auto& guest = player().EventSummonPrefs->Week;  // each has tickets of her own
  if (!guest.empty()) _tmpIcon->set(inlineIcon(guest));
  auto update = [this](EnumCurrency tag) {
    // The count comes from the event's own record, so a counter set to another currency stays
    // unchanged.
    if (tag == _tag && tag == EnumCurrency::Special_Ticket)
      _tmpCurrency->set(ToCurrencyString(player().EventSummonPrefs->TicketPrefs.Value));
  };
  listening_ = signal<CurrencySignal>().add(this, update);
  update(_tag);
}
void UITicketComm::OnAddMore() { signal<EventSummonPurchasePopupSignal>().dispatch(); }

}  // namespace Game
