#pragma once
// Free gifts: for signing in, for short breaks, for a visit to the makers' pages; and codes that the server knows.
#include "engine/ui/ui.h"
#include "game/tables/reward.h"
#include "game/ui/my_button.h"
#include "game/ui/routes.h"

namespace Game {

// "[Gem;100],[Hero;1;Kai;Epic]": all of it, or nothing when anything in it does not exist.
std::vector<RewardLine> readCodeRewards(std::string_view text);

class FreeRewardPopupController : public Popup<> {
 public:
  PROPS(FreeRewardPopupController, ScreenController)
  PROP(Ref<Node>, adsReward);
  PROP(Ref<Text>, adsRewardText);
  PROP(Ref<MyButton>, adsButton);
  PROP(Ref<Text>, adsButtonText);
  PROP(Ref<Text>, connectText);
  PROP(Ref<Node>, connectSection);
  PROP(Ref<Node>, codeSection);
  PROP(Ref<Input>, codeInput);
  PROP(Ref<Text>, connectButtonText);
  PROP(Ref<Text>, fanpageText);
  PROP(Ref<Node>, fanpageReward);
  PROP(Ref<Text>, fanpageButtonText);
  PROP(Ref<Node>, groupReward);
  ACTION(ButtonBack) { close(); }
  ACTION(OnButtonAds);
  ACTION(OnButtonConnect);
  ACTION(OnBtnFanpage);
  ACTION(OnBtnGroup);
  void created() override;
  void propertiesSet() override;

 private:
  void showAds();
  void EnterGiftCode(const std::string& code);
};

struct CommunityCompleteSignal : Signal<> {};  // a first visit was paid
class CommunityRewardPopupController : public Popup<> {
 public:
  PROPS(CommunityRewardPopupController, ScreenController)
  PROP(Ref<Node>, fanpageButton);
  PROP(Ref<Node>, groupButton);
  ACTION(OnBtnFanpage);
  ACTION(OnBtnGroup);
  void propertiesSet() override;
};

}  // namespace Game
