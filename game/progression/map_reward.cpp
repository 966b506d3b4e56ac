/*
 * Hands out a stage's prize and shows it in a chest. takeMapReward credits the prize at once, so
 * the popup is display only and closing it early loses nothing. In the popup a tap or the back key
 * moves through three states: closed chest, opening chest, prize shown. The end of the chest's
 * animation leads to the prize as well, and OpenReward lets only the first of the two through.
 */
#include "game/progression/map_reward.h"
#include "engine/figures/effect.h"
#include "engine/figures/figure.h"
#include "engine/platform/sound.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/reveal.h"
#include "game/ui/scene_screens.h"
#include "game/wallet/reward_cells.h"

namespace Game {

const DB_Map_Reward_Model* takeMapReward(int stageNumber) {
  auto* row = tables().DB_Map_Reward->Get(stageNumber);
  auto* entry = findBy(player().MapRewardPrefs->StageRewardPrefs, &PrefsV1::StageRewardPrefs::StageNumber, stageNumber);
  // The exchange comes last, so the entry is marked only when row and entry both exist. It is
  // marked before the credit, and a second call for the same stage gets null.
  if (!row || !entry || std::exchange(entry->IsReceived, true)) return nullptr;
  CreditReward(*row->Reward_Model);
  return row;
}

class MapRewardPopupController : public Window<MapRewardPopupProperties> {
 public:
  PROPS(MapRewardPopupController, ScreenController)
  PROP(Ref<Node>, ribbon);
  PROP(Ref<Node>, chestRoot);
  PROP(Ref<Figure>, chestGraphic);
  PROP(Ref<Effect>, openEffect);
  PROP(Ref<LocalizedText>, tapText);
  PROP(Ref<UICurrencyItem>, currencyItem);
  PROP(Ref<UIHeroItem>, heroItem);
  PROP(Ref<UIFragmentItem>, fragmentItem);
  PROP(Ref<UIEquipmentItem>, equipmentItem);
  PROP(Ref<Node>, plate);
  PROP(Ref<Text>, prizeName);
  PROP(Ref<Reveal>, reveal);
  MapRewardPopupController() { popup = waits = true; }
  // These four switch their cell on as they hand it out, so only the cell that is asked for
  // becomes visible; hiding() switches them off again.
  UICurrencyItem& currency() { return switchedOn(currencyItem); }
  UIHeroItem& hero() { return switchedOn(heroItem); }
  UIFragmentItem& fragment() { return switchedOn(fragmentItem); }
  UIEquipmentItem& equipment() { return switchedOn(equipmentItem); }
  ACTION(OnTapAnyWhere) {
    // The first tap starts the chest, a second one during the animation skips to the prize, and a
    // tap after that closes.
    if (isShown_) return close();
    if (std::exchange(m_IsChestOpened, true)) return OpenReward();  // who is in a hurry sees the prize at once
    sound().play("chest_open");
    chestGraphic->restart("attack", false);
  }
  void back() override { OnTapAnyWhere(); }  // nobody misses what was in it

  void firstFrame() override {
    // The effect starts on an event inside the animation, not with the tap, so it keeps time with
    // the lid.
    chestGraphic->onEvent.add(this, [this](Figure&, const Figure::Entry& entry, const std::string&) {
      if (entry.name == "attack") openEffect->restart();
    });
    chestGraphic->onComplete.add(this, [this](Figure&, const Figure::Entry& entry) {
      if (entry.name == "attack") OpenReward();
    });
  }
  void propertiesSet() override {
    // Must come before the automatic tap below, which reads both flags: left over from the last
    // prize, they would make it close the popup.
    m_IsChestOpened = isShown_ = false;
    tapText->setTerm("Common/tap_anywhere_open");
    ribbon->setActive(true);
    chestRoot->setActive(true);
    chestGraphic->play("idle_Close", true);
    sound().play("chest_land");
    // Stands for one tap only, so it starts the chest and does not close the popup.
    if (player().IsAutoRepeatEnable || player().IsAutoNextEnable) OnTapAnyWhere();
  }
  void hiding() override {
    // The popup is used again for the next prize, which may be of another kind, so no cell, name
    // plate or reveal may stay on.
    for (Node* item :
         {&currencyItem->node(), &heroItem->node(), &fragmentItem->node(), &equipmentItem->node(), &*plate, &reveal->node()})
      item->setActive(false);
  }

 private:
  void OpenReward();
  bool m_IsChestOpened = false, isShown_ = false;
};
REGISTER(MapRewardPopupController)
OPENS(MapRewardPopupSignal, ScreenIds::MAP_REWARD_POPUP, inAdventure | inTournament | inRealm)

void MapRewardPopupController::OpenReward() {
  // Reached from a tap and from the end of the animation; the second to arrive does nothing.
  if (std::exchange(isShown_, true)) return;
  chestGraphic->play("idle_Open", true);
  chestRoot->setActive(false);
  auto& reward = *properties().RewardModel;
  // A hero tag whose reward yields no hero falls through to the plain display with ribbon and
  // plate.
  if (auto* hero = reward.CurrencyTag == EnumCurrency::Hero ? reward.ToHero() : nullptr) {
    ribbon->setActive(false);  // a new hero has one of her own
    reveal->hero(hero->Name, heroSkin(hero->RarityType), lower(wordOf(hero->RarityType)));
  }
  fillCell(reward, *this);
  // Read after the hero branch, the only place here that starts the reveal; it decides between the
  // two sounds and whether the plate is needed.
  bool isRevealed = reveal->node().active();  // which tells the name itself
  sound().play(isRevealed ? "ui_reveal" : "reward_notice");
  plate->setActive(!isRevealed);
  prizeName->set(rewardName(reward));
  tapText->setTerm("Common/tap_anywhere_close");
}

}  // namespace Game
