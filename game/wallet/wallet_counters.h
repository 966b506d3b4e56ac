#pragma once
// A currency in a bar: how much the player has, always up to date, with a way to more.
#include "engine/ui/ui.h"
#include "game/prelude.h"
#include "game/tables/keys/enum_currency.h"

namespace Game {

class UICurrencyComm : public Component {
 public:
  PROPS(UICurrencyComm, Component)
  PROP(EnumCurrency, _tag) = EnumCurrency::Gold;
  PROP(Ref<Text>, _tmpCurrency);
  PROP(Maybe<Ref<Node>>, _placeHolder);  // where coins fly to
  ACTION(OnAddMore);
  Node* PlaceHolder() const { return _placeHolder; }
  void firstFrame() override;
  void enabled() override;
  void disabled() override;

 private:
  void OnUpdateCurrency(EnumCurrency tag);
  Connection listening_;
};

// As long as one of these lives, the counters keep what they show: the player owns something already, but shall be
// surprised.
class WalletCurtain {
 public:
  WalletCurtain();
  ~WalletCurtain();
  WalletCurtain(const WalletCurtain&) = delete;
  static int& count();
};

class UITicketComm : public Component {  // tickets of the summon event
 public:
  PROPS(UITicketComm, Component)
  PROP(EnumCurrency, _tag) = EnumCurrency::Special_Ticket;
  PROP(Ref<Text>, _tmpCurrency);
  PROP(Ref<Text>, _tmpIcon);
  ACTION(OnAddMore);
  void enabled() override;
  void disabled() override { listening_.remove(); }

 private:
  Connection listening_;
};

}  // namespace Game
