/*
 * Turns reward lines into changes of the player's records, chosen by currency tag. CreditRewards()
 * sends each line through CreditReward(), which contains failures, changes the record that fits
 * and then asks for a save. The helpers for equipment and cards check the tables and fail on
 * unknown ids.
 */
#include "game/save/rewards.h"
#include "game/save/game_data.h"
#include "game/save/records/event_summon_prefs.h"
#include "game/save/records/hero_prefs.h"
#include "game/save/records/prophecy_prefs.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/tables/db_prophecy.h"

namespace Game {

static void creditEquipment(const DB_Reward_Equipment_Model& line) {
  // The table supplies the type of the piece, so an unknown item fails here, before the storage is
  // touched.
  auto* row = tables().DB_Items->Get(line.ItemId);
  if (!row) fail("there is no item \"" + line.ItemId + "\"");
  auto piece = std::make_shared<PrefsV1::EquipmentPrefs>(line.ItemId, row->EquipmentType);
  player().EquipmentsPrefs->AddItem(piece, line.Amount);
}
static void creditCard(const DB_Reward_Prophecy_Card_Model& line) {
  auto& cards = *player().ProphecyPrefs;
  auto card = cards.GetCard(line.ProphecyId);
  // Only a card that the player lacks is checked against the table. It joins the list first and
  // then gets its number like a card already owned.
  if (!card) {
    if (!tables().DB_Prophecy->Get(line.ProphecyId)) fail("there is no card " + std::to_string(line.ProphecyId));
    card = cards.CardsPrefs.emplace_back(std::make_shared<PrefsV1::ProphecyCardPrefs>(line.ProphecyId));
  }
  card->Number = addAmounts(card->Number, line.Amount);
}

std::shared_ptr<PrefsV1::HeroPrefs> CreditReward(const DB_Reward_Model_Base& reward) {
  // Stays null for each tag but Hero.
  std::shared_ptr<PrefsV1::HeroPrefs> hero;
  contained("A reward", [&] {
    auto& data = player();
    switch (reward.CurrencyTag) {
      case EnumCurrency::Hero:
        if (auto* line = reward.ToHero())
          data.HeroBagPrefs->Add(hero = data.GenerateHeroPrefs(line->Name, 1, line->RarityType));
        break;
      case EnumCurrency::Fragment:
        if (auto* line = reward.ToFragment()) data.SetFragment(line->Name, line->RarityType, line->Amount);
        break;
      case EnumCurrency::Equipment:
        if (auto* line = reward.ToEquipment()) creditEquipment(*line);
        break;
      // Tickets live in the event's record and not in the wallet, so the signal is sent from here.
      case EnumCurrency::Special_Ticket: {
        int& tickets = data.EventSummonPrefs->TicketPrefs.Value;
        tickets = addAmounts(tickets, reward.Amount);
        signal<CurrencySignal>().dispatch(EnumCurrency::Special_Ticket);
        break;
      }
      case EnumCurrency::Prophecy_Card:
        if (auto* line = reward.ToProphecyCard()) creditCard(*line);
        break;
      default: data.SetCurrency(reward.CurrencyTag, reward.Amount);
    }
    // Not reached when crediting failed above.
    data.SaveSoon();
  });
  return hero;
}
// Each line is contained on its own: a bad one does not stop those after it. Null lines are passed
// over.
void CreditRewards(const std::vector<RewardLine>& rewards) {
  for (auto& line : rewards)
    if (line) CreditReward(*line);
}

}  // namespace Game
