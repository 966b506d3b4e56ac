#pragma once
// Give the player something and show it. Nobody else credits these lines:
//   signal<RewardPopupSignal>().dispatch({rewards});          a list          ..., true, "win_reward"}: may be doubled
//   signal<RewardX1PopupSignal>().dispatch({line});           one thing
#include "engine/templates/template.h"
#include "engine/tree/schedule.h"
#include "game/save/vip_controller.h"
#include "game/tables/reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/hero_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

// What both know of their opening.
struct RewardRecord : WindowProperties {
  RewardRecord(std::vector<RewardLine> lines, bool isRewardX2, std::string_view placementId)
      : Rewards(std::move(lines)), IsRewardX2(isRewardX2), PlacementId(placementId) {}
  std::vector<RewardLine> Rewards;
  bool IsRewardX2;  // offers to double the money for a short break
  std::string PlacementId;
  bool isCredited = false;                                  // a popup that comes back shows them again, no more
  std::vector<std::shared_ptr<PrefsV1::HeroPrefs>> heroes;  // the new one of each line, or none
  void credit();
};
struct RewardPopupProperties : RewardRecord {
  RewardPopupProperties(std::vector<RewardLine> rewards, bool isRewardX2 = false, std::string_view placementId = {})
      : RewardRecord(std::move(rewards), isRewardX2, placementId) {}
};
struct RewardX1PopupProperties : RewardRecord {
  RewardX1PopupProperties(RewardLine model, bool isRewardX2 = false, std::string_view placementId = {})
      : RewardRecord({std::move(model)}, isRewardX2, placementId) {}
};
// The player's from now on, for popups that open later:   auto prize = credited(RewardX1PopupProperties(line));
template <class Record> Record credited(Record record) {
  record.credit();
  return record;
}
struct RewardPopupSignal : Signal<RewardPopupProperties> {};
struct RewardX1PopupSignal : Signal<RewardX1PopupProperties> {};
// A counter of the home scene waits until the reward was taken, and flew there from the middle of the screen.
struct RewardShownSignal : Signal<EnumCurrency, int> {};
struct RewardTakenSignal : Signal<EnumCurrency, int> {};

class BaseRewardPopup : public Popup<RewardRecord> {
 public:
  PROPS(BaseRewardPopup, ScreenController)
  PROP(Ref<Node>, btnDouble);
  PROP(Ref<Node>, clickArea);
  PROP(Ref<LocalizedText>, closeLabel);
  ACTION(takeDouble);
  void propertiesSet() override;
  void hiding() override;

 protected:
  virtual void clear() = 0;
  virtual void showLine(const DB_Reward_Model_Base& line, const std::shared_ptr<PrefsV1::HeroPrefs>& newHero) = 0;
  virtual Node& closeButton() = 0;

 private:
  JobHandle closeLater_;
  bool isShown_ = false;
};

class RewardPopupController : public BaseRewardPopup {
 public:
  PROPS(RewardPopupController, BaseRewardPopup)
  PROP(Ref<Node>, cellParent);
  PROP(PrefabOf<UIRewardItem>, cellReward);
  PROP(PrefabOf<UIHeroItem>, cellHero);
  PROP(PrefabOf<UIFragmentItem>, cellFragment);
  PROP(PrefabOf<UIEquipmentItem>, cellEquipment);
  PROP(PrefabOf<UISpecialTicketItem>, cellTicket);
  PROP(PrefabOf<UIProphecyCardRewardItem>, cellCard);
  PROP(Ref<Node>, tapToClose);
  PROP(Ref<Node>, laurel);  // round a single prize

 private:
  void clear() override { cellParent->destroyChildren(); }
  void showLine(const DB_Reward_Model_Base& line, const std::shared_ptr<PrefsV1::HeroPrefs>& newHero) override;
  Node& closeButton() override { return *tapToClose; }
};

class RewardX1PopupController : public BaseRewardPopup {
 public:
  PROPS(RewardX1PopupController, BaseRewardPopup)
  PROP(Ref<UICurrencyItem>, currencyCell);
  PROP(Ref<UIHeroItem>, heroCell);
  PROP(Ref<UIFragmentItem>, fragmentCell);
  PROP(Ref<UIEquipmentItem>, equipmentCell);
  PROP(Ref<UISpecialTicketItem>, ticketCell);
  PROP(Ref<UIProphecyCardRewardItem>, prophecyCell);
  PROP(Ref<Node>, noThanks);

 private:
  void clear() override;
  void showLine(const DB_Reward_Model_Base& line, const std::shared_ptr<PrefsV1::HeroPrefs>& newHero) override;
  Node& closeButton() override { return *noThanks; }
};

// The gifts of new VIP levels.
class GiftVipRewardPopupController : public Popup<GiftVipRewardPopupProperties> {
 public:
  PROPS(GiftVipRewardPopupController, ScreenController)
  PROP(Ref<LocalizedText>, welcome);
  PROP(Ref<Image>, Crest);
  PROP(Ref<Node>, rewardList);
  PROP(PrefabOf<UICurrencyItem>, cellCurrency);
  PROP(PrefabOf<UIFragmentItem>, cellFragment);
  PROP(PrefabOf<UIEquipmentItem>, cellEquipment);
  ACTION(confirm);
  void propertiesSet() override;
};

}  // namespace Game
