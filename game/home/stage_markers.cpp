/*
 * Shows each stage on the map as closed, open or won, and reacts to taps and drags on it.
 * UIStageItem holds one view for each state, switches on the one that fits the stage's status and
 * hands the data on to it. The views share a base that keeps stage and number and, when chosen,
 * asks for the level window or tells what is still to be won. SetData may run again on the same
 * marker, as after a change of difficulty, so each view must set anew whatever an earlier stage
 * may have left.
 */
#include "game/home/stage_markers.h"
#include "game/home/level_map_controller.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/ads.h"
#include "game/services/firebase_controller.h"
#include "game/tables/dataconnector.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/reward_cells.h"

namespace Game {
REGISTER(UISelectStageNormalItem)
REGISTER(UISelectStageOpenItem)
REGISTER(UISelectStageCloseItem)
REGISTER(UIRewardMapHeroItem)
REGISTER(UIStageItem)
REGISTER(UIMapRewardItem)
REGISTER(UIButtonDifficult)

// ---- All markers.
void UISelectStageBase::SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) {
  levelMap = map;
  stagePrefs = stage;
  // Counts from 0, while the label adds 1. So the label of the seventh reads 7, and choose() names
  // 6 when it is locked: the stage to pass before it.
  stageNumber = PrefsV1::AdventurePrefs::NumberOf(player().AdventurePrefs->CurrentMapId(), stage.Id) - 1;
  number->set(std::to_string(stageNumber + 1));
}
void UISelectStageBase::choose() {
  if (stagePrefs.Status != StageOpen && stagePrefs.Status != StageWon)
    return toast("Notification/require_stage_pass_number", {{"0", std::to_string(stageNumber)}});
  signal<LevelSelectWindowSignal>().dispatch({GameModeType::Adventure, stagePrefs.Id});
}

void UISelectStageNormalItem::SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) {
  UISelectStageBase::SetData(map, stage);
  for (std::size_t i = 0; i < stars.size(); i++) stars[i]->sprite = int(i) < stage.StarNumber ? starOn : starOff;
  auto& adventure = *player().AdventurePrefs;
  bool isAllWon = adventure.IsWon(adventure.MaxMapId(), adventure.StagesOfMap - 1);
  avatar->setActive(isAllWon && stage.Id == std::max(0, adventure.CurrentStageId - 1));  // where the last fight was
}

// ---- Where the player is.
void UISelectStageOpenItem::SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) {
  UISelectStageBase::SetData(map, stage);
  constexpr float bar = 95, hero = 126;  // high on the map he is smaller, and keeps clear of the bar above
  // Full size from 221 pixels below the top; at 158 it is (158 - 95) / 126 = 0.5.
  float fromTop = Screen::height / 2 - node().worldPosition().y * Node::unit, size = std::min(1.f, (fromTop - bar) / hero);
  avatar->scale = {size, size};
  killTweens(*this, true);
  constexpr int last = PrefsV1::AdventurePrefs::StagesOfMap - 1;
  auto& data = player();
  // Taking the flag makes the jump happen once, however often the data is set again. It is tested
  // last, so the first and the last stage of a map leave it untouched.
  if (stage.Id < 1 || stage.Id >= last || !std::exchange(data.IsStageCompleted, false)) return;
  for (auto& marker : map.ListStageObjects())
    if (marker && marker->StagePrefs().Id == stage.Id - 1) return jumpFrom(marker->node());
}
void UISelectStageOpenItem::jumpFrom(Node& previous) {
  // The way back to the previous marker, in pixels; y is turned because positions in the interface
  // count downwards.
  Vec2 by = (previous.worldPosition() - node().parent()->worldPosition()) * Node::unit;
  Vec2 from{by.x, -by.y};
  avatar->position = from;
  avatar->alpha = 0;
  tween(*this, {.seconds = 1, .ease = Ease::InSine, .delay = 0.05f, .step = [this, from](float t) {
                  // The alpha of 0 marks the first step after the delay, so the jump's animation
                  // starts together with the movement and not before it.
                  if (avatar->alpha == 0) {
                    avatar->need<Figure>().restart("jump", false);
                    avatar->need<Figure>().queue("idle", true);
                  }
                  avatar->alpha = 1;
                  avatar->position = from * (1 - t);
                }});
}
int UISelectStageOpenItem::SelectStageTimeShowAd() {
  int setting = FirebaseController::Instance()->RemoteSettings.ab_select_stage_ad;
  // Turns the setting around: 1 gives 3, 2 gives 2, 3 gives 1. With 3, the fourth counted tap
  // brings the ad. Anything else gives 0, and tapped() does not count.
  return setting >= 1 && setting <= 3 ? 4 - setting : 0;
}
void UISelectStageOpenItem::tapped() {
  int& count = player().SelectStageCount;
  int most = SelectStageTimeShowAd();
  if (TutorialController::Instance().IsCompleteAll() && most > 0) ++count;
  if (count > most) {
    count = 0;
    App::IronSource->ShowInterstitialAd(Placement::START_FULL);
  }
  choose();
}

// ---- What is still closed.
void UISelectStageCloseItem::SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) {
  UISelectStageBase::SetData(map, stage);
  int reached = stageNumber + 1;
  auto* row = (stage.Id + 1) % 5 == 0 ? tables().DB_Map_Reward->Get(reached) : nullptr;
  auto* entry = findBy(player().MapRewardPrefs->StageRewardPrefs, &PrefsV1::StageRewardPrefs::StageNumber, reached);
  // Every part is needed: only each fifth stage looks up a row, and without an entry for it there
  // is no prize. SetPrize below relies on this when it follows row and Reward_Model.
  bool waits = row && row->Reward_Model && entry && !entry->IsReceived;
  prize->setActive(waits);
  if (!waits) return;
  SetPrize(*row->Reward_Model);
  bool isBelow = node().worldPosition().y * Node::unit > 40;  // the region's name would cover it
  bool isBoss = map._mapDragZoom->_scrollMap->isBoss(stage.Id);
  prize->position.y = isBelow ? 174 : isBoss ? -46 : -10;
  prize->need("Bubble").scale.y = isBelow ? -1 : 1;
}
void UISelectStageCloseItem::SetPrize(const DB_Reward_Model_Base& reward) {
  struct {
    UISelectStageCloseItem& marker;
    UIEquipmentItem& equipment() { return switchedOn(marker.equipment); }
    UIHeroItem& hero() { return switchedOn(marker.hero); }
    UICurrencyItem& currency() { return switchedOn(marker.currency); }
  } cells{*this};
  // All go off first, since an earlier reward may have left another cell on; the one that is then
  // asked for through cells is switched on again.
  for (Node* cell : {&equipment->node(), &hero->node(), &currency->node()}) cell->setActive(false);
  fillCell(reward, cells);
}

// ---- The marker.
void UIStageItem::SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) {
  levelMap = map;
  _stagePrefs = stage;
  UISelectStageBase* views[] = {m_Close, m_Open, m_Normal};
  if (stage.Status < StageLocked || stage.Status > StageWon) return;
  // The index needs StageLocked to be -1, StageOpen 0 and StageWon 1, in the order of views. A
  // status outside that range has returned above and leaves the marker as it was.
  for (int i = 0; i < 3; i++) views[i]->node().setActive(i == stage.Status + 1);
  views[stage.Status + 1]->SetData(map, stage);
}
Node& UIStageItem::shownPart() const {
  return (m_Close->node().activeSelf() ? m_Close->node() : m_Open->node().activeSelf() ? m_Open->node() : m_Normal->node());
}
// The finger lies on a marker, which would otherwise block the map from moving; Grab lets this one
// touch through until no finger is down.
void UIStageItem::dragBegan(const TouchEvent& e) { levelMap->_mapDragZoom->Grab(e.id); }

void UIButtonDifficult::created() {
  auto* stage = player().AdventurePrefs->FindStage(m_MapId, m_StageId);
  // Looked up once, at creation: a stage that is missing or not yet won leaves the picture grey.
  if (auto* picture = get<Picture>())
    picture->effect = stage && stage->Status == StageWon ? ImageEffect::none : ImageEffect::grey;
}

}  // namespace Game
