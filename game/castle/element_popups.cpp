/*
 * Lets the player choose an element's orb in the bow or the wall and raise its level for gold and
 * orbs. ElementalPopup holds the whole flow, and the two subclasses supply the records, table,
 * buttons and wording through side() and opponentOf(). Setting the properties binds each button to
 * its record and row, then taps one of them; a tap calls UpdateUI(), which also sets the orb that
 * ButtonUpgrade() will raise.
 */
#include "game/castle/element_popups.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/castle/castle_part.h"
#include "game/core/global.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/navigation_controller.h"
#include "game/wallet/not_enough_popup.h"

namespace Game {
REGISTER(UIBowElementalOrb)
REGISTER(UIWallElementalOrb)
REGISTER(BowElementalPopupController)
REGISTER(WallElementalPopupController)
OPENS(BowElementalPopupSignal, ScreenIds::BOW_ELEMENT_POPUP, inHome)
OPENS(WallElementalPopupSignal, ScreenIds::WALL_ELEMENT_POPUP, inHome)

static std::string orbLevelText(int level) {
  return std::to_string(level) + "/" + std::to_string(Global::MaxLevelElementalOrb);
}

// ---- The orbs.
void UIElementalOrb::SetData(ElementalPopup& controller, PrefsV1::ElementalPrefs& prefs,
                             const DB_Castle_Elemental_Model& database) {
  // Both pointers are kept, not copies. The record is an element of the player's vector, so that
  // vector must not move its elements while the button is bound.
  _controller = controller;
  _prefs = &prefs;
  _database = &database;
  _tmpLevel->set(orbLevelText(prefs.Level));
}
void UIElementalOrb::BtnElementalClicked() {
  if (!_controller) return;
  _controller->SetSelectedObj(node());
  _controller->UpdateUI(*_prefs, *_database);
}

// ---- What both popups do.
bool ElementalPopup::bind(UIElementalOrb& button) {
  // Finds record and table row by the button's element name. If either is missing, the button
  // stays as it was and the caller gets false.
  auto now = side();
  auto* orb = findBy(now.orbs, &PrefsV1::ElementalPrefs::Name, button.ElementalName());
  auto* row = now.table.Get(button.ElementalName());
  if (orb && row) button.SetData(*this, *orb, *row);
  return orb && row;
}
void ElementalPopup::propertiesSet() {
  // The old choice is cleared first, so ButtonUpgrade() has nothing to raise until an orb is
  // tapped again. Its name is read only on a return.
  auto* before = std::exchange(_currentElementalPrefs, nullptr);
  std::string chosen = isReturn() && before ? before->Name : "";
  auto buttons = side().buttons;
  // Every button is bound, whether or not it gets tapped. The first is tapped as the default, and
  // a remembered orb further on is tapped after it, so the later tap wins.
  for (std::size_t i = 0; i < buttons.size(); i++)
    if (bind(*buttons[i]) && (i == 0 || buttons[i]->ElementalName() == chosen)) buttons[i]->BtnElementalClicked();
}
void ElementalPopup::SetSelectedObj(Node& parent) {
  if (!_selectedObj) return;
  // The mark moves under the chosen orb, and position zero drops the offset it had under the last
  // one.
  _selectedObj->setParent(parent);
  _selectedObj->position = {};
}
void ElementalPopup::UpdateUI(PrefsV1::ElementalPrefs& orb, const DB_Castle_Elemental_Model& model) {
  _currentElementalPrefs = &orb;
  _currentModel = &model;
  auto nameOf = [](const std::string& element) { return translate("Common/" + lower(element)); };
  // The effect grows in a straight line with the level: a BaseDamage of 0.02 at level 3 gives 0.02
  // * 3 * 100, told as 6%.
  _tmpEffect->set(translate(
      model.I2_Key, {{"0", nameOf(orb.Name)},
                     {"1", orbLevelText(orb.Level)},
                     {"2", coloured(side().colour, castleNumberText(model.BaseDamage * float(orb.Level) * 100) + "%")},
                     {"3", nameOf(opponentOf(orb.Name))}}));
  _uiMaterialGroup->destroyChildren();
  bool isDone = orb.Level >= Global::MaxLevelElementalOrb;
  _uiMaterialGroup->setActive(!isDone);
  atMaximum->setActive(isDone);
  upgradeButton->interactable = !isDone;
  // The price is that of the level to come. At the top there is none, and the material group stays
  // empty and hidden.
  auto* cost = isDone ? nullptr : side().table.GetCost(orb.Level + 1);
  if (!cost) return;
  _uiMaterialObj.make(*_uiMaterialGroup).SetPrice({model.TagGold, cost->GoldValue});
  _uiMaterialObj.make(*_uiMaterialGroup).SetPrice({model.TagOrb, cost->OrbValue});
}

void ElementalPopup::ButtonUpgrade() {
  if (!_currentElementalPrefs || _currentElementalPrefs->Level >= Global::MaxLevelElementalOrb) return;
  auto now = side();
  auto& orb = *_currentElementalPrefs;
  auto& model = *_currentModel;
  auto* cost = now.table.GetCost(orb.Level + 1);
  // Below the maximum a missing price is an error in the tables, so it stops here before anything
  // is spent.
  if (!cost) fail("level " + std::to_string(orb.Level + 1) + " of an orb has no price");
  auto& data = player();
  if (!data.TrySpend({{model.TagGold, cost->GoldValue}, {model.TagOrb, cost->OrbValue}})) {
    // When both are short, gold is named first; the orb pack is offered only if the gold would do.
    if (data.GetCurrencyValue(model.TagGold) < cost->GoldValue)
      signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
    else
      signal<NotEnoughPopupSignal>().dispatch(
          {LocationKey::Gift_Elemental_Package, [] { NavigationController::ShowElementGiftPack(); }, model.TagOrb});
    return;
  }
  sound().play("ui_lvup");
  if (_fxLevelUp) _fxLevelUp->restart();
  // The level must rise before UpdateUI(), which reads it for the text and the next price. The
  // cost pointer still holds the price just paid, which the report below needs.
  ++orb.Level;
  UpdateUI(orb, model);
  for (auto* button : now.buttons)
    if (button->ElementalName() == orb.Name) bind(*button);
  FirebaseHandler::Instance()->GoldConsume(now.place, ActionKey::Upgrade, cost->GoldValue);
}

// ---- The bow.
void BowElementalPopupController::propertiesSet() {
  _skeletonBow->setSkin("set " + std::to_string(player().BowPrefs->Tier));
  ElementalPopup::propertiesSet();
}
ElementalPopup::Side BowElementalPopupController::side() const {
  return {player().BowPrefs->ElementalPrefs,
          *tables().DB_Bow_Elemental,
          {UIBowElementals.begin(), UIBowElementals.end()},
          LocationKey::Castle_Bow_Element,
          Colours::HEX(ColorName::Lime)};
}
// An orb of the bow names the element that GetDefeatElemental() gives for its own, whereas the
// wall's version names the orb's own element.
std::string BowElementalPopupController::opponentOf(const std::string& element) const {
  return std::string(Global::GetDefeatElemental(element));
}

// ---- The wall.
static PrefsV1::WallPrefs& shownWall(const ElementalPopup& popup) {
  // The cast is to a reference, so a popup opened with other properties throws instead of giving
  // null.
  return *dynamic_cast<WallElementalPopupProperties&>(popup.properties()).WallPrefs;
}
void WallElementalPopupController::propertiesSet() {
  int tier = shownWall(*this).Tier;
  _skeletonWall->setSkin("set " + std::to_string(tier));
  for (auto& orb : UIWallElementals) orb->wall->sprite = AtlasManager::Instance().GetWallIcon(tier);
  ElementalPopup::propertiesSet();
}
ElementalPopup::Side WallElementalPopupController::side() const {
  return {shownWall(*this).ElementalPrefs,
          *tables().DB_Wall_Elemental,
          {UIWallElementals.begin(), UIWallElementals.end()},
          LocationKey::Castle_Wall_Element,
          Colours::GREEN.write()};
}

}  // namespace Game
