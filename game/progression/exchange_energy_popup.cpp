// Energy for gems: as much as fits under the cap.
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/save/player_limits.h"
#include "game/services/firebase_handler.h"
#include "game/ui/amount_chooser.h"
#include "game/ui/toast_panel.h"

namespace Game {

class ExchangeEnergyPopupController : public Popup<> {
 public:
  PROPS(ExchangeEnergyPopupController, ScreenController)
  PROP(Ref<AmountChooser>, Choice);
  PROP(Ref<Text>, countText);
  PROP(Ref<Text>, gemText);
  PROP(Ref<Text>, energyText);
  PROP(Ref<Button>, Exchange);  // rests until something is chosen
  ACTION(ButtonExchange);

  void created() override {
    signal<CurrencySignal>().add(this,
                                 [this](EnumCurrency tag) {  // some comes back by itself, much while the machine sleeps
                                   if (tag == EnumCurrency::Energy && isVisible()) ask(Choice->chosen());
                                 });
  }
  void propertiesSet() override { ask(0); }

 private:
  void ask(int first) {
    Choice->ask(Global::MaxEngergy() - player().GetCurrencyValue(EnumCurrency::Energy), first, [this](int energy) {
      countText->set(Choice->text());
      int gems = gemsPerUnit * std::max(energy, 1);  // the rate, until something is chosen
      gemText->set(ToCurrencyString(gems));
      gemText->colour = player().GetCurrencyValue(EnumCurrency::Gem) < gems ? "lacking" : "";
      energyText->set(ToCurrencyString(std::max(energy, 1)));
      Exchange->interactable = energy > 0;
    });
  }
  static constexpr int gemsPerUnit = 2;
};
REGISTER(ExchangeEnergyPopupController)

void ExchangeEnergyPopupController::ButtonExchange() {
  if (!isVisible()) return;  // a second tap while it goes
  int energy = Choice->chosen(), gems = gemsPerUnit * energy;
  if (!player().TrySpend(EnumCurrency::Gem, gems)) return toast("Notification/gem_not_enough");
  FirebaseHandler::Instance()->GemConsume(LocationKey::Shop_Energy, "Energy", gems);
  close();
  player().SetCurrency(EnumCurrency::Energy, energy);
  toast("Notification/exchange_energy_number", {{"0", ToCurrencyString(energy)}});
}

}  // namespace Game
