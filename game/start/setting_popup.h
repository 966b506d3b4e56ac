#pragma once
// Sound, language, links, and a hidden switch for the log.
#include "game/ui/scene_screens.h"

namespace Game {

struct SettingPopupSignal : Signal<> {};

class SettingPopupController : public Popup<> {
 public:
  PROPS(SettingPopupController, ScreenController)
  PROP(Ref<Node>, _muteMusic);
  PROP(Ref<Node>, _muteSound);

  ACTION(ButtonMusic);
  ACTION(ButtonSound);
  ACTION(ButtonRateUs);
  ACTION(ButtonFeedback);
  ACTION(ButtonGiftcode);  // the privacy page: the name is older than what it does
  ACTION(ButtonMoreGames);
  ACTION(ButtonFanpage);
  ACTION(ButtonGroup);
  ACTION(ButtonInfomation);
  ACTION(ButtonLanguage);
  ACTION(ButtonBackup);
  ACTION(OnClickLogger);
  void propertiesSet() override { showMarks(); }

 private:
  void showMarks();
  Routine lookAtFirstCopy();
  void GetDataServer(bool mayRegister = true);
  void RegisterUser();
  int _countClick = 0;
  bool _isEnableLogger = false;
};

}  // namespace Game
