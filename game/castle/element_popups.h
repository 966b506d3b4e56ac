#pragma once
// The orbs of the five elements in the bow and in the wall: a level each, raised for gold and orbs of that element.
#include "game/save/records/castle_prefs.h"
#include "game/tables/db_castle_elemental.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct BowElementalPopupProperties : WindowProperties {
  BowElementalPopupProperties(PrefsV1::BowPrefs* bowPrefs) : BowPrefs(bowPrefs) {}
  PrefsV1::BowPrefs* BowPrefs;  // the live record
};
struct BowElementalPopupSignal : Signal<BowElementalPopupProperties> {};
struct WallElementalPopupProperties : WindowProperties {
  WallElementalPopupProperties(PrefsV1::WallPrefs* wallPrefs) : WallPrefs(wallPrefs) {}
  PrefsV1::WallPrefs* WallPrefs;
};
struct WallElementalPopupSignal : Signal<WallElementalPopupProperties> {};

class ElementalPopup;
class UIElementalOrb : public Component {  // one orb to choose
 public:
  PROPS(UIElementalOrb, Component)
  PROP(std::string, _elementalName);
  PROP(Ref<Text>, _tmpLevel);
  ACTION(BtnElementalClicked);
  const std::string& ElementalName() const { return _elementalName; }
  void SetData(ElementalPopup& controller, PrefsV1::ElementalPrefs& prefs, const DB_Castle_Elemental_Model& database);

 private:
  Ref<ElementalPopup> _controller;  // until it is bound, a tap does nothing
  PrefsV1::ElementalPrefs* _prefs = nullptr;
  const DB_Castle_Elemental_Model* _database = nullptr;
};
class UIBowElementalOrb : public UIElementalOrb {
 public:
  PROPS(UIBowElementalOrb, UIElementalOrb)
};
class UIWallElementalOrb : public UIElementalOrb {
 public:
  PROPS(UIWallElementalOrb, UIElementalOrb)
  PROP(Ref<Image>, wall);  // the orb lies on the one that the player has
};

class ElementalPopup : public Popup<> {  // what both do
 public:
  PROPS(ElementalPopup, ScreenController)
  PROP(Ref<Node>, _uiMaterialGroup);
  PROP(PrefabOf<UICurrencyItem>, _uiMaterialObj);
  PROP(Ref<Node>, atMaximum);
  PROP(Ref<Button>, upgradeButton);
  PROP(Ref<Text>, _tmpEffect);
  PROP(Maybe<Ref<Node>>, _selectedObj);
  PROP(Maybe<Ref<Effect>>, _fxLevelUp);
  ACTION(ButtonUpgrade);
  void propertiesSet() override;
  void SetSelectedObj(Node& parent);
  void UpdateUI(PrefsV1::ElementalPrefs& elementalPrefs, const DB_Castle_Elemental_Model& model);

 protected:
  struct Side {
    std::vector<PrefsV1::ElementalPrefs>& orbs;
    const DB_Castle_Elemental& table;
    std::vector<UIElementalOrb*> buttons;
    std::string_view place;  // for reports
    std::string colour;      // of what the orb does
  };
  virtual Side side() const = 0;
  virtual std::string opponentOf(const std::string& element) const = 0;  // whom the effect concerns

 private:
  bool bind(UIElementalOrb& button);
  PrefsV1::ElementalPrefs* _currentElementalPrefs = nullptr;
  const DB_Castle_Elemental_Model* _currentModel = nullptr;
};

class BowElementalPopupController : public ElementalPopup {
 public:
  PROPS(BowElementalPopupController, ElementalPopup)
  PROP(Ref<Figure>, _skeletonBow);
  PROP(std::vector<Ref<UIBowElementalOrb>>, UIBowElementals);
  void propertiesSet() override;

 protected:
  Side side() const override;
  std::string opponentOf(const std::string& element) const override;
};
class WallElementalPopupController : public ElementalPopup {
 public:
  PROPS(WallElementalPopupController, ElementalPopup)
  PROP(Ref<Figure>, _skeletonWall);
  PROP(std::vector<Ref<UIWallElementalOrb>>, UIWallElementals);
  void propertiesSet() override;

 protected:
  Side side() const override;
  std::string opponentOf(const std::string& element) const override { return element; }
};

}  // namespace Game
