// Buttons of testers, in the windows whose records they change. They are there with --tester only.
#include "engine/text/translate.h"
#include "game/battle/level_select_window.h"
#include "game/castle/castle_window.h"
#include "game/home/level_map_controller.h"
#include "game/home/stage_markers.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/records/castle_prefs.h"
#include "game/save/records/tutorial_prefs.h"
#include "game/services/firebase_controller.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_currency.h"
#include "game/ui/cheat_button.h"
#include "game/ui/colours.h"
#include "game/ui/scene_loader.h"

namespace Game {

// Bow and wall share this. Writing the record does not redraw anything, so the panel sets itself
// up again from it. The button has to sit below a CastlePanelController.
template <class Part> static void raise(Part& part, const Node& button) {
  part.Tier = 5;
  part.Level = 200;
  button.getInParents<CastlePanelController>()->propertiesSet();
}
CHEAT(Button_Cheat_Bow) { raise(*player().BowPrefs, node()); }
CHEAT(Button_Cheat_Wall) { raise(*player().WallPrefs, node()); }

CHEAT(Button_Cheat_Stage) {
  auto& adventure = *player().AdventurePrefs;
  // The map comes from the records and the stage from the window around the button. The win is
  // recorded before the signal asks for the level map, which can then show it.
  adventure.Win(adventure.CurrentMapId(), node().getInParents<LevelSelectWindowController>()->properties().StageIndex, 3);
  signal<ScreenLoader_WindowSignal>().dispatch({"levelmap"});
}
CHEAT(Button_Cheat_Unlock_Stage) {
  auto& marker = *node().getInParents<UIStageItem>();
  auto& adventure = *player().AdventurePrefs;
  // A reference into the records: the new status has to land there, and the marker is then set
  // from the same stage.
  auto& stage = adventure.GetStage(adventure.CurrentMapId(), marker.StagePrefs().Id);
  stage.Status = StageOpen;
  marker.SetData(*Runtime::current().scene().getInChildren<LevelMapController>(), stage);
}
CHEAT(Button_Cheat_Tutorial) {
  player().TutorialPrefs->SetCompleteAll();
  tell("Cheat tutorial");
}

// Steps through the values of one remote setting. It works on its own copy of the settings, taken
// when the button is created, and hands the whole copy back to the controller at each click.
class Button_Cheat_AB_Auto : public Button_Cheat_Base {
 public:
  PROPS(Button_Cheat_AB_Auto, Button_Cheat_Base)
  PROP(Ref<Text>, label);
  void created() override {
    Button_Cheat_Base::created();
    settings_ = FirebaseController::Instance()->RemoteSettings;
    show();
  }
  void OnClick() override {
    int& value = settings_.ab_auto_feature;
    // 0, 1, 2, 3 and then 0 again, as (3 + 1) % 4 is 0. A value above 3 is left as it is.
    if (value <= 3) value = (value + 1) % 4;
    FirebaseController::Instance()->RemoteSettings = settings_;
    show();
  }

 private:
  void show() { label->set("Cheat AB Auto " + std::to_string(settings_.ab_auto_feature)); }
  RemoteSettings settings_;
};
REGISTER(Button_Cheat_AB_Auto)

class UICurrencyCheatItem : public Button_Cheat_Base {
 public:
  PROPS(UICurrencyCheatItem, Button_Cheat_Base)
  PROP(EnumCurrency, _tag) = EnumCurrency::Gold;
  PROP(Ref<Text>, iconText);
  void created() override {
    Button_Cheat_Base::created();
    // A currency without a row in the table leaves the text of the button unchanged.
    if (auto* row = tables().DB_Currency->Get(_tag)) iconText->set(inlineIcon(row->Icon));
  }
  void OnClick() override {
    player().SetCurrency(_tag, 99999);
    auto* row = tables().DB_Currency->Get(_tag);
    // Without a row there is no name to translate, and the word of the enum is shown instead.
    tell("+99999 " + (row ? translate(row->I2Name) : std::string(wordOf(_tag))));
  }
};
REGISTER(UICurrencyCheatItem)

class CheatPanelController : public Popup<> {  // F10 in the home scene
 public:
  PROPS(CheatPanelController, ScreenController)
  void propertiesSet() override {
    // Makes the cheat buttons found below the panel active each time its properties are set.
    node().eachInChildren<Button_Cheat_Base>([](Button_Cheat_Base& button) { button.node().setActive(true); });
  }
};
REGISTER(CheatPanelController)

}  // namespace Game
