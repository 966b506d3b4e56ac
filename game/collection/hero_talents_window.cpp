/*
 * Runs the window where talents of an element are raised with gold and orbs. A tap on an orb goes
 * to UpdateUI(), which loads the element's row, fills the talent buttons and selects talent 0; a
 * tap on a talent goes to OnElementSkillClicked(). The chosen row, talent and saved record are
 * kept in the window, and the price, the text and the upgrade all read them. An upgrade changes
 * the saved record directly.
 */
#include "game/collection/hero_talents_window.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/core/global.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/formula.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/navigation_controller.h"
#include "game/wallet/not_enough_popup.h"
#include "game/wallet/price.h"

namespace Game {
REGISTER(UIHeroElementalOrb)
REGISTER(UIHeroElementalSkill)
REGISTER(HeroesTalentWindowController)
OPENS(HeroesTalentWindowSignal, ScreenIds::HERO_TALENT_WINDOW, inHome)

static constexpr int highest = Global::MaxLevelHeroElementSkill;

// Takes the present level and prices the step to the next. Gold is the first line in every case,
// and orbs, if any, are the last; the upgrade button relies on this order.
std::vector<DB_Material_Model> talentCost(const DB_Heroes_Elemental_Model& element, const DB_Hero_Talent_Model& talent,
                                          int level) {
  std::vector<DB_Material_Model> cost{{EnumCurrency::Gold, Formula::GoldRequireHeroElemental(talent.BaseCost, level + 1)}};
  // Orbs are due when leaving level 10, 20 and so on: level 20 reads PriceOrbs at 2. Index 0 is
  // not used, and a list that is too short throws.
  if (level > 0 && level % 10 == 0) cost.push_back({element.TagOrb, element.PriceOrbs.at(std::size_t(level / 10))});
  return cost;
}

// ---- The buttons.
static void mark(Node& marker, Node& chosen) {
  // One marker wanders from button to button; the zero position puts it back in place under its
  // new parent.
  marker.setParent(chosen);
  marker.position = {};
}
void UIHeroElementalOrb::OnClick() { node().getInParents<HeroesTalentWindowController>()->UpdateUI(_elementalName); }
void UIHeroElementalSkill::SetData(const DB_Hero_Talent_Model& talent, const PrefsV1::HeroElementalSkillPrefs* learned) {
  _id = talent.Id;
  // A talent without a record shows as level 0.
  _tmpLevel->set(std::to_string(learned ? learned->Level : 0) + "/" + std::to_string(highest));
  _imgIcon->sprite = AtlasManager::Instance().GetHeroTalentIcon(talent.Icon);
}
void UIHeroElementalSkill::OnClick() { node().getInParents<HeroesTalentWindowController>()->OnElementSkillClicked(_id); }

// ---- The window.
void HeroesTalentWindowController::propertiesSet() {  // also when a popup above it has closed
  // Remembered first, because UpdateUI() ends by selecting talent 0 and so replaces the current
  // one. The last line of this method brings the player's choice back.
  int talent = _currentTalentModel ? _currentTalentModel->Id : 0;
  // On first opening no element is chosen yet, so the first orb's is taken.
  UpdateUI(_currentElement.empty() ? UIElementalOrbs.front()->_elementalName : _currentElement);
  OnElementSkillClicked(talent);
}
void HeroesTalentWindowController::UpdateUI(std::string_view elementalName) {
  _currentElement = elementalName;
  _row = tables().DB_Heroes_Elemental->Get(elementalName);
  if (!_row) return;
  for (auto& orb : UIElementalOrbs)
    if (orb->_elementalName == _currentElement) mark(*_selectedObj, orb->node());
  _tmpNameElemental->set(translate("Common/" + lower(_row->Elemental)));
  // BaseDamage is a fraction: 0.25 is shown as 25%.
  _tmpAbilityElemental->set(
      translate(_row->I2_Key, {{"0", coloured("good", ShownNumber(double(_row->BaseDamage * 100)) + "%")},
                               {"1", translate("Common/" + lower(Global::GetDefeatElemental(elementalName)))}}));
  for (std::size_t i = 0; i < UIElementalSkills.size(); i++) {
    // The place of a button is the id of its talent; buttons whose id the element lacks are
    // hidden.
    auto* talent = findBy(_row->Talent_Models, &DB_Hero_Talent_Model::Id, int(i));
    UIElementalSkills[i]->node().setActive(talent != nullptr);
    if (talent)
      UIElementalSkills[i]->SetData(*talent, player().HeroTalentPrefs->GetElementalSkillPrefs(elementalName, int(i)));
  }
  OnElementSkillClicked(0);
}
void HeroesTalentWindowController::OnElementSkillClicked(int talentId) {
  if (auto* button = GetUIHeroElementalSkill(talentId)) mark(*_talentSelectedObj, button->node());
  _currentTalentModel = _row ? findBy(_row->Talent_Models, &DB_Hero_Talent_Model::Id, talentId) : nullptr;
  _currentSkillPrefs = player().HeroTalentPrefs->GetElementalSkillPrefs(_currentElement, talentId);
  UpdateElementSkillUI();
}
UIHeroElementalSkill* HeroesTalentWindowController::GetUIHeroElementalSkill(int talentId) const {
  // The cast turns a negative id into a huge number, so this one test covers both ends.
  return std::size_t(talentId) < UIElementalSkills.size() ? &*UIElementalSkills[std::size_t(talentId)] : nullptr;
}
void HeroesTalentWindowController::UpdateElementSkillUI() {
  // Comes before the check, so that old prices vanish even when nothing valid is chosen.
  _uiMaterialGroup->destroyChildren();
  if (!_currentTalentModel || !_currentSkillPrefs) return;
  auto& talent = *_currentTalentModel;
  int level = _currentSkillPrefs->Level;
  auto worth = [&](int n) {  // to two places: what is shown of it grows with each level
    // Level 0 is worth nothing, not BaseStat. With a base of 0.01 and 0.005 per level, level 3
    // gives 0.025, shown as 2.5%.
    double share = n > 0 ? double(talent.BaseStat + talent.StatPerLevel * float(n)) * 100 : 0;
    return coloured("good", ShownNumber(double(share), 2) + "%");
  };
  bool isDone = level >= highest;
  if (!isDone)
    for (auto& line : talentCost(*_row, talent, level)) _uiMaterialObj.make(*_uiMaterialGroup).SetPrice(line);
  // At the highest level there is no price, the button is off, and "max" stands where the next
  // value would be.
  upgradeButton->interactable = !isDone;
  _tmpAbilityTalent->set(translate(
      talent.I2_Key,
      {{"0", std::to_string(level)}, {"1", worth(level)}, {"2", isDone ? coloured("lacking", "max") : worth(level + 1)}}));
}
void HeroesTalentWindowController::BtnUpgradeSkillClicked() {
  if (!_currentTalentModel || !_currentSkillPrefs || _currentSkillPrefs->Level >= highest) return;
  // A reference into the saved record: raising it below is the upgrade itself. The cost is taken
  // before that, while it still holds the old level.
  int& level = _currentSkillPrefs->Level;
  auto cost = talentCost(*_row, *_currentTalentModel, level);
  if (!player().TrySpend(cost)) {
    // Gold is looked at first; if there is enough of it, the orbs must be what is lacking, and
    // they are the last line of the cost.
    if (player().GetCurrencyValue(EnumCurrency::Gold) < cost.front().Amount)
      signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
    else if (_row->TagOrb == EnumCurrency::Chaos_Orb)
      canPay(_row->TagOrb, cost.back().Amount);  // says so: no pack holds them
    else
      signal<NotEnoughPopupSignal>().dispatch(
          {LocationKey::Gift_Elemental_Package, [] { NavigationController::ShowElementGiftPack(); }, _row->TagOrb});
    return;
  }
  if (++level % 10 == 0) hasNews();  // the next one costs orbs, too
  // More than one line means that orbs were paid, which is logged as Awaken; the amount is the
  // gold alone.
  FirebaseHandler::Instance()->GoldConsume(LocationKey::Hero_Talent,
                                           cost.size() > 1 ? ActionKey::Awaken : ActionKey::Upgrade, cost.front().Amount);
  _fxTalentLevelUp->restart();
  sound().play("ui_skill_up");
  UpdateElementSkillUI();
  // The button carries its own level text, which UpdateElementSkillUI() does not touch.
  if (auto* button = GetUIHeroElementalSkill(_currentTalentModel->Id))
    button->SetData(*_currentTalentModel, _currentSkillPrefs);
}

}  // namespace Game
