/*
 * Sets up the two ends of the battlefield, counts dead monsters and collected currencies, and
 * builds map and heroes. created() has to come before the rest: it begins the battlefield, listens
 * for deaths and lays out the currencies at 0. Income goes through SetCurrencyInGame, whose signal
 * tells listeners which amount is new. Heroes pass from the saved team through appear() to a
 * routine that puts them hidden on a stand and shows them a second later.
 */
#include "game/battle/gameplay_controller.h"
#include "engine/tree/routine.h"
#include "game/combat/field/battlefield.h"
#include "game/combat/field/map_controller.h"
#include "game/heroes/hero.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/vip_controller.h"
#include "game/services/firebase_handler.h"
#include "game/tables/formula.h"

namespace Game {
REGISTER(GameplayController)

void GameplayController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Gameplay = this;
  Combat::battlefield().begin();
  Combat::battlefield().leftEdge = &_anchorCenterLeft->node();
  // Without this start value the first frame() would see a growth from 0 and push the cameras by
  // half a view.
  shownWide_ = screen().width;
  // Adds 1 for Enemy, Elite and Boss and 0 for others, so fallen heroes do not bring the victory
  // nearer.
  signal<Combat::ActorDiedSignal>().add(this,
                                        [this](Combat::Actor& actor) { CountMonsterDied += isMonster(actor.actorType); });
  for (auto tag : {EnumCurrency::Gold, EnumCurrency::Gem, EnumCurrency::Titanium_Crystal_Shard,
                   EnumCurrency::Platinum_Crystal_Shard, EnumCurrency::Fire_Orb, EnumCurrency::Metal_Orb,
                   EnumCurrency::Wood_Orb, EnumCurrency::Earth_Orb, EnumCurrency::Water_Orb, EnumCurrency::Valan_Coin})
    _currencyInGames.push_back({tag, 0});
}

// The window may change its shape in the midst of a battle: the wall stays at its left edge, monsters come from the right.
void GameplayController::frame() {
  float wide = screen().width, before = std::exchange(shownWide_, wide);
  if (before == wide) return;
  // From 1600 to 2000 pixels with a view now 25 units wide, this is 400 / 2000 * 25 = 5. A view
  // grows to both sides of its camera, so a shift of 2.5 keeps the left edge still, while the
  // right anchor and the entry line move the full 5. A narrower window gives a negative value.
  float more = (wide - before) / wide * viewedWorld().w;
  for (Camera* camera : Camera::all()) camera->node().position.x += more / 2;
  _anchorCenterRight->node().position.x += more;
  Combat::battlefield().entryLine += more;
}

bool isMonster(Combat::EActorType type) {
  using enum Combat::EActorType;
  return type == Enemy || type == Elite || type == Boss;
}

// ---- What was collected.
int GameplayController::GetCurrencyInGame(EnumCurrency tag) {
  if (auto* entry = GetCurrency(tag)) return entry->Value;
  fail("battles do not count " + std::string(wordOf(tag)));
}
void GameplayController::SetCurrencyInGame(EnumCurrency tag, int value, bool force) {
  auto* entry = GetCurrency(tag);
  // A currency outside the starting ten gets its entry at its first change. The list may move in
  // memory then, so pointers from GetCurrency must not be kept across this call.
  if (!entry) entry = &_currencyInGames.emplace_back(PrefsV1::CurrencyPrefs{tag, 0});
  entry->Value = force ? value : entry->Value + value;
  signal<CurrencyInGameSignal>().dispatch(tag);
}
void GameplayController::Earn(EnumCurrency tag, int value) {
  // The battle's amount changes first, so whoever hears CurrencyInGameSignal still finds the
  // wallet without this sum.
  SetCurrencyInGame(tag, value, false);
  player().SetCurrency(tag, value);
}
void GameplayController::PayVipGold() {
  // The collected gold contains earlier bonuses, which are taken out first so that no bonus is
  // paid on a bonus. If 100 gold earn 10, the amount becomes 110; after 100 more it is 210, the
  // base 200, the whole bonus 20, and 10 are still due.
  int due = vipGold(GetCurrencyInGame(EnumCurrency::Gold) - vipGold_) - vipGold_;
  if (due <= 0) return;
  vipGold_ += due;  // first: who hears of the gold asks again
  Earn(EnumCurrency::Gold, due);
}

// ---- The map.
void GameplayController::makeMap(std::string_view name) {
  Prefab::load("maps/" + std::string(name)).make(*_worldTranform).setSiblingIndex(0);
}
void GameplayController::CreateMap() {
  // Stage ids count from 1, ten to a map: stages 1 to 10 give map_0, stage 11 gives map_1.
  int map = (player().AdventurePrefs->CurrentStageId - 1) / 10;
  makeMap("map_" + std::to_string(map));
}
void GameplayController::CreateMap_Valan() { makeMap("map_valan"); }

// ---- Heroes.
void GameplayController::CreateHeroes() {
  auto& data = player();
  for (auto& slot : data.SelectHeroPrefs->SlotHeroPrefs)
    if (slot.HasFighter())
      if (auto hero = data.HeroBagPrefs->GetHeroPrefs(slot.HeroId)) appear(hero);
  start(reportHeroes());
}
Routine GameplayController::reportHeroes() {
  auto& data = player();
  // The list is measured and the slot looked up anew in each round, since the team may change
  // during the wait below.
  for (std::size_t i = 0; i < data.SelectHeroPrefs->SlotHeroPrefs.size(); i++) {
    auto& slot = data.SelectHeroPrefs->SlotHeroPrefs[i];
    auto hero = slot.IsEmpty() ? nullptr : data.HeroBagPrefs->GetHeroPrefs(slot.HeroId);
    if (!hero) continue;
    int most = Formula::LevelMaximum(hero->RarityType);
    FirebaseHandler::Instance()->HeroUsage(hero->Name, std::to_string(hero->Level) + "/" + std::to_string(most));
    co_await RealSeconds(0.3f);
  }
}
void GameplayController::CreateTutorialHeroes(const std::vector<Hero>& heroes) {
  for (auto& hero : heroes)
    if (hero) appear(hero);
}
void GameplayController::appear(const Hero& hero) {
  // The look by rarity: 0 and 1 give 1, 2 and 3 give 2, 4 gives 3. Values outside are clamped to
  // the nearest end.
  static constexpr int looks[] = {1, 1, 2, 2, 3};
  if (auto prefab = heroTemplate(*hero, looks[std::clamp(int(hero->RarityType), 0, 4)]))
    start(HeroesAppearRoutine(prefab, hero));
}
Prefab GameplayController::heroTemplate(const PrefsV1::HeroPrefs& hero, int look) {
  std::string path = "heroes/" + hero.Name + "_lv" + std::to_string(look);
  if (Prefab::exists(path)) return Prefab::load(path);
  logOnce(LogLevel::Error, "there is no template " + path + ", so this hero does not appear");
  return {};
}
Node& GameplayController::placeHero(const Prefab& prefab, const Hero& prefs) {
  auto& map = *GameComponent().Map;
  int place = map.GetRandomSlotIndex();
  Node* slot = map.GetSlot(place);
  if (!slot) fail("there is no place left for " + prefs->Name);
  map.ShowStand(place, prefs->Elemental);
  // Made inactive but created at once, so the hero gets his scale, his Prefs and his side before
  // he is switched on.
  Node& made = prefab.makeInactive(*slot);
  made.createNow();
  // Undoes the castle's scale: at 0.8 the hero gets 1.25, and 0.8 * 1.25 is 1 again.
  float scale = 1 / map.CastleObject->scale.x;  // heroes keep their own size
  made.scale = {scale, scale};
  if (auto* actor = made.get<Combat::Actor>()) {
    if (auto* hero = dynamic_cast<Combat::Hero*>(actor)) hero->Prefs = prefs;
    Combat::battlefield().enter(*actor, Combat::battlefield().castle);
  }
  return made;
}
// Both parameters are taken by value because the routine outlives its caller; references could
// dangle after the first wait. The effect comes after 0.5 s, the hero after 1 s.
Routine GameplayController::HeroesAppearRoutine(Prefab prefab, Hero prefs) {
  Ref<Node> hero = placeHero(prefab, prefs);
  co_await Seconds(0.5f);
  _fxAppearPrefab.make(*hero->parent());
  co_await Seconds(0.5f);
  hero->setActive(true);
}

}  // namespace Game
