#pragma once
// A popup that no scene offers yet. One OPENS line makes it available.
#include "game/tables/db_gifts.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct WatchVideoAdPopupProperties {
  DB_Ads_Free_Gift_Model DB_Model;
  std::function<void(bool wasWatched)> OnWatchCompleted;
};
struct WatchVideoAdPopupSignal : Signal<WatchVideoAdPopupProperties> {};
class WatchVideoAdPopupController : public Window<WatchVideoAdPopupProperties> {
 public:
  PROPS(WatchVideoAdPopupController, ScreenController)
  PROP(Ref<Text>, icon);
  PROP(Ref<Text>, quantity);
  void propertiesSet() override;
};

}  // namespace Game
