// Energy for gems: as much as fits under the cap.
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/ui/toast_panel.h"

namespace Game {

class ExchangeEnergyPopupController : public Popup<> {
 public:
  PROPS(ExchangeEnergyPopupController, ScreenController)
  PROP(Ref<Slider>, slider);
  PROP(Ref<Text>, countText);
  PROP(Ref<Text>, gemText);
  PROP(Ref<Text>, energyText);
  ACTION(OnSliderValueChanged, float value) {
    currentValue = int(std::nearbyint(float(maxValue) * value));
    showChoice();
  }
  ACTION(ButtonAdd) { step(currentValue < maxValue); }
  ACTION(ButtonSub) { step(-(currentValue > 0)); }
  ACTION(ButtonExchange);

  void propertiesSet() override {
    currentValue = 0;
    maxValue = std::max(0, Global::MaxEngergy() - GameData::Instance()->GetCurrencyValue(EnumCurrency::Energy));
    slider->value = 0;
    countText->set("0/" + std::to_string(maxValue));
    gemText->set(std::to_string(gemsPerUnit));  // the rate, until something is chosen
    energyText->set("1");
  }

 private:
  static constexpr int gemsPerUnit = 2;
  void step(int by) {
    if (by == 0) return;
    currentValue += by;
    slider->value = float(currentValue) / float(maxValue);
    showChoice();
  }
  void showChoice() {
    countText->set(std::to_string(currentValue) + "/" + std::to_string(maxValue));
    gemText->set(std::to_string(gemsPerUnit * currentValue));
    energyText->set(std::to_string(currentValue));
  }
  int currentValue = 0, maxValue = 0;
};
REGISTER(ExchangeEnergyPopupController)

void ExchangeEnergyPopupController::ButtonExchange() {
  if (!isVisible()) return;  // a second tap while it goes
  int gems = gemsPerUnit * currentValue;
  if (!GameData::Instance()->TrySpend(EnumCurrency::Gem, gems)) return toast("Notification/gem_not_enough");
  FirebaseHandler::Instance()->GemConsume(LocationKey::Shop_Energy, "Energy", gems);
  GameData::Instance()->SetCurrency(EnumCurrency::Energy, currentValue);
  toast("Notification/exchange_energy_number", {{"0", std::to_string(currentValue)}});
  close();
}

}  // namespace Game
