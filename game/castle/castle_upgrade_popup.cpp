/*
 * Shows the bow or the wall beside its next step and carries that step out: a level for gold, or
 * an awakening for materials. propertiesSet() rebuilds both cards and the price from the player's
 * record. ButtonUpgrade() chooses between awaken() and levelUp(), which pay first, then change the
 * record through CastlePart's references and have the popup rebuilt. raise() is a level without
 * its payment, so the tutorial's free levels use it too. The reveal and celebrate() must follow
 * the rebuild, which would undo them.
 */
#include "game/castle/castle_upgrade_popup.h"
#include "engine/platform/sound.h"
#include "game/core/string_extensions.h"
#include "game/progression/counters.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/services/firebase_handler.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/colours.h"
#include "game/ui/navigation_controller.h"
#include "game/ui/toast_panel.h"
#include "game/wallet/not_enough_popup.h"

namespace Game {
REGISTER(UICastleUpgrade)
REGISTER(CastleUpgradePopupController)
OPENS(CastleUpgradePopupSignal, ScreenIds::CASTLE_UPGRADE_POPUP, inHome)

// What differs between the two.
struct CastleWords {
  std::string_view place;
  // Called with the new level after a paid step or an awakening, but not after a free level.
  void (FirebaseHandler::*tellLevel)(int level);
  // A lack of this one leads to the castle gift pack, in tellShortage().
  EnumCurrency crystal;
  // The steps stand for the three free levels; the last tag points at the close button.
  const char *steps[3], *closes;
};
static const CastleWords& wordsOfPart(bool isBow) {
  using Tag = ScriptTutorial::Tag;
  // Static, because the function returns a reference to it.
  static constexpr CastleWords bow{LocationKey::Castle_Bow,
                                   &FirebaseHandler::BowUpgrade,
                                   EnumCurrency::Platinum_Crystal,
                                   {Tag::GoUpgradeBow, Tag::GoUpgradeBow2, Tag::GoUpgradeBow3},
                                   Tag::GoCloseTabBow};
  static constexpr CastleWords wall{LocationKey::Castle_Wall,
                                    &FirebaseHandler::WallUpgrade,
                                    EnumCurrency::Titanium_Crystal,
                                    {Tag::GoUpgradeWall, Tag::GoUpgradeWall2, Tag::GoUpgradeWall3},
                                    Tag::GoCloseTabWall};
  return isBow ? bow : wall;
}

// ---- The cards.
void UICastleUpgrade::SetData(const CastlePart& current, int nextTier, int nextLevel) {
  // Past the last level or tier there is nothing to show: the card is emptied and its lines are
  // left as they were.
  bool exists = nextLevel <= CastlePart::MaxLevel && nextTier <= CastlePart::MaxTier;
  for (Node* content : {_topContent, _bodyContent, _botContent}) content->setActive(exists);
  if (!exists) return;
  auto& atlas = AtlasManager::Instance();
  _imgIcon->sprite = current.isBow ? atlas.GetBowIcon(nextTier) : atlas.GetWallIcon(nextTier);
  _tmpName->set(current.nameOf(nextTier));
  _tmpLevel->set(LevelText(current.levelInTier(nextTier, nextLevel)));

  // Both cards are measured against the present level, so the current card compares a level with
  // itself and shows no green.
  auto before = current.numbers(current.Tier, current.Level), after = current.numbers(nextTier, nextLevel);
  auto lines = properties();
  for (std::size_t i = 0; i < lines.size(); i++) {
    lines[i]->node().setActive(i < after.size());
    // Removes what an earlier celebrate() may have left, a green line or a tween still running.
    lines[i]->colour.clear();
    killTweens(*lines[i]);
    if (i >= after.size()) continue;
    std::string value = castleNumberText(after[i].shown(), after[i].isShare);
    // Compares the texts and not the numbers: growth from 151.2 to 151.4 reads as 151 both times
    // and gets no green. The percent sign is added only afterwards, since the other text has none.
    bool isBetter = value != castleNumberText(before[i].shown(), after[i].isShare);
    if (after[i].isShare) value += "%";
    if (isBetter) value = coloured(Colours::GREEN.write(), value);
    lines[i]->setTerm("Castle_Window/" + std::string(after[i].term));
    lines[i]->setParam(after[i].param, value);
  }
}

void UICastleUpgrade::celebrate(const CastlePart& raised) {
  Node &icon = _imgIcon->node(), &level = _tmpLevel->node();
  // The new targets are taken from the present scale and position, so a bump still running has to
  // end first, or quick taps would add up.
  killTweens(icon, true);
  killTweens(level, true);
  scaleTo(icon, icon.scale * 1.3f, {.seconds = 0.12f, .loops = 2, .yoyo = true});
  moveTo(level, level.position - Vec2{0, 12}, {.seconds = 0.12f, .loops = 2, .yoyo = true});
  // Looks back one level within the same tier, which suits a level gained but not an awakening.
  auto before = raised.numbers(raised.Tier, raised.Level - 1), after = raised.numbers(raised.Tier, raised.Level);
  auto lines = properties();
  for (std::size_t i = 0; i < std::min(after.size(), lines.size()); i++) {
    if (castleNumberText(before[i].shown(), after[i].isShare) == castleNumberText(after[i].shown(), after[i].isShare))
      continue;
    lines[i]->colour = "green";
    tween(*lines[i], {.seconds = 0.5f, .done = [line = lines[i]] { line->colour.clear(); }});
  }
}

// ---- The popup prepares the next step anew after each.
CastlePart CastleUpgradePopupController::part() const {
  // What is returned refers to the player's record, so even a copy of it writes there. With
  // neither record set this fails, so callers that may come too early ask hasProperties() first.
  auto& record = properties();
  if (record.BowPrefs) return *record.BowPrefs;
  if (record.WallPrefs) return *record.WallPrefs;
  fail("neither the bow nor the wall is to be raised");
}
void CastleUpgradePopupController::propertiesSet() {
  reveal->hide();
  // The prices are made anew below and would pile up next to the old ones.
  _materialGroup->destroyChildren();
  CastlePart raised = part();
  bool awakens = raised.awakensNext(), isDone = raised.Level >= CastlePart::MaxLevel;
  auto& tutorial = TutorialController::Instance();
  if (auto& steps = wordsOfPart(raised.isBow).steps; awakens && tutorial.IsComplete(ScriptTutorial::Tag::GoCastle))
    tutorial.Complete({steps[0], steps[1], steps[2]});  // no level is left that could be given
  bool hasMore = !isDone || raised.Tier < CastlePart::MaxTier;
  _rootBotPanel->setActive(hasMore);
  atMaximum->setActive(!hasMore);
  _uiCurrent->SetData(raised, raised.Tier, raised.Level);
  // An awakening raises tier and level together. At the highest level the next one is out of
  // range, and SetData() empties the card.
  _uiNext->SetData(raised, raised.Tier + awakens, raised.Level + 1);
  for (auto* text : {&*_tmpHeader, &*_tmpButtonLabel}) text->setTerm(awakens ? "Common/awaken" : "Common/upgrade");
  auto addCost = [&](EnumCurrency tag, int amount) { _materialObjTemplate.make(*_materialGroup).SetPrice({tag, amount}); };
  if (awakens)
    for (auto& material : raised.awakenCost(raised.Tier + 1)) addCost(material.Tag, material.Amount);
  else if (!isDone) addCost(EnumCurrency::Gold, raised.levelCost(raised.Level));
}

void CastleUpgradePopupController::ButtonUpgrade() {
  CastlePart raised = part();
  auto& tutorial = TutorialController::Instance();
  auto& words = wordsOfPart(raised.isBow);
  // Gifts come with the end of their step. Who taps through them does not mean to pay for the next.
  if (tutorial.IsVisible({words.steps[0], words.steps[1], words.steps[2]}) || tutorial.IsNext(words.closes)) return;
  // Awakening is asked first, because the last level of a tier is not left by paying gold for
  // another level.
  if (raised.awakensNext()) awaken(raised);
  else if (raised.Level >= CastlePart::MaxLevel) toast("Notification/level_maximum");
  else levelUp(raised);
}
void CastleUpgradePopupController::awaken(CastlePart raised) {
  auto& data = player();
  auto& words = wordsOfPart(raised.isBow);
  // Read before Tier goes up; afterwards Tier + 1 would mean the awakening after this one.
  auto cost = raised.awakenCost(raised.Tier + 1);
  if (!data.TrySpend(cost)) {
    // The first material that falls short decides what the player is told, even if several do.
    for (auto& material : cost)
      if (data.GetCurrencyValue(material.Tag) < material.Amount) return tellShortage(raised, material.Tag);
    return;
  }
  for (auto& material : cost)
    if (material.Tag == EnumCurrency::Gold)
      FirebaseHandler::Instance()->GoldConsume(words.place, ActionKey::Awaken, material.Amount);
  _fxAwaken->restart();
  // The record changes before propertiesSet(), which reads it. The reveal comes after, because
  // propertiesSet() hides it.
  ++raised.Level;
  ++raised.Tier;
  propertiesSet();
  std::string tier = std::to_string(raised.Tier);
  if (raised.isBow) reveal->bow("set " + tier, raised.nameOf(raised.Tier));
  else reveal->thing("wall_icon/icon_wall_lv" + tier, raised.nameOf(raised.Tier));
  sound().play("ui_awaken");
  if (raised.isBow) signal<BowAwakenedSignal>().dispatch(raised.Tier);
  else signal<WallAwakenedSignal>().dispatch(raised.Tier);
  (*FirebaseHandler::Instance().*words.tellLevel)(raised.Level);
}
void CastleUpgradePopupController::levelUp(CastlePart raised) {
  auto& words = wordsOfPart(raised.isBow);
  // Taken before raise() moves Level on, so that the amount reported is the amount paid.
  int cost = raised.levelCost(raised.Level);
  if (!player().TrySpend(EnumCurrency::Gold, cost)) {
    signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gold, [] { NavigationController::ShowShopGold(); }});
    return;
  }
  raise(raised);
  sound().play("ui_lvup");
  FirebaseHandler::Instance()->GoldConsume(words.place, ActionKey::Upgrade, cost);
  (*FirebaseHandler::Instance().*words.tellLevel)(raised.Level);
}
// Asks for no payment: levelUp() has taken it already, and the tutorial gives the level free.
void CastleUpgradePopupController::raise(CastlePart raised) {
  _fxLevelUp->restart();
  ++raised.Level;
  if (raised.awakensNext()) hasNews();  // which costs other things, too
  propertiesSet();
  // Has to follow propertiesSet(), whose SetData() would stop the tweens and clear the colour.
  _uiCurrent->celebrate(raised);
}
void CastleUpgradePopupController::tellShortage(const CastlePart& raised, EnumCurrency lacking) const {
  if (lacking == wordsOfPart(raised.isBow).crystal)
    signal<NotEnoughPopupSignal>().dispatch(
        {LocationKey::Gift_Castle_Package, [] { NavigationController::ShowCastleGiftPack(); }});
  else if (lacking == EnumCurrency::Gem)
    signal<NotEnoughPopupSignal>().dispatch({LocationKey::Shop_Gem, [] { NavigationController::ShowShopGem(); }});
  else toast("Notification/not_enough_material");
}

// Three free levels one after the other, then the way out.
void CastleUpgradePopupController::created() {
  // Both parts share this popup, so the steps of both are registered on it, and isBow tells which
  // of them apply to the part on show.
  for (bool isBow : {true, false}) {
    auto& words = wordsOfPart(isBow);
    auto when = [this, isBow](Ref<Node> button) {
      // Without properties, or with the other part on show, the step gets no target.
      // hasProperties() stands first because part() would fail.
      return [this, isBow, button] { return hasProperties() && part().isBow == isBow ? button.get() : nullptr; };
    };
    for (auto* step : words.steps)
      TutorialController::Instance().asks(
          *this, {{.step = step, .target = when(_upgradeButton), .then = [this] { raise(part()); }}});
    TutorialController::Instance().asks(*this, {{words.closes, when(_closeButton)}});
  }
}

}  // namespace Game
