#pragma once
// The player's copy of the whole progress, beside the running one: to keep this state, or to go back to that one.
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct ProfilePopupSignal : Signal<> {};
bool isProfileKept();   // there is a copy: the player has asked for one
bool keepProfile();     // makes it, of the present state
void takeKeptProfile();  // back to the copy, which goes on in its own first scene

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
  void storeCopy();
};

}  // namespace Game
