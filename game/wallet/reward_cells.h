#pragma once
// A reward in the cell that fits it. `cells` brings the widgets, made or switched on when they are asked for:
//   struct { UICurrencyItem& currency() { return template.make(*list); } ... } cells;      and as many as can come there of
//   fillCell(line, cells);                                  fragment(), equipment(), hero(), ticket(), card()
// Fragments without a cell of their own are shown as a currency.
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/hero_item.h"

namespace Game {

using ShownHero = std::shared_ptr<PrefsV1::HeroPrefs>;
ShownHero heroOf(const DB_Reward_Model_Base& line);  // only to be looked at: nobody owns it. None: the line is no hero's

std::string rewardName(const DB_Reward_Model_Base& line);  // "Gems", "Kana", "Epic Fragment"

template <class T> T& switchedOn(const Ref<T>& cell) {  // for screens that have one cell of each kind
  cell->node().setActive(true);
  return *cell;
}

template <class Cells> void fillCell(const DB_Reward_Model_Base& line, const ShownHero& hero, Cells& cells) {
  PrefsV1::CurrencyPrefs amount{line.CurrencyTag, line.Amount};
  switch (line.CurrencyTag) {
    case EnumCurrency::Hero:
      if constexpr (requires { cells.hero(); })
        if (hero) cells.hero().SetData(hero);
      break;
    case EnumCurrency::Fragment:
      if constexpr (requires { cells.fragment(); }) {
        if (auto* fragment = line.ToFragment())
          cells.fragment().SetData(
              std::make_shared<PrefsV1::HeroFragmentPrefs>(fragment->Name, fragment->RarityType, line.Amount));
      } else if constexpr (requires { cells.currency(); }) cells.currency().SetData(amount);
      break;
    case EnumCurrency::Equipment:
      if constexpr (requires { cells.equipment(); })
        if (auto* piece = line.ToEquipment())
          if (tables().DB_Items->Get(piece->ItemId)) cells.equipment().SetData(pieceOf(piece->ItemId, line.Amount));
      break;
    case EnumCurrency::Special_Ticket:
      if constexpr (requires { cells.ticket(); })
        if (auto* ticket = line.ToSpecialTicket()) cells.ticket().SetData({ticket->TicketName, line.Amount});
      break;
    case EnumCurrency::Prophecy_Card:
      if constexpr (requires { cells.card(); })
        if (auto* card = line.ToProphecyCard()) cells.card().SetData(card->ProphecyId, amount);
      break;
    default:
      if constexpr (requires { cells.currency(); }) cells.currency().SetData(amount);
  }
}
template <class Cells> void fillCell(const DB_Reward_Model_Base& line, Cells& cells) {
  fillCell(line, line.CurrencyTag == EnumCurrency::Hero ? heroOf(line) : nullptr, cells);
}

}  // namespace Game
