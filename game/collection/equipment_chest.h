#pragma once
// Chests full of gear, one or ten at once. Whoever took the price dispatches this in the same go; the pieces are the
// player's from then on, however long the chest takes to open:
//   signal<GachaEquipmentPopupSignal>().dispatch({GachaType::Golden_10});
#include "game/tables/reward.h"
#include "game/ui/scene_screens.h"

namespace Game {

enum class GachaType : std::int32_t { Silver_1, Silver_10, Golden_1, Golden_10 };
struct GachaEquipmentPopupProperties : WindowProperties {
  GachaEquipmentPopupProperties(GachaType type) : Type(type) {}
  GachaType Type;
  std::function<void()> showPieces;  // once, when it is open
};
struct GachaEquipmentPopupSignal : Signal<GachaEquipmentPopupProperties> {};

std::vector<RewardLine> drawChest(GachaType type);  // ten bring an eleventh from the better pool

class GachaEquipmentPopupController : public Popup<GachaEquipmentPopupProperties> {
 public:
  PROPS(GachaEquipmentPopupController, ScreenController)
  PROP(Ref<Figure>, _chestSkeleton);
  PROP(Ref<Effect>, burst);
  PROP(Ref<Node>, _clickArea);
  ACTION(OnClickOpenChest);
  void created() override;
  void propertiesSet() override;
  void hiding() override;

 private:
  bool isGolden() const { return properties().Type >= GachaType::Golden_1; }
};

}  // namespace Game
