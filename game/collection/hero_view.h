#pragma once
// One hero in full: alive in his skin, his numbers, and either his gear or his skills. The gallery shows him without gear.
#include "engine/ui/screens.h"
#include "game/collection/equipment_popups.h"
#include "game/collection/equipping.h"
#include "game/tables/db_heroes.h"

namespace Game {

class HeroesViewPanelController;

// ---- Skills.
struct HeroSkillPanelProperties {
  std::shared_ptr<PrefsV1::HeroPrefs> HeroPrefs;
  const DB_Hero_Skill_Model* DB_Model;
};
std::string skillLevelText(const DB_Hero_Skill_Model& skill, std::size_t tier, int heroLevel);  // grey while it is closed

class UIHeroSkillItem : public Component {
 public:
  PROPS(UIHeroSkillItem, Component)
  PROP(Ref<Node>, _unlock);
  PROP(Ref<Node>, _lock);
  PROP(Ref<Image>, _imgIconUnlock);
  PROP(Ref<Image>, _imgIconLock);
  PROP(Ref<Text>, _tmpLevel);
  PROP(Ref<Effect>, glint);  // it does more than before
  ACTION(OnClicked);
  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero, const DB_Hero_Skill_Model& skill);

 private:
  HeroSkillPanelProperties shown_{};
};
class UIHeroSkillDetail : public Component {
 public:
  PROPS(UIHeroSkillDetail, Component)
  PROP(Ref<Text>, _tmpLabel);
};
class HeroViewSkillPanelController : public Panel<> {
 public:
  PROPS(HeroViewSkillPanelController, ScreenController)
  PROP(Ref<UIHeroSkillItem>, _skill0);
  PROP(Ref<UIHeroSkillItem>, _skill1);
  PROP(Ref<UIHeroSkillItem>, _skill2);
  void shown() override;
  void hiding() override;

 private:
  void stop();
};
class HeroSkillPanelController : public Panel<HeroSkillPanelProperties> {  // what a skill does at each of its levels
 public:
  PROPS(HeroSkillPanelController, ScreenController)
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<Node>, _parent);
  PROP(PrefabOf<UIHeroSkillDetail>, _itemTempalte);
  void propertiesSet() override;
  void frame() override;  // a touch beside it closes it
};

// ---- The hero.
void showHeroFigure(Figure& figure, const PrefsV1::HeroPrefs& hero);  // in the skin of his rarity, idling
std::string heroNumberText(float number);                             // with one decimal at most

class HeroesViewPanelController : public Panel<> {
 public:
  PROPS(HeroesViewPanelController, ScreenController)
  PROP(Ref<Figure>, _skelPreview);
  PROP(Ref<Node>, _rootFire);
  PROP(Ref<Node>, _rootMetal);
  PROP(Ref<Node>, _rootWood);
  PROP(Ref<Node>, _rootEarth);
  PROP(Ref<Node>, _rootWater);
  PROP(Ref<Image>, _imgIconCard);
  PROP(Ref<Text>, _tmpName);
  PROP(Ref<Text>, _tmpLevel);
  PROP(Ref<Text>, _tmpDamage);
  PROP(Ref<Text>, _tmpAttackSpeed);
  PROP(Ref<Text>, _tmpCritChance);
  PROP(Ref<Text>, _tmpCritDamage);
  PROP(std::vector<Ref<UIHeroSkillItem>>, _uiHeroSkillItems);
  PROP(std::vector<Ref<UIHeroEquipmentSlotItem>>, _uiHeroEquipmentItems);
  PROP(Ref<HeroSkillPanelController>, _skillPanel);
  PROP(Ref<HeroViewSkillPanelController>, _viewSkillPanel);
  PROP(Ref<HeroViewEquipmentPanelController>, _viewEquipmentPanel);
  PROP(Ref<Node>, _topView);
  PROP(Ref<Node>, _btnEquipment);
  PROP(Ref<Node>, _btnSkill);
  PROP(Ref<Node>, _btnQuickEquipment);
  PROP(Ref<Effect>, skillsGlint);
  PROP(Prefab, _statFloating);
  ACTION(OnClickEquipment) { showPage(0); }
  ACTION(OnClickSkill) { showPage(1); }
  ACTION(OnClickQuickEquipment);
  ACTION(OnBtnStat);
  ACTION(OnBtnHero);
  void created() override;

  void SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero);
  void SetDataByUpgrade();  // the same hero, grown
  void celebrate();         // the level that he has just reached
  void SetDataByFusion(std::shared_ptr<PrefsV1::HeroPrefs> hero);
  void ShowGallery();
  void SetTopView(Vec2 at) { _topView->position = at; }
  void ShowDetailPanel(const HeroSkillPanelProperties& skill) { _skillPanel->show(hold(skill)); }
  const std::shared_ptr<PrefsV1::HeroPrefs>& prefs() const { return prefs_; }

 private:
  void showPage(int page);  // 0 his gear, 1 his skills
  void showButtons(bool gear, bool skills, bool quick);
  void SetStats();
  void floatWords(EquipmentType slot, const std::vector<std::string>& lines);
  std::shared_ptr<PrefsV1::HeroPrefs> prefs_;
  HeroNumbers numbers_;  // as shown: those that grow swell
};

}  // namespace Game
