// One day of a calendar laid out by weekdays; today's stands out. It follows the clock on the wall, as people do.
#include "engine/globals/time.h"
#include "engine/ui/ui.h"
#include "game/prelude.h"

namespace Game {

class UIDayOfWeek : public Component {
 public:
  PROPS(UIDayOfWeek, Component)
  PROP(int, _day) = 0;  // 0 is Sunday
  PROP(Ref<LocalizedText>, _tmpDay);
  PROP(Ref<Image>, _imgDayBg);
  PROP(Sprite, _spriteDayOn);
  PROP(Sprite, _spriteDayOff);
  void firstFrame() override {
    static constexpr const char* names[] = {"sunday", "monday", "tuesday", "wednesday", "thursday", "friday", "saturday"};
    _imgDayBg->sprite = localNow().weekday() == _day ? _spriteDayOn : _spriteDayOff;
    if (_day >= 0 && _day < 7) _tmpDay->setTerm(std::string("Common/") + names[_day]);
  }
};
REGISTER(UIDayOfWeek)

}  // namespace Game
