#pragma once
// The top of the home scene: the player's VIP level, the gifts that come back each day, the way between adventure and realm,
// and shortcuts.
#include "game/ui/scene_screens.h"

namespace Game {

struct OnValanRealm : Signal<bool> {};  // the realm is shown instead of the map

class TopPanelController : public Panel<> {
 public:
  PROPS(TopPanelController, ScreenController)
  using Faces = std::vector<Sprite>;  // 0: its side is shown, 1: the other one
  PROP(Ref<Text>, _tmpUserId);
  PROP(Ref<Text>, _tmpVipLevel);
  PROP(Ref<Text>, _tmpVipPoint);
  PROP(Ref<ProgressBar>, _vipProgress);
  PROP(Ref<Image>, VipIcon);
  PROP(Ref<Node>, Region);  // the name of what the map shows
  PROP(Ref<Node>, _btnLuckyWheel);
  PROP(Ref<Node>, _btnDailyLogin);
  PROP(Ref<Node>, _btnExpandDown);
  PROP(Ref<Node>, _btnExpandUp);
  PROP(Ref<Node>, _starterPackage);
  PROP(Ref<Node>, _firstPurchasePackage);
  PROP(Ref<Node>, _btnGiftVIP);
  PROP(Ref<Node>, _btnGiftPackGem);
  PROP(Ref<Node>, _btnGiftPackGemWeekly);
  PROP(Ref<Node>, _btnGiftAds);
  PROP(Ref<Node>, _btnGiftSocial);
  PROP(Ref<Image>, imgButtonSun);
  PROP(Ref<Image>, imgButtonMoon);
  PROP(Faces, sprSuns);
  PROP(Faces, sprMoons);

  ACTION(OnButtonGiftVIP);
  ACTION(OnButtonGiftPackGem);
  ACTION(OnButtonGiftPackGemWeekly);
  ACTION(OnButtonGiftAds);
  ACTION(OnButtonValanRealmMode);
  ACTION(OnButtonAdventureMode);
  ACTION(ButtonExpandDown) { expand(true); }
  ACTION(ButtonExpandUp) { expand(false); }
  ACTION(OnButtonCopyId);
  ACTION(OnButtonFiftcode);
  ACTION(ButtonBounty);
  ACTION(ButtonLuckyWheel);
  ACTION(ButtonDailyLogin);
  ACTION(ButtonSetting);
  ACTION(OnButtonGiftSocial);
  ACTION(OnButtonGiftFree);
  ACTION(ButtonFirstPurchase);
  ACTION(ButtonStarterPack);
  ACTION(ButtonGiftPack);
  ACTION(ButtonPrimitiveHero);
  ACTION(ButtonVip);
  ACTION(OnButtonNoviceGift);

  void created() override;
  void propertiesSet() override;
  void languageChanged() override { SetupVipBase(); }
  void firstFrame() override;

 private:
  void SetupVipBase();
  void ShowAdventureMode(bool value);
  void showClaims();
  void expand(bool on);
};

}  // namespace Game
