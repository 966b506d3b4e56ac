/*
 * Moves loot over the field and hands each object back to its pool at the end. Orbs, shards and
 * gear are credited in SetData, before anything moves, so their bounce and fade are only show. A
 * coin is handed to the main panel when its flight ends or land() cuts it short. Since objects are
 * used again, SetData puts back what the last run moved, shrank or faded.
 */
#include "game/battle/drops.h"
#include "engine/globals/random.h"
#include "engine/globals/time.h"
#include "engine/tree/schedule.h"
#include "game/battle/game_mode_controller.h"
#include "game/battle/gameplay_controller.h"
#include "game/battle/main_panel_controller.h"
#include "game/combat/motion/path_finder.h"
#include "game/core/random_utils.h"
#include "game/save/records/equipment_prefs.h"
#include "game/save/rewards.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_items.h"
#include "game/ui/atlas_manager.h"

namespace Game {
REGISTER(ItemDrop)
REGISTER(CoinDrop)
REGISTER(TitaniumShardDrop)
REGISTER(EquipmentItemDrop)
#define X(Class, tag) REGISTER(Class)
CURRENCY_DROPS(X)
#undef X

Routine ItemDrop::BounceRoutine(std::function<void()> onComplete) {
  // The start is read after this wait, so a position given later in the same frame still counts.
  co_await EndOfFrame();
  Vec2 from = node().worldPosition();
  auto& random = generalRandom();
  Vec2 way = Vec2{random.range(-1.f, 1.f), random.range(-1.f, 1.f)}.normalized();
  for (float t = 0; t < 1;) {
    t += dt() * bounceSpeed;
    // (t + 1) squared runs from 1 to 4, which takes the sine through three full turns; abs folds
    // them into six hops that get quicker, and 1 - t lowers them.
    float height = std::abs((1 - t) * std::sin(6.28f * (t + 1) * (t + 1)));
    Vec2 next = from + way * t + Vec2{0, height * bounceAmount};
    auto* field = Combat::pathfinder();
    // Left before the move, so the drop rests at its last point inside the field; onComplete still
    // runs.
    if (field && !field->inBounds(next)) break;
    node().setWorldPosition(next);
    co_await EndOfFrame();
  }
  onComplete();
}

// ---- Coins.
void CoinDrop::SetData(int value, Vec2 target) {
  value_ = value;
  // Whole units count: a distance of 10.7 takes 10 * 0.033 = 0.33 seconds.
  float seconds = std::floor(distance(node().worldPosition(), target)) * 0.033f;
  Vec2 above = node().worldPosition() + Vec2{0, 1};
  flight_ = moveToWorld(
      node(), above, {.seconds = 0.5f, .ease = Ease::OutQuart, .done = [=, this] {
                        // The handle is replaced by that of the second leg, so land() can end the
                        // flight in either one.
                        flight_ = moveToWorld(
                            node(), target, {.seconds = seconds, .ease = Ease::Linear, .done = [this] { arrive(value_); }});
                      }});
}
void CoinDrop::land() {
  // A coin that has arrived is no longer playing; without this test it would be collected twice.
  if (!flight_.isPlaying()) return;
  flight_.kill();
  arrive(value_);
}
void CoinDrop::arrive(int value) {
  PoolRecycle();
  if (auto* panel = GameModeController::Instance()->MainPanel()) panel->CollectCoin(value);
}

// ---- Orbs and shards.
void CurrencyDrop::created() {
  ItemDrop::created();
  // Read once when the object is made, before a fade has changed the picture.
  place_ = _render->node().position;
  scale_ = _render->node().scale;
}
void CurrencyDrop::SetData(int value, Vec2) {
  GameComponent().Gameplay->Earn(currency(), value);
  _render->node().position = place_;
  _render->node().scale = scale_;
  _shadow->node().alpha = 1;
  start(BounceRoutine([this] { fade(); }));
}
void CurrencyDrop::fade() {
  Node& picture = _render->node();
  fadeTo(_shadow->node(), 0, {.seconds = 0.35f, .ease = Ease::Linear});
  moveTo(picture, picture.position + Vec2{0, 1}, {.seconds = riseSeconds(), .ease = Ease::Linear});
  scaleTo(picture, {lastScale(), lastScale()}, {.seconds = 0.35f, .ease = Ease::Linear});
  // Waits for the longer of rise and shrinking: 0.5 seconds by default, 0.35 for the titanium
  // shard.
  after(std::max(riseSeconds(), 0.35f), [this] { PoolRecycle(); }, this);
}

// ---- Gear.
void EquipmentItemDrop::SetData(std::string_view id, int value, Vec2) {
  auto* item = tables().DB_Items->Get(std::string(id));
  // An unknown id credits nothing, and the object goes straight back to the pool.
  if (!item) return PoolRecycle();
  auto piece = std::make_shared<PrefsV1::EquipmentPrefs>(item->Id, item->EquipmentType);
  // Counted in two places: here for the battle's own list, in the next line for the player.
  GameComponent().Gameplay->EquipmentInGames().AddItem(piece, value);
  CreditReward(*gearReward(item->Id, value));

  _render->sprite = AtlasManager::Instance().GetHeroEquipmentIcon(item->Icon);
  _render->node().alpha = _shadow->node().alpha = 1;
  _render->node().position = {0, 0.5f};
  start(BounceRoutine([this] { hover(); }));
}
void EquipmentItemDrop::hover() {
  Node& picture = _render->node();
  // Endless by itself; the fade below sets the end, after 1.2 + 0.5 = 1.7 seconds.
  moveTo(picture, picture.position + Vec2{0, 0.25f}, {.seconds = 1, .ease = Ease::Linear, .loops = -1, .yoyo = true});
  fadeTo(_shadow->node(), 0, {.seconds = 0.5f, .ease = Ease::Linear, .delay = 1.2f});
  fadeTo(picture, 0, {.seconds = 0.5f, .ease = Ease::Linear, .delay = 1.2f, .done = [this] { PoolRecycle(); }});
}

}  // namespace Game
