#pragma once
// Talents: the player levels them for an element, and all of its heroes are better for it.
#include "engine/ui/ui.h"
#include "game/save/records/hero_talent_prefs.h"
#include "game/tables/db_heroes.h"
#include "game/ui/currency_item.h"
#include "game/ui/scene_screens.h"

namespace Game {

struct HeroesTalentWindowSignal : Signal<> {};

// The step up from that level; from each tenth on it also costs orbs of the element.
std::vector<DB_Material_Model> talentCost(const DB_Heroes_Elemental_Model& element, const DB_Hero_Talent_Model& talent,
                                          int level);

class UIHeroElementalOrb : public Component {
 public:
  PROPS(UIHeroElementalOrb, Component)
  PROP(std::string, _elementalName);
  ACTION(OnClick);
};
class UIHeroElementalSkill : public Component {
 public:
  PROPS(UIHeroElementalSkill, Component)
  PROP(Ref<Image>, _imgBgIcon);
  PROP(Ref<Image>, _imgIcon);
  PROP(Ref<Text>, _tmpLevel);
  ACTION(OnClick);
  void SetData(const DB_Hero_Talent_Model& talent, const PrefsV1::HeroElementalSkillPrefs* learned);

 private:
  int _id = -1;  // of the talent; -1: the element has none here
};

class HeroesTalentWindowController : public Window<> {
 public:
  PROPS(HeroesTalentWindowController, ScreenController)
  PROP(std::vector<Ref<UIHeroElementalOrb>>, UIElementalOrbs);
  PROP(std::vector<Ref<UIHeroElementalSkill>>, UIElementalSkills);
  PROP(Ref<Node>, _uiMaterialGroup);
  PROP(Ref<Node>, _selectedObj);
  PROP(Ref<Node>, _talentSelectedObj);
  PROP(PrefabOf<UICurrencyItem>, _uiMaterialObj);
  PROP(Ref<Text>, _tmpNameElemental);
  PROP(Ref<Text>, _tmpAbilityElemental);
  PROP(Ref<Text>, _tmpAbilityTalent);
  PROP(Ref<Effect>, _fxTalentLevelUp);
  PROP(Ref<Button>, upgradeButton);
  ACTION(ButtonBack) { close(); }
  ACTION(BtnUpgradeSkillClicked);
  void propertiesSet() override;

  void UpdateUI(std::string_view elementalName);
  void OnElementSkillClicked(int talentId);
  UIHeroElementalSkill* GetUIHeroElementalSkill(int talentId) const;

 private:
  void UpdateElementSkillUI();
  std::string _currentElement;
  const DB_Heroes_Elemental_Model* _row = nullptr;
  const DB_Hero_Talent_Model* _currentTalentModel = nullptr;
  PrefsV1::HeroElementalSkillPrefs* _currentSkillPrefs = nullptr;  // looked up at each choice: a load replaces it
};

}  // namespace Game
