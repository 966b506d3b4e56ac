#pragma once
// More beds for heroes, for gems:
//   signal<ExpandInventoryPopupSignal>().dispatch({ExpandType::HeroBag, [this] { showSlots(); }});
#include "game/ui/amount_chooser.h"
#include "game/ui/scene_screens.h"

namespace Game {

enum class ExpandType : std::int32_t { Storage, HeroBag };
struct ExpandInventoryPopupProperties {
  Game::ExpandType ExpandType;
  std::function<void()> OnExpandSuccess;
};
struct ExpandInventoryPopupSignal : Signal<ExpandInventoryPopupProperties> {};

class ExpandInventoryPopupController : public Popup<ExpandInventoryPopupProperties> {
 public:
  PROPS(ExpandInventoryPopupController, ScreenController)
  PROP(Ref<AmountChooser>, Amount);
  PROP(Ref<Text>, amountText);
  PROP(Ref<Text>, costText);
  PROP(Ref<Button>, Expand);  // rests until something is chosen
  ACTION(ButtonExpand);
  void propertiesSet() override;
};

}  // namespace Game
