#pragma once
// The wallet of the running game beside that of the copy on the server: to save this one there, or to go on from that one.
// Opened after the copy was fetched (api_mgr.h).
#include "game/save/user_data.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct ProfilePopupSignal : Signal<> {};

class UICurrencyProfileItem : public UICurrencyItem {
 public:
  PROPS(UICurrencyProfileItem, UICurrencyItem)
};
class UICurrencyProfile : public Component {  // what lies in a wallet
 public:
  PROPS(UICurrencyProfile, Component)
  PROP(Ref<Node>, parent);
  PROP(PrefabOf<UICurrencyProfileItem>, row);
  void SetData(const std::vector<PrefsV1::CurrencyPrefs>& wallet);
  void Clear() { parent->destroyChildren(); }
};

class ProfilePopupController : public Popup<> {
 public:
  PROPS(ProfilePopupController, ScreenController)
  PROP(Ref<UICurrencyProfile>, _localProfile);
  PROP(Ref<UICurrencyProfile>, _serverProfile);
  PROP(Ref<Text>, _tmpUserId);
  ACTION(copy);
  ACTION(save);
  ACTION(load);
  void propertiesSet() override;

 private:
  void upload();
  static void takeCopy();
};

}  // namespace Game
