/*
 * Leads from a place in the maze to its fight: one popup shows the enemies and the reward, the
 * next lets the player choose a team, and its start loads the battle scene. The first leaves the
 * enemies in the maze controller, where the second finds them. The slots are the player's own
 * team, not a draft; cards and slot views pass their buttons to the popup, which changes the team
 * and redraws them. For a boss the team is trimmed to the rules and put back if the player leaves
 * without changing it.
 */
#include "game/tournament/fight_popups.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/battle/battle_panel.h"
#include "game/heroes/element_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_every_day.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_resonance.h"
#include "game/tables/keys/strs.h"
#include "game/tournament/reward_row.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/routes.h"
#include "game/ui/scene_loader.h"
#include "game/ui/tester.h"
#include "game/ui/toast_panel.h"

namespace Game {
REGISTER(ItemEnemy)
REGISTER(PopupTournamentFighting)
REGISTER(Tournament_Card)
REGISTER(TournamentSelectHero)
REGISTER(TourmentElemental)
REGISTER(PopupTournamentSelectHero)
REGISTER(PopupTournamentSelectHeroInfo)
OPENS(PopupTournamentFighting_Signal, ScreenIds::PopupTournamentFighting, inHome)
OPENS(PopupTournamentSelectHero_Signal, ScreenIds::PopupTournamentSelectHero, inHome)
OPENS(PopupTournamentSelectHeroInfo_Signal, ScreenIds::PopupTournamentSelectHeroInfo, inHome)

std::string kindTerm(TournamentNodeType type) {
  // Indexed by the number of the type, so the order must follow the enum. Numbers outside 0 to 6
  // are clamped: 9 reads as portal.
  static constexpr std::string_view names[] = {"start",       "battlefield",       "darkside", "boss",
                                               "hero_temple", "immortal_fountain", "portal"};
  return "Tournament/" + std::string(names[std::size_t(std::clamp(int(type), 0, 6))]);
}

// ---- Who waits there.
void ItemEnemy::Init(const std::string& enemyID, ElementalType elemental) {
  auto& atlas = AtlasManager::Instance();
  auto isOneOf = [&](auto& ids) { return std::find(ids.begin(), ids.end(), enemyID) != ids.end(); };
  bool isGreat = isOneOf(Strs::eliteEnemies) || isOneOf(Strs::bossEnemies);
  icon->sprite = atlas.GetMonsterHead(enemyID);
  element->sprite = atlas.GetElementIconCircle(lower(wordOf(elemental)));
  frame->sprite = atlas.GetBaseItemIcon(isGreat ? "legendary" : "normal");
}
void PopupTournamentFighting::propertiesSet() {
  auto& at = properties().place;
  auto* node = player().tournamentPrefs->FindNode(at.floorID, at.levelID, at.nodeID);
  // Without the place in the save there is nothing to show or to fight.
  if (!node) return close();
  auto type = TournamentNodeType(node->nodeType);
  nodeName->set(translate(kindTerm(type) + "_name"));
  nodeText->set(translate(kindTerm(type) + "_content"));
  nodeIcon->sprite = AtlasManager::Instance().GetTournamentNodeIcon(wordOf(type));
  // The team popup takes its enemies from here.
  maze().lstTournamentEnemySelected = node->lstMonster;
  enemyContent->destroyChildren();
  for (auto& enemy : node->lstMonster) lstItemEnemy.make(*enemyContent).Init(enemy.id, enemy.elemental);
  showReward(rewardOf(type, at.floorID, at.levelID), *rewardGold, *rewardAncientCoin, *rewardGem);
  rewardArtifact->SetData({EnumCurrency::Artifact_Card, 1});
  buttonAdvance->setActive(properties().isCurrentLevel);
  buttonNextLevel->setActive(properties().isCurrentLevel && Tester::HasInstance());
}
void PopupTournamentFighting::answer(bool skips) {
  // Copied before close(), so that the answer does not depend on the properties of a closed popup.
  auto then = properties().actAdvance;
  if (!skips) sound().play("maze_fight");
  close();
  if (then) then(skips);
}

// ---- The team. It is the same that fights elsewhere; here all its places are open.
static auto& team() { return player().SelectHeroPrefs->SlotHeroPrefs; }
// Null empties the slot, by letting it take a default hero.
static void put(PrefsV1::SlotHeroPrefs& slot, const PrefsV1::HeroPrefs* hero) {
  slot.Take(hero ? *hero : PrefsV1::HeroPrefs());
  player().SaveSoon();
}
// Ids are compared slot by slot: the same heroes in another order are another team, and an empty
// list matches no team that has slots.
static bool isTeam(const std::vector<PrefsV1::SlotHeroPrefs>& other) {
  return std::ranges::equal(team(), other, {}, &PrefsV1::SlotHeroPrefs::HeroId, &PrefsV1::SlotHeroPrefs::HeroId);
}
// The hero belongs to the maze's list; the pointer should not be kept beyond the next filling of
// it. Null when nobody there has this id.
static const PrefsV1::HeroPrefs* offered(int id) { return findBy(maze().copyHeroPrefs, &PrefsV1::HeroPrefs::Id, id).get(); }

void PopupTournamentSelectHero::propertiesSet() {
  ElementController::Instance()->areAllPlacesOpen = true;
  auto& at = properties();
  // Filled first, because offered() searches this list. Heroes still in it are taken into their
  // slots again and so bring their present numbers; the others leave an empty slot.
  maze().copyHeroPrefs = heroesOfToday();
  for (auto& slot : team())  // who has left, or was a guest of another day
    if (!slot.IsEmpty()) put(slot, offered(slot.HeroId));
  // After the renewal above, so that the team remembered in whole_ holds no one who has left.
  if (isBoss()) RefreshSlot();

  nodeTitle->set(translate(kindTerm(at.tournamentNodeType) + "_name"));
  auto& enemies = maze().lstTournamentEnemySelected;
  for (std::size_t i = 0; i < itemEnemies.size(); i++) {
    itemEnemies[i]->node().setActive(i < enemies.size());
    if (i < enemies.size()) itemEnemies[i]->Init(enemies[i].id, enemies[i].elemental);
  }
  showReward(rewardOf(at.tournamentNodeType, at.floorID, at.levelID), *rewardGold, *rewardAncientCoin, *rewardGem);
  heroList->destroyChildren();
  cards_.clear();
  for (auto& hero : maze().copyHeroPrefs) {
    auto& card = lstHeroCard.make(*heroList);
    card.Init(*this, hero);
    cards_.push_back(&card);
  }
  // Needs the cards made above, since it refreshes them as well.
  UpdateUIBase();
  isStart = false;
  buttonTestStart->setActive(Tester::HasInstance());
  showLocked(*speedX2->_img, !mayDoubleSpeed());
  speedX2->Swap(mayDoubleSpeed() && player().IsAutoSpeedX2);
}
void PopupTournamentSelectHero::hiding() {
  ElementController::Instance()->areAllPlacesOpen = false;
  // If the player has changed a slot, the team no longer equals letIn_ and his new choice stays.
  if (isTeam(letIn_)) team() = whole_;  // who has only looked at the boss keeps his team
  letIn_.clear();
  player().SaveSoon();
}
// Outside a boss fight no element is barred. The heroes keep theirs as text, so the enum is
// compared by its word.
bool PopupTournamentSelectHero::isBarred(std::string_view elemental) const {
  if (!isBoss()) return false;
  auto& barred =
      player().tournamentTournamentEveryDay->GetElementalBlockedInBoss(properties().floorID).lstElementHeroBlocked;
  return std::any_of(barred.begin(), barred.end(), [&](ElementalType element) { return wordOf(element) == elemental; });
}
static bool isPrimitive(std::string_view elemental) { return elemental == "Primitive"; }
// Trims the team for a boss. Take fire A, water B and primitive C with water barred: B is cleared,
// A makes room, and C moves to the front, leaving C and two empty slots. whole_ still holds A, B,
// C, and hiding() restores them if nothing else was changed.
void PopupTournamentSelectHero::RefreshSlot() {
  // On a repeated call the trimmed team must not overwrite the full one.
  if (!isTeam(letIn_)) whole_ = team();  // else only the rules lay over it
  for (auto& slot : team())
    if (isBarred(slot.HeroElemental.value)) slot.Clear();
  // Whoever else stands first makes room for a primitive hero of the team.
  auto& first = team().front();
  auto leader = std::ranges::find_if(team(), [](auto& slot) { return isPrimitive(slot.HeroElemental.value); });
  // Without a primitive hero leader is the end, so the first slot is emptied and stays empty until
  // one is chosen.
  if (leader != team().begin()) first.Clear();
  if (leader != team().end()) first.ChangePlaces(*leader);
  letIn_ = team();
}
void PopupTournamentSelectHero::UpdateUIBase() {
  // A view beyond the team's slots, an empty slot and a hero who is no longer offered are all
  // drawn as empty.
  for (std::size_t i = 0; i < tournamentSelectHero_Bases.size(); i++)
    tournamentSelectHero_Bases[i]->Init(*this, int(i),
                                        i < team().size() && !team()[i].IsEmpty() ? offered(team()[i].HeroId) : nullptr);
  for (auto& card : cards_) card->UpdateUI();
  tourmentElemental->Init();
}

// Walks the slots from the front and takes the first that is empty or holds a hero of the same
// name, who is then replaced. A barred hero, or one already in the team, changes nothing.
void PopupTournamentSelectHero::OnAddHeroToSlot(const PrefsV1::HeroPrefs& hero) {
  if (isBarred(hero.Elemental) || player().SelectHeroPrefs->Contains(hero.Id)) return;
  for (std::size_t i = 0; i < team().size(); i++) {
    auto& slot = team()[i];
    // The first slot at a boss is kept for a primitive hero, so others start looking at the
    // second.
    if (isBoss() && i == 0 && !isPrimitive(hero.Elemental)) continue;
    if (!slot.IsEmpty() && slot.HeroName != hero.Name) continue;
    put(slot, &hero);
    return UpdateUIBase();
  }
  // Reached when no slot would do. A primitive hero would have taken an empty first slot, so if
  // that is empty at a boss, the hero is of another element and the rest are full.
  toast(isBoss() && team().front().IsEmpty() ? "Notification/primitive_first" : "Notification/team_full");
}
// The adding refuses an id already in the team, so the first match is enough. The others do not
// move up: the slot stays empty.
void PopupTournamentSelectHero::OnRemoveHeroFromSlot(const PrefsV1::HeroPrefs& hero) {
  for (auto& slot : team())
    if (!slot.IsEmpty() && slot.HeroId == hero.Id) {
      put(slot, nullptr);
      return UpdateUIBase();
    }
}
void PopupTournamentSelectHero::OnRemoveHeroFromSlot_BySlotID(int slotID) {
  // at() throws for a slot the team does not have.
  auto& slot = team().at(std::size_t(slotID));
  if (slot.IsEmpty()) return;
  put(slot, nullptr);
  UpdateUIBase();
}

void Tournament_Card::Init(PopupTournamentSelectHero& popup, std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  // Set first, because UpdateUI asks the popup who is barred.
  popup_ = popup;
  SetData(std::move(hero));
  UpdateUI();
}
void Tournament_Card::UpdateUI() {
  // Exactly one of the three objects shows. Barred goes before chosen, so a barred hero has
  // neither button.
  bool isBarred = popup_->isBarred(HeroPrefs()->Elemental), isChosen = player().SelectHeroPrefs->Contains(HeroPrefs()->Id);
  objBlockHero->setActive(isBarred);
  objButtonAddHero->setActive(!isBarred && !isChosen);
  objButtonRemoveHero->setActive(!isBarred && isChosen);
}
void Tournament_Card::ButtonAddHero() { popup_->OnAddHeroToSlot(*HeroPrefs()); }
void Tournament_Card::ButtonRemoveHero() { popup_->OnRemoveHeroFromSlot(*HeroPrefs()); }

void TournamentSelectHero::Init(PopupTournamentSelectHero& popup, int id, const PrefsV1::HeroPrefs* hero) {
  popup_ = popup;
  id_ = id;
  // Only at a boss does the first place have its rule, so the mark is hidden elsewhere even on a
  // view with primitiveSlot.
  primitiveMark->setActive(popup.isBoss() && primitiveSlot);
  heroView->node().setActive(hero != nullptr);
  if (!hero) return;
  heroView->setFigure(hero->Name);
  heroView->setSkin(heroSkin(hero->RarityType));
  heroView->play("idle", true);
}
void TournamentSelectHero::ButtonRemoveSlot() { popup_->OnRemoveHeroFromSlot_BySlotID(id_); }

void TourmentElemental::Init() {
  for (std::size_t i = 0; i < imgElemental.size(); i++) {
    bool isFilled = i < team().size() && !team()[i].IsEmpty();
    imgElemental[i]->node().setActive(isFilled);
    if (isFilled)
      imgElemental[i]->sprite = AtlasManager::Instance().GetElementIconCircle(lower(team()[i].HeroElemental.value));
  }
  // The first resonance that holds plays the effect and ends the search, so several do not restart
  // it one after another. It plays anew at each redraw.
  for (auto* row : tables().DB_Resonance->DB_Resonances())
    if (ElementController::Instance()->CheckResonanceElement(row->Id)) return _fxResonance->restart();
}
void TourmentElemental::ButtonInfoElemental() { signal<ResonancePopupSignal>().dispatch(); }

// ---- The start.
void PopupTournamentSelectHero::ButtonTheLaw() {
  signal<PopupTournamentSelectHeroInfo_Signal>().dispatch({properties().tournamentNodeType});
}
void PopupTournamentSelectHero::OnButtonSpeedX2() {
  sound().play("button_click");
  if (!mayDoubleSpeed()) return toast("Notification/unlock_speed_x2");
  // A reference, so the swap changes the player's setting itself; hiding() asks for the saving.
  bool& isDouble = player().IsAutoSpeedX2;
  speedX2->Swap(isDouble = !isDouble);
}
void PopupTournamentSelectHero::ButtonStart() {
  // Asked before isStart is set, so that a refusal does not lock the button.
  if (!player().tournamentTournamentEveryDay->CheckGameHPOfWall()) return toast("Tournament/hp_too_low");
  // Further presses are ignored while the start animation runs. Opening the popup again resets the
  // flag.
  if (std::exchange(isStart, true)) return;
  sound().play("start_click");
  startGraphic->restart("atk", false);
  // An earlier test start may have left this on.
  maze().isBuffHP = false;
  auto go = [this] {
    if (isVisible()) leave();  // not while it closes: the player has turned back
  };
  schedule({.seconds = startGraphic->length("atk"), .whileActive = true}, go, this);
}
void PopupTournamentSelectHero::ButtonTestStart() {
  maze().isBuffHP = true;
  leave();
}
// With letIn_ empty, hiding() no longer takes the team for an unchanged one and keeps it as it is
// for the fight. This must happen before the scene is asked for, since that may hide the popup.
void PopupTournamentSelectHero::leave() {
  letIn_.clear();  // whom the boss bars is out now
  // The popup may be gone when this is called, so it is held by a Ref and tested.
  signal<ScreenLoader_WindowSignal>().dispatch({"Tournament", [self = Ref<PopupTournamentSelectHero>(this)] {
                                                  if (self) self->isStart = false;
                                                }});
}

void PopupTournamentSelectHeroInfo::propertiesSet() {
  nodeTitle->set(translate(kindTerm(properties().tournamentNodeType) + "_name"));
}

}  // namespace Game
