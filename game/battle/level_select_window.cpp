/*
 * Lets the player choose a team and options for a stage or dungeon, and starts the battle.
 * propertiesSet() fills the window for the chosen place. The team lives in the saved slots, which
 * both the slot views and the hero cards read and change; after a change the window redraws the
 * slots and the cards concerned. A start runs through leave(), which plays an animation, prepares
 * the run and asks the scene loader for its scene. Energy spent on it is remembered in unfought_
 * so that it can be handed back.
 */
#include "game/battle/level_select_window.h"
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "engine/tree/schedule.h"
#include "game/battle/adventure/adventure_spawner.h"
#include "game/battle/adventure/stage_energy.h"
#include "game/battle/battle_panel.h"
#include "game/battle/dungeon/dungeon.h"
#include "game/battle/dungeon/prize_list.h"
#include "game/heroes/element_controller.h"
#include "game/progression/tutorial_controller.h"
#include "game/save/game_data.h"
#include "game/save/records/dungeon_prefs.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/tables/db_resonance.h"
#include "game/tables/keys/script_tutorial.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/equipment_item.h"
#include "game/ui/scene_loader.h"
#include "game/ui/toast_panel.h"
#include <algorithm>
#include <set>
#include <tuple>

namespace Game {
REGISTER(UISlotObject)
REGISTER(UIHeroCardSelectLevel)
REGISTER(UIMonsterItem)
REGISTER(LevelSelectWindowController)

static auto& teamSlots() { return player().SelectHeroPrefs->SlotHeroPrefs; }
// Slots without a fighter are passed over, so a value left in one of them does not count as a
// match.
static bool fightsHere(auto PrefsV1::SlotHeroPrefs::* field, const auto& value) {
  return std::ranges::any_of(teamSlots(), [&](auto& slot) { return slot.HasFighter() && slot.*field == value; });
}

// ---- The places of the team.
void SlotUnlock(PrefsV1::SlotHeroPrefs& slot) {
  static constexpr std::pair<int, int> opens[] = {{0, 0}, {0, 14}, {0, 29}, {1, 9}};  // map and stage to win
  // An open slot is never closed again here, and ids beyond the table keep their state.
  if (slot.IsUnlock || slot.Id < 0 || slot.Id >= int(std::size(opens))) return;
  auto [map, stage] = opens[slot.Id];
  auto* won = player().AdventurePrefs->FindStage(map, stage);
  // Either way is enough: a remote value of 1 opens slots 0 and 1 without a victory, while slot 3
  // then still needs its stage won. A stage not found counts as not won.
  slot.IsUnlock =
      FirebaseController::Instance()->RemoteSettings.hero_slot_unlock >= slot.Id || (won && won->Status == StageWon);
}
void UISlotObject::SetData(LevelSelectWindowController& controller, PrefsV1::SlotHeroPrefs& slot) {
  controller_ = controller;
  // Points into the saved team itself, so ButtonOpen changes the save and not a copy.
  slot_ = &slot;
  open->setActive(slot.IsUnlock);
  closed->setActive(!slot.IsUnlock);
  graphic->node().setActive(slot.HasFighter());
  // A fighter who may not stand here stays visible but dimmed; a tap on a card may replace him.
  graphic->node().alpha = controller.mayStand(slot, slot.HeroElemental) ? 1 : 0.4f;
  if (slot.HasFighter()) SetSlotGraphic();
}
void UISlotObject::SetSlotGraphic() {
  graphic->setFigure(slot_->HeroName);
  auto hero = player().HeroBagPrefs->GetHeroPrefs(slot_->HeroId);
  if (hero) graphic->setSkin(heroSkin(hero->RarityType));
}
void UISlotObject::ButtonOpen() {
  if (!slot_ || !slot_->HasFighter()) return;
  // Copied before Clear(), because the card is looked up by this id afterwards.
  int heroId = slot_->HeroId;
  endToast();
  slot_->Clear();
  player().SaveSoon();
  controller_->UpdateHeroCards(heroId);
  controller_->UpdateSlots();
}

// ---- The heroes to choose from.
void UIHeroCardSelectLevel::SetData(std::shared_ptr<PrefsV1::HeroPrefs> hero) {
  UIInventoryCardTemplate::SetData(std::move(hero));
  CheckSelected();
}
void UIHeroCardSelectLevel::CheckSelected() {
  // Compared by id, not by name: another hero of the same name is not marked as selected.
  selected->setActive(fightsHere(&PrefsV1::SlotHeroPrefs::HeroId, HeroPrefs()->Id));
}
// A tap takes the hero out if he is in the team and puts him in if not. The open slots are tried
// in order, and the first one that is cleared or filled ends the search. With Kai 3 in slot 0, a
// tap on Kai 7 shows the toast there, and the check by name keeps him out of the free slots after
// it.
void UIHeroCardSelectLevel::ButtonClicked() {
  auto& hero = *HeroPrefs();
  bool isTold = false;
  for (auto& slot : teamSlots()) {
    if (!slot.IsUnlock) continue;
    if (slot.HeroId == hero.Id && !slot.IsEmpty()) {
      slot.Clear();
    } else if (slot.HeroName == hero.Name) {
      toast("Notification/hero_exist", {{"0", hero.Name}});
      isTold = true;
      continue;
    } else {
      // A slot held by a fighter who may not stand there counts as free.
      bool isFree = slot.IsEmpty() || !controller_->mayStand(slot, slot.HeroElemental);
      if (!isFree || !controller_->mayStand(slot, hero.Elemental)) continue;
      // A free slot may come before the one where he already stands. Going on lets the loop reach
      // that slot and clear it instead of placing him twice.
      if (fightsHere(&PrefsV1::SlotHeroPrefs::HeroName, hero.Name)) continue;
      controller_->UpdateHeroCards(slot.HeroId);  // who may not stand there gives way
      for (auto& other : teamSlots())
        if (other.HeroName == hero.Name) other.Clear();  // in the maze, too, he stands once
      slot.Take(hero);
    }
    player().SaveSoon();
    // Older toasts are ended, but one shown during this very tap stays.
    if (!isTold) endToast();
    controller_->UpdateSlots();
    return CheckSelected();
  }
  // Reached when no slot was changed. The general refusal is left out if the toast about the name
  // has already given the reason.
  if (!isTold) toast(controller_->refusal());
}

// ---- What the window shows.
const DB_Map_Model* LevelSelectWindowController::GetDataMap() const {
  // StageIndex counts from 0, the table from 1: index 0 asks for row 1. The result may be null,
  // which the callers check.
  return mapOf(player().AdventurePrefs->CurrentDifficulty).Get(properties().StageIndex + 1);
}
// The order matters: the lists are emptied before they are filled, the slots are refreshed before
// the cards read them, and callFirstHero() needs both the cards and the emptyNote that
// UpdateSlots() sets.
void LevelSelectWindowController::propertiesSet() {
  ClearHeroes();
  UpdateSlots();
  CreateHeroCards();
  callFirstHero();
  ShowPlace();
  Options->setActive(isAutoFeatureShown());
  Cost->setActive(energyPrice() > 0);
  Price->set(std::to_string(energyPrice()));
  SetButtonSpeedX2();
  SetButtonAutoRepeat();
  SetButtonAutoNext();
}
void LevelSelectWindowController::ShowPlace() {
  bool isAdventure = properties().ModeType == GameModeType::Adventure;
  stageText->node().setActive(isAdventure);
  if (!isAdventure) return ShowDungeon();
  auto& adventure = *player().AdventurePrefs;
  stageText->setParam("STAGE", std::to_string(adventure.NumberOf(adventure.CurrentMapId(), properties().StageIndex)));
  // Ten stages to an area: index 9 is still area 0, index 23 is area 2.
  int area = properties().StageIndex / 10;
  mapName->set(translate("Common/name_map_" + std::to_string(area)));
  background->sprite = AtlasManager::Instance().GetLevelSelectBg(area);
  CreateLootItems();
  CreateMonsterItems();
}
void LevelSelectWindowController::ClearHeroes() {
  cards_.clear();
  for (auto& list : {heroList, lootList, monsterList}) list->destroyChildren();
}

void LevelSelectWindowController::UpdateSlots() {
  // The order must match elementSprites, since the index of the name picks the picture: "Wood" is
  // 2.
  static constexpr std::string_view names[] = {"Fire", "Metal", "Wood", "Earth", "Water", "Primitive"};
  // The shorter list sets the end, so neither views nor saved slots are overrun.
  for (std::size_t i = 0; i < std::min(slots.size(), teamSlots().size()); i++) {
    auto& slot = teamSlots()[i];
    SlotUnlock(slot);
    auto hero = slot.HasFighter() ? player().HeroBagPrefs->GetHeroPrefs(slot.HeroId) : nullptr;
    // Renews the slot's copy of the hero's data from the bag. If the bag no longer has him, a
    // blank record takes his place. Locked slots are left as they are.
    if (slot.IsUnlock) slot.Take(hero ? *hero : PrefsV1::HeroPrefs());
    slotElements.at(i)->node().setActive(hero != nullptr);
    if (hero)
      for (std::size_t e = 0; e < std::size(names); e++)
        if (hero->Elemental == names[e]) slotElements[i]->sprite = elementSprites.at(e);
    slots[i]->SetData(*this, slot);
  }
  emptyNote->setActive(std::ranges::none_of(teamSlots(), &PrefsV1::SlotHeroPrefs::HasFighter));
  // The first resonance that holds restarts the effect and leaves the method, so anything that
  // must run each time belongs above this loop.
  for (auto* row : tables().DB_Resonance->DB_Resonances())
    if (ElementController::Instance()->CheckResonanceElement(row->Id)) return resonanceEffect->restart();
}
void LevelSelectWindowController::CreateHeroCards() {
  // A copy, so that sorting does not change the order in the player's bag.
  auto heroes = player().HeroBagPrefs->HeroPrefs;
  // Level counts before rarity, higher ones first. Equal ones keep the order of the bag.
  auto rank = [](auto& hero) { return std::pair(hero->Level, hero->RarityType); };
  std::stable_sort(heroes.begin(), heroes.end(), [&](auto& a, auto& b) { return rank(a) > rank(b); });
  std::set<std::tuple<std::string, RarityType, int>> shown;  // of equal ones one is enough
  for (auto& hero : heroes) {
    if (!shown.emplace(hero->Name, hero->RarityType, hero->Level).second) continue;
    auto& card = heroCard.make(*heroList);
    card.SetController(*this);
    card.SetData(player().SelectHeroPrefs->bestTwin(heroes, *hero));
    cards_.push_back(&card);
  }
}
void LevelSelectWindowController::UpdateHeroCards(int heroId) {
  for (auto& card : cards_)
    if (card && card->HeroPrefs()->Id == heroId) card->ResetToDefault();
}
void LevelSelectWindowController::CreateLootItems() {
  auto* stage = GetDataMap();
  if (!stage) return;
  for (auto& loot : stage->MonsterLootItems) AddLoot(loot.ItemTag);
  for (auto& loot : stage->LootEquipments) {
    // Pieces with a weight of 0 or less, or without a row in DB_Items, are not shown.
    auto* item = loot.Weight > 0 ? tables().DB_Items->Get(loot.ItemId) : nullptr;
    if (!item) continue;
    lootEquipment.make(*lootList).getInChildren<UIEquipmentItem>()->SetData(pieceOf(loot.ItemId));
  }
}
void LevelSelectWindowController::CreateMonsterItems() {
  if (auto* stage = GetDataMap())
    for (auto& id : stage->MonsterIds) AddMonster(id);
}

void UIMonsterItem::SetData(std::string_view monsterId) {
  head->sprite = AtlasManager::Instance().GetMonsterHead(monsterId);
}

void LevelSelectWindowController::ShowDungeon() {
  auto dungeon = dungeonOf(properties().ModeType);
  auto level = levelOf(dungeon, properties().StageIndex);
  mapName->set(level.title());
  background->sprite = Sprite::find("fields/battle/" + std::string(kindOf(dungeon).name));
  for (auto& prize : level.prizes) {
    // AddLoot passes on only the tag, so a fragment goes through addPrizes with its whole prize
    // and its own template.
    if (prize->CurrencyTag == EnumCurrency::Fragment) addPrizes(*lootList, {prize}, {}, lootFragment);
    else AddLoot(prize->CurrencyTag);
  }
  for (auto& id : level.monsters) AddMonster(id);
}
void LevelSelectWindowController::AddLoot(EnumCurrency tag) {
  lootCurrency.make(*lootList).getInChildren<UICurrencyItem>()->SetData({tag, 0});
}
void LevelSelectWindowController::AddMonster(std::string_view id) { monsterTemplate.make(*monsterList).SetData(id); }

// Who has never fought need not know yet how to call his first hero.
void LevelSelectWindowController::callFirstHero() {
  // Acts only while the tutorial step is open and the team is empty. The hero is called through
  // his card's click, so the same rules hold as for a tap; without a card for him nothing happens.
  if (TutorialController::Instance().IsComplete(ScriptTutorial::Tag::GoStart) || !emptyNote->activeSelf()) return;
  auto kai = std::find_if(cards_.begin(), cards_.end(), [](auto& card) { return card && card->HeroPrefs()->Name == "Kai"; });
  if (kai != cards_.end()) (*kai)->ButtonClicked();
}
void LevelSelectWindowController::firstFrame() {
  using Tag = ScriptTutorial::Tag;
  TutorialController::Instance().asks(*this, {{Tag::GoStart, startButton}, {Tag::GoStart4, startButton}});
}

// ---- Options of the battle. Repeating and going on exclude each other.
void LevelSelectWindowController::SetButtonSpeedX2() {
  showLocked(*speedX2->_img, !mayDoubleSpeed());
  // A locked button shows off, but the saved choice stays untouched, unlike with the two options
  // below.
  speedX2->Swap(mayDoubleSpeed() && player().IsAutoSpeedX2);
}
void LevelSelectWindowController::SetButtonAutoRepeat() {
  showLocked(*autoRepeat->_img, !mayRepeat());
  // While locked, this also writes false into the saved choice. If both options were saved as on,
  // repeating wins: its setter clears IsAutoNextEnable before SetButtonAutoNext() reads it.
  SetAutoRepeat(mayRepeat() && player().IsAutoRepeatEnable);
}
void LevelSelectWindowController::SetButtonAutoNext() {
  showLocked(*autoNext->_img, !mayGoOn());
  SetAutoNext(mayGoOn() && player().IsAutoNextEnable);
}
void LevelSelectWindowController::SetAutoRepeat(bool on) {
  autoRepeat->Swap(player().IsAutoRepeatEnable = on);
  // The two setters call each other only with false, which calls nothing further, so this cannot
  // go round in circles.
  if (on) SetAutoNext(false);
}
void LevelSelectWindowController::SetAutoNext(bool on) {
  autoNext->Swap(player().IsAutoNextEnable = on);
  if (on) SetAutoRepeat(false);
}
void LevelSelectWindowController::OnButtonSpeedX2() {
  if (!mayDoubleSpeed()) return toast("Notification/unlock_speed_x2");
  bool& isDouble = player().IsAutoSpeedX2;
  isDouble = !isDouble;
  FirebaseHandler::Instance()->X2Click(isDouble ? 1 : -1);
  SetButtonSpeedX2();
}
void LevelSelectWindowController::OnButtonAutoRepeat() {
  if (mayRepeat()) SetAutoRepeat(!player().IsAutoRepeatEnable);
  else toast("Notification/unlock_auto_repeat");
}
void LevelSelectWindowController::OnButtonAutoNext() {
  if (mayGoOn()) SetAutoNext(!player().IsAutoNextEnable);
  else toast("Notification/unlock_auto_next");
}
void LevelSelectWindowController::ButtonElement() { signal<ResonancePopupSignal>().dispatch(); }

// ---- The start.
void LevelSelectWindowController::ButtonStart() {
  // isStarted_ is set in leave(), after payment. A second tap during the animation therefore pays
  // nothing, while a start refused for lack of energy can be tried again.
  if (!isStarted_) StartBattle();
}
void LevelSelectWindowController::StartBattle() {
  if (properties().ModeType == GameModeType::Adventure) StartAdventure();
  else StartDungeon();
}
// The job belongs to the scene's window, not to its being open: who has paid gets the battle, whatever is tapped meanwhile.
void LevelSelectWindowController::leave(std::function<std::string_view()> prepare) {
  // prepare runs when the animation has ended, right before the loader is asked, and returns the
  // name of the scene. Until then the save is not switched to the new run.
  isStarted_ = true;
  lighting->setActive(true);
  startGraphic->restart("atk", false);
  after(
      startGraphic->length("atk"),
      [this, prepare = std::move(prepare)] {
        signal<ScreenLoader_WindowSignal>().dispatch(
            {std::string(prepare()), [self = Ref<LevelSelectWindowController>(this)] {
               // The window may be gone by the time the loader calls this, hence the Ref and not a
               // bare pointer. Otherwise the start button works again and unfought energy returns.
               if (!self) return;
               self->isStarted_ = false;
               self->giveBack();
             }});
      },
      this);
}
void LevelSelectWindowController::giveBack() {
  // The sum is set to 0 before it is paid back, so a second call, say from appQuit() after the
  // loader's callback, returns nothing more.
  if (int cost = std::exchange(unfought_, 0)) player().SetCurrency(EnumCurrency::Energy, cost);
}
void LevelSelectWindowController::appQuit() { giveBack(); }  // the battle would have come in a moment
int LevelSelectWindowController::energyPrice() const {
  // Dungeons cost 0, which also hides the price in propertiesSet().
  return properties().ModeType == GameModeType::Adventure ? energyCost(player().AdventurePrefs->CurrentDifficulty) : 0;
}
bool LevelSelectWindowController::pay() {
  int cost = energyPrice();
  if (!player().TrySpend(EnumCurrency::Energy, cost)) {
    toast("Notification/energy_not_enough");
    return false;
  }
  // Set only after the energy has really been spent; a refused payment leaves nothing to give
  // back.
  unfought_ = cost;
  sound().play("start_click");
  subEnergy.make(*energyAnchor).need("Label").need<Text>().set("-" + std::to_string(cost));
  return true;
}
void LevelSelectWindowController::StartAdventure() {
  if (!pay()) return;
  // What was paid for is what is fought, whichever map is looked at meanwhile.
  leave([stage = properties().StageIndex + 1, difficulty = player().AdventurePrefs->CurrentDifficulty] {
    auto& adventure = *player().AdventurePrefs;
    adventure.CurrentDifficulty = difficulty;
    adventure.CurrentStageId = stage;
    return "game";
  });
}
void LevelSelectWindowController::StartDungeon() {
  // Dungeon and level are fixed at the tap, but beginRun() is called only after the animation.
  // There is no pay() here, so unfought_ is not set.
  leave([dungeon = dungeonOf(properties().ModeType), level = properties().StageIndex] { return beginRun(dungeon, level); });
}

}  // namespace Game
