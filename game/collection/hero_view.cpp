/*
 * Draws one hero from his shared record and makes visible what has changed in him. SetData takes
 * the hero and ends in SetDataByUpgrade, which redraws level, figure and numbers; after a paid or
 * given level the window calls the latter alone and then celebrate. SetStats compares new numbers
 * with those last shown, so changes of gear pass through it before their words float up. The skill
 * items keep the record together with their table row and hand both to the detail panel on a tap.
 */
#include "game/collection/hero_view.h"
#include "engine/platform/input.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/collection/hero_stat_popup.h"
#include "game/collection/heroes_window.h"
#include "game/core/string_extensions.h"
#include "game/tables/dataconnector.h"
#include "game/tables/formula.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include <numbers>

namespace Game {
REGISTER(UIHeroSkillItem)
REGISTER(UIHeroSkillDetail)
REGISTER(HeroViewSkillPanelController)
REGISTER(HeroSkillPanelController)
REGISTER(HeroesViewPanelController)

using HeroRecord = std::shared_ptr<PrefsV1::HeroPrefs>;

// ---- Skills.
void UIHeroSkillItem::SetData(HeroRecord hero, const DB_Hero_Skill_Model& skill) {
  // An index, below 0 while the skill is locked. Index 0 reads as level 1; a locked skill shows
  // the hero level of its first unlock instead.
  int tier = skill.levelAt(hero->Level);
  _unlock->setActive(tier >= 0);
  _lock->setActive(tier < 0);
  _imgIconUnlock->sprite = _imgIconLock->sprite = AtlasManager::Instance().GetHeroSkillIcon(skill.IconKey);
  _tmpLevel->set(LevelText(tier < 0 ? skill.LevelUnlocks.front() : tier + 1));  // locked: when it opens
  // Only the address of the skill is kept, so it has to be a row that lives on, as those from the
  // table do in SetStats.
  shown_ = {std::move(hero), &skill};
}
void UIHeroSkillItem::OnClicked() {
  if (shown_.DB_Model) node().getInParents<HeroesViewPanelController>()->ShowDetailPanel(shown_);
}

void HeroViewSkillPanelController::shown() {
  stop();
  for (auto& skill : {_skill0, _skill1, _skill2}) {
    skill->node().scale = {};
    scaleTo(skill->node(), {1, 1}, {.seconds = 0.3f, .ease = Ease::OutBack, .unscaled = true});
  }
}
void HeroViewSkillPanelController::hiding() { stop(); }
// A tween killed halfway leaves its node at a partial size, hence the return to full scale.
void HeroViewSkillPanelController::stop() {
  for (auto& skill : {_skill0, _skill1, _skill2}) {
    killTweens(skill->node());
    skill->node().scale = {1, 1};
  }
}

// The texts hold the tags of the numbers in their places.
std::string skillLevelText(const DB_Hero_Skill_Model& skill, std::size_t tier, int heroLevel) {
  // LevelUnlocks, DescKeys and Skill_Level_Models run in parallel, one entry for each tier; at()
  // throws where one of them is shorter.
  bool isOpen = heroLevel >= skill.LevelUnlocks.at(tier);
  std::string text = LevelText(tier + 1) + ": " + translate("Hero_Skill/" + skill.DescKeys.at(tier));
  for (auto& stat : skill.Skill_Level_Models.at(tier).DB_Stats) {
    // An empty tag would be found at every place, and the loop below would insert numbers without
    // end.
    if (stat.Tag.empty()) continue;
    std::string number = changeText(stat.Prefix, stat.Value, stat.Type, stat.Sign);
    if (isOpen) number = coloured(Colours::HEX(ColorName::Lime), number);
    // The search goes on behind the number just put in, so a number that contains its own tag is
    // not replaced again.
    for (std::size_t at = 0; (at = text.find(stat.Tag, at)) != std::string::npos; at += number.size())
      text.replace(at, stat.Tag.size(), number);
  }
  if (isOpen) return text;
  return coloured(Colours::HEX(ColorName::Gray), text) + " " +
         coloured("lacking", translate("Ability/level_unlock", {{"0", std::to_string(skill.LevelUnlocks.at(tier))}}));
}
void HeroSkillPanelController::propertiesSet() {
  _parent->destroyChildren();
  auto& skill = *properties().DB_Model;
  _tmpName->set(translate("Hero_Skill/" + skill.NameKey));
  for (std::size_t tier = 0; tier < skill.DescKeys.size(); tier++)
    _itemTempalte.make(*_parent)._tmpLabel->set(skillLevelText(skill, tier, properties().HeroPrefs->Level));
}
void HeroSkillPanelController::frame() {
  if (!input().wentDown()) return;
  auto touched = touchedAt(input().pointer());
  if (touched.empty() || !touched.front()->isInside(node())) hide();
}

// ---- The hero.
void showHeroFigure(Figure& figure, const PrefsV1::HeroPrefs& hero) {
  figure.setFigure(hero.Name);
  figure.setSkin(heroSkin(hero.RarityType));
  figure.restart("idle", true);
}
std::string heroNumberText(float number) { return ShownNumber(double(number), 1); }

void HeroesViewPanelController::created() {
  signal<OnEquipSuccessSignal>().add(this, [this](const SlotRef& slot) {
    if (!isVisible()) return;
    SetStats();
    floatWords(slot->SlotType, gearWords(slot->ItemId, true));
  });
  signal<OnUnequipSuccessSignal>().add(this, [this](const SlotRef& slot) {
    if (!isVisible()) return;
    SetStats();
    floatWords(slot->SlotType, gearWords(slot->ItemId, false));
  });
}
void HeroesViewPanelController::SetData(HeroRecord hero) {
  // The same hero keeps his old numbers, so that SetStats can still see growth. For another one
  // they are cleared, and his higher values do not swell as if he had earned them.
  if (hero != prefs_) {  // what has just grown was the other one's
    numbers_ = {};
    for (Text* number : {&*_tmpDamage, &*_tmpAttackSpeed, &*_tmpCritChance, &*_tmpCritDamage})
      killTweens(number->node(), true);
  }
  prefs_ = std::move(hero);
  _skillPanel->hide(false);
  for (Node* part : {&_skelPreview->node(), &_tmpName->node(), &_tmpLevel->node()}) part->setActive(prefs_ != nullptr);
  if (!prefs_) return;
  node().getInParents<HeroesWindowController>()->SetBackground(prefs_->Elemental);
  _imgIconCard->sprite = AtlasManager::Instance().GetElementIconCircle(lower(prefs_->Elemental));
  _tmpName->set(prefs_->Name);
  // The figure moves under the root of its element; an element without a root here leaves it where
  // it was.
  for (auto& [element, root] : {std::pair<std::string_view, Node*>{"Fire", _rootFire},
                                {"Metal", _rootMetal},
                                {"Wood", _rootWood},
                                {"Earth", _rootEarth},
                                {"Water", _rootWater}})
    if (prefs_->Elemental == element) _skelPreview->node().setParent(*root);
  showPage(0);
  SetDataByUpgrade();
}
void HeroesViewPanelController::SetDataByUpgrade() {
  _tmpLevel->set(
      LevelText(std::to_string(prefs_->Level) + "/" +
                coloured(Colours::HEX(ColorName::White), std::to_string(Formula::LevelMaximum(prefs_->RarityType)))));
  showHeroFigure(*_skelPreview, *prefs_);
  SetStats();
}
static void leap(Node& node, float seconds, std::function<void(float height)> step, float from = 0) {
  killTweens(node, true);
  tween(node, {.seconds = seconds, .ease = Ease::Linear, .unscaled = true, .step = [step = std::move(step), from](float t) {
                 step(std::max(std::sin(t * std::numbers::pi_v<float>), from * (1 - t)));
               }});
}
static constexpr float swelling = 0.4f;
// The text grows to both sides, so it moves right by half of what it gains: 100 wide at height 1
// it becomes 140 and moves by 20. Height 0 puts x back to 0, which is taken as its place of rest.
static void swell(Node& text, float height) {
  text.scale = Vec2{1, 1} * (1 + swelling * height);
  text.position.x = text.box()->size.x * swelling / 2 * height;  // its beginning stays where it is
}
// To be called after the level has gone up: it compares the tiers at Level with those at Level -
// 1, and a skill glints only if this very step opened or raised it.
void HeroesViewPanelController::celebrate() {
  leap(_skelPreview->node(), 0.3f, [this](float height) { _skelPreview->node().position.y = -16 * height; });
  if (isAwakening(prefs_->Level)) leap(_tmpLevel->node(), 0.4f, [this](float height) { swell(_tmpLevel->node(), height); });
  bool isStronger = false;
  auto& skills = tables().DB_Heroes_Skills->GetAll(prefs_->Name);
  for (std::size_t i = 0; i < std::min(skills.size(), _uiHeroSkillItems.size()); i++)
    if (skills[i].levelAt(prefs_->Level) > skills[i].levelAt(prefs_->Level - 1)) {
      isStronger = true;
      _uiHeroSkillItems[i]->glint->restart();
    }
  if (!isStronger) return;
  skillsGlint->restart();
  sound().play("ui_skill_up");
}
void HeroesViewPanelController::SetDataByFusion(HeroRecord hero) {
  // SetData opens the gear page with its buttons, so they can only be put away after it.
  SetData(std::move(hero));
  _viewSkillPanel->hide(false);
  _viewEquipmentPanel->hide(false);
  showButtons(false, false, false);
}
void HeroesViewPanelController::ShowGallery() {
  showPage(1);
  showButtons(false, false, false);
}
void HeroesViewPanelController::showPage(int page) {
  if (page == 1) {
    _viewSkillPanel->show();
    _viewEquipmentPanel->hide(false);
  } else {
    _viewSkillPanel->hide(false);
    _viewEquipmentPanel->show();
  }
  showButtons(page == 1, page == 0, page == 0);
}
void HeroesViewPanelController::showButtons(bool gear, bool skills, bool quick) {
  _btnEquipment->setActive(gear);
  _btnSkill->setActive(skills);
  _btnQuickEquipment->setActive(quick);
}
void HeroesViewPanelController::SetStats() {
  HeroNumbers before = std::exchange(numbers_, heroNumbers(*prefs_));
  auto show = [&](Text& text, float HeroNumbers::* number, std::string_view unit = "") {
    std::string words = heroNumberText(numbers_.*number).append(unit);
    // Growth too small for the one decimal shown does not count: 10.01 to 10.04 leaves the same
    // words and no swelling.
    if (before.*number > 0 && numbers_.*number > before.*number && words != text.text) {
      // Reverses swell: a scale of 1.2 gives 0.2 / 0.4, a height of 0.5. It is read before leap
      // ends the tween that still runs.
      float swollen = (text.node().scale.x - 1) / swelling;  // while one level follows the other it does not shrink
      auto step = [&text](float height) {
        swell(text.node(), height);
        text.colour = height > 0.01f ? "green" : "";
      };
      leap(text.node(), 0.5f, step, swollen);
    }
    // Comes last, because the test above needs the words that were there before.
    text.set(words);
  };
  show(*_tmpDamage, &HeroNumbers::damage);
  show(*_tmpAttackSpeed, &HeroNumbers::attackSpeed);
  show(*_tmpCritChance, &HeroNumbers::critChance, "%");
  show(*_tmpCritDamage, &HeroNumbers::critDamage, "%");
  auto& skills = tables().DB_Heroes_Skills->GetAll(prefs_->Name);
  for (std::size_t i = 0; i < std::min(skills.size(), _uiHeroSkillItems.size()); i++)
    _uiHeroSkillItems[i]->SetData(prefs_, skills[i]);
  for (auto& slot : _uiHeroEquipmentItems) slot->SetData(prefs_);
}
void HeroesViewPanelController::OnBtnHero() {
  _skelPreview->restart("idle_touch", false);
  _skelPreview->queue("idle", true);
}
void HeroesViewPanelController::OnBtnStat() {
  if (prefs_) signal<HeroesStatPopupSignal>().dispatch({prefs_});
}

// ---- Gear.
void HeroesViewPanelController::OnClickQuickEquipment() {
  if (!prefs_) return;
  auto changed = equipBest(*prefs_);
  // If the best gear was already on, there is neither sound nor floating text.
  if (changed.empty()) return;
  sound().play("ui_equip");
  SetStats();
  for (auto& slot : changed) floatWords(slot->SlotType, gearWords(slot->ItemId, true));
}
void HeroesViewPanelController::floatWords(EquipmentType type, const std::vector<std::string>& lines) {
  auto* slot = _viewEquipmentPanel->GetSlotItem(type);
  if (!slot) return;
  float below = 0;
  for (auto& line : lines) {
    // Each line is a node of its own, 28 below the one before, so three start at 0, 28 and 56. It
    // destroys itself at the end of its way.
    Node& words = _statFloating.make(slot->node());
    words.need<Text>().set(line);
    words.position.y += below;
    below += 28;
    moveTo(words, words.position - Vec2{0, Node::unit / 2},
           {.seconds = 1, .ease = Ease::Linear, .unscaled = true, .done = [&words] { words.destroy(); }});
  }
}

}  // namespace Game
