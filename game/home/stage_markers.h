#pragma once
// What stands on the stages of the home map: a stone with its stars when won, the avatar where the player is, a lock beyond,
// and on every fifth stage the prize that waits there.
#include "engine/figures/figure.h"
#include "game/save/records/adventure_prefs.h"
#include "game/tables/db_map_reward.h"
#include "game/ui/currency_item.h"
#include "game/ui/equipment_item.h"
#include "game/ui/hero_item.h"

namespace Game {

class LevelMapController;
class UIStageItem;

class UISelectStageBase : public Component {
 public:
  PROPS(UISelectStageBase, Component)
  PROP(Ref<Text>, number);
  virtual void SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage);
  ACTION(OnClicked) { tapped(); }

 protected:
  virtual void tapped() {}
  void choose();  // opens the stage selection
  Ref<LevelMapController> levelMap;
  PrefsV1::StagePrefs stagePrefs;
  int stageNumber = 0;  // over all difficulties, from 0
};

class UISelectStageNormalItem : public UISelectStageBase {
 public:
  PROPS(UISelectStageNormalItem, UISelectStageBase)
  PROP(std::vector<Ref<Image>>, stars);
  PROP(Sprite, starOn);
  PROP(Sprite, starOff);
  PROP(Ref<Node>, avatar);
  void SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) override;

 protected:
  void tapped() override { choose(); }
};

class UISelectStageOpenItem : public UISelectStageBase {
 public:
  PROPS(UISelectStageOpenItem, UISelectStageBase)
  PROP(Ref<Node>, avatar);
  void SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) override;
  static int SelectStageTimeShowAd();

 protected:
  void tapped() override;

 private:
  void jumpFrom(Node& previous);
};

class UIRewardMapHeroItem : public UIHeroItem {
 public:
  PROPS(UIRewardMapHeroItem, UIHeroItem)
};

class UISelectStageCloseItem : public UISelectStageBase {
 public:
  PROPS(UISelectStageCloseItem, UISelectStageBase)
  PROP(Ref<Node>, prize);
  PROP(Ref<UICurrencyItem>, currency);
  PROP(Ref<UIRewardMapHeroItem>, hero);
  PROP(Ref<UIEquipmentItem>, equipment);
  void SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage) override;

 private:
  void SetPrize(const DB_Reward_Model_Base& reward);
};

class UIStageItem : public TouchTarget {
 public:
  PROPS(UIStageItem, TouchTarget)
  PROP(Ref<UISelectStageCloseItem>, m_Close);
  PROP(Ref<UISelectStageOpenItem>, m_Open);
  PROP(Ref<UISelectStageNormalItem>, m_Normal);
  void SetData(LevelMapController& map, const PrefsV1::StagePrefs& stage);
  const PrefsV1::StagePrefs& StagePrefs() const { return _stagePrefs; }
  Node& shownPart() const;  // what can be tapped

  bool takes(Vec2) const override { return false; }
  bool wantsDrag(Vec2) const override { return true; }  // who drags a marker means the map
  void dragBegan(const TouchEvent& e) override;

 private:
  Ref<LevelMapController> levelMap;
  PrefsV1::StagePrefs _stagePrefs;
};

// ---- Small parts of the map.
class UIMapRewardItem : public Component {
 public:
  PROPS(UIMapRewardItem, Component)
  void SetData(const DB_Map_Reward_Model& row) { _row = row; }
  const DB_Map_Reward_Model& Row() const { return _row; }

 private:
  DB_Map_Reward_Model _row;
};

class UIButtonDifficult : public Component {  // grey until its stage is won
 public:
  PROPS(UIButtonDifficult, Component)
  PROP(int, m_MapId) = 0;
  PROP(int, m_StageId) = 0;
  void created() override;
};

}  // namespace Game
