/*
 * Fits the map to the view, builds the castle on it and answers where things may stand. firstFrame
 * settles the scale before CreateCastle, because makeCastle reads it to place the castle.
 * MapSignal goes out last, once bow, barrier and slots have been looked up.
 */
#include "game/combat/field/map_controller.h"
#include "engine/globals/random.h"
#include "engine/tree/camera.h"
#include "engine/ui/ui.h"
#include "game/combat/field/battlefield.h"
#include "game/core/random_utils.h"
#include "game/save/game_data.h"
#include "game/save/records/castle_prefs.h"

namespace Game {
REGISTER(MapController)

void MapController::created() {
  BaseBehaviour::created();
  if (auto* battle = runningBattle()) battle->Map = this;
}

void MapController::firstFrame() {
  node().setWorldPosition(Combat::battlefield().leftEdge->worldPosition());
  Rect view = viewedWorld();
  // A view taller than wide is fitted by height, others by width: 16 units wide with a _width of
  // 1778 gives 16 / 17.78, about 0.9.
  float fit = view.w < view.h ? view.h / (_height / 100) : view.w / (_width / 100);
  Combat::battlefield().entryLine = view.x + view.w - 0.4f;
  scale = node().scale * fit;
  // Only the node's height is capped at 1; the member scale keeps the full value.
  node().scale = {scale.x, std::min(scale.y, 1.f)};
  CreateCastle();
}

void MapController::CreateCastle() { makeCastle(Prefab::load("castle/castle_special")); }
void MapController::makeCastle(const Prefab& prefab) {
  Node& castle = prefab.make(*node().parent());
  CastleObject = castle;
  int tier = GameComponent().castleTier(player().WallPrefs->Tier);
  // Tiers 1 to 5 become places 0 to 4, and other tiers take the first stand. Without a stand at
  // that place the castle stays where the prefab put it.
  std::size_t place = tier >= 1 && tier <= 5 ? std::size_t(tier - 1) : 0;
  if (Node* stand = place < _stands.size() ? _stands[place].get() : nullptr)
    castle.setWorldPosition(stand->worldPosition() + Vec2{1 - scale.x, 0});
  _bow = castle.find("bow");
  _barrier = castle.find("barrier");
  if (_bow) {
    if (Node* fire = _bow->find("fx_fire")) _fxFire = fire->get<Effect>();
    _attackPoint = _bow->find("attack_point");
  }
  // Names count from 1, the array from 0: slot_1 is _slots[0].
  for (std::size_t i = 0; i < _slots.size(); i++) _slots[i] = castle.find("slot_" + std::to_string(i + 1));
  signal<MapSignal>().dispatch();
}

Node* MapController::GetSlot(int index) const {
  return index >= 0 && index < int(_slots.size()) ? _slots[std::size_t(index)].get() : nullptr;
}
int MapController::GetRandomSlotIndex() const {
  std::vector<int> free;
  // A slot is free while its node has no children, so whatever takes one must be put under it.
  for (int i = 0; i < int(_slots.size()); i++)
    if (Node* slot = GetSlot(i); slot && slot->childCount() == 0) free.push_back(i);
  return free.empty() ? -1 : RandomUtils::AnyOf(free, generalRandom());
}
void MapController::ShowStand(int index, std::string_view element) {
  // Without the stand, its Image or a sprite of that name, the picture stays as it is.
  Node* stand = CastleObject ? CastleObject->find("Stand" + std::to_string(index + 1)) : nullptr;
  std::string look = "fields/castle/stand_" + lower(element);
  if (auto* picture = stand ? stand->get<Image>() : nullptr; picture && Sprite::exists(look))
    picture->sprite = Sprite::find(look);
}
Node* MapController::GetSpawnPoint(int index) const {
  return index >= 0 && index < int(_spawnPoints.size()) ? _spawnPoints[std::size_t(index)].get() : nullptr;
}
Node* MapController::GetRandomPoint() const {
  return _randomPoints.empty() ? nullptr : RandomUtils::AnyOf(_randomPoints, generalRandom()).get();
}
Vec2 MapController::RandomPointInBox() const {
  auto& random = generalRandom();
  float u = random.value(), v = random.value();
  // u runs from the barrier at 0 to the entry line at 1. v is centred, so 0 and 1 reach half the
  // scaled box height below and above the middle.
  return {lerp(Pivot().x, Combat::battlefield().entryLine, u),
          _centerBox->worldPosition().y + (v - 0.5f) * _sizeBox.y * node().scale.y};
}

}  // namespace Game
