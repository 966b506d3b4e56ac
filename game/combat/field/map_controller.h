#pragma once
// A battlefield: fits itself to the screen, makes the castle, and knows the lanes of the monsters and the places of the
// heroes.
#include "engine/figures/effect.h"
#include "engine/templates/template.h"
#include "game/combat/field/base_behaviour.h"

namespace Game {

struct MapSignal : Signal<> {};  // the castle stands: heroes may come, the bow takes its arrows

class MapController : public BaseBehaviour {
 public:
  PROPS(MapController, BaseBehaviour)
  PROP(float, _width) = 1778;  // 100 to a unit
  PROP(float, _height) = 1000;
  PROP(Ref<Node>, _anchorRight);
  PROP(std::vector<Ref<Node>>, _stands);       // of the castle, by the tier of the wall
  PROP(std::vector<Ref<Node>>, _spawnPoints);  // one a lane; only their height counts
  PROP(std::vector<Ref<Node>>, _randomPoints);
  PROP(Ref<Node>, _centerBox);
  PROP(Vec2, _sizeBox);  // only its height counts

  Ref<Node> CastleObject;
  Vec2 scale{1, 1};

  Node* GetSlot(int index) const;  // null outside
  int GetRandomSlotIndex() const;  // a free one; -1 when all are taken
  Node* GetRandomSlotTransform() const { return GetSlot(GetRandomSlotIndex()); }
  Node* GetSpawnPoint(int index) const;
  const std::vector<Ref<Node>>& GetAllSpawnPoint() const { return _spawnPoints; }
  void ShowStand(int index, std::string_view element);  // whose hero stands there
  Node* GetRandomPoint() const;
  Vec2 RandomPointInBox() const;  // from the wall, where most monsters stand, to where they enter
  void ArrowRotation(float angle) {
    if (_bow) _bow->rotation = angle;
  }
  Node* AnchorRight() const { return _anchorRight; }
  Node* AttackPoint() const { return _attackPoint; }
  Node* Barrier() const { return _barrier; }
  Node* Bow() const { return _bow; }
  Effect* FxFire() const { return _fxFire; }
  Vec2 Pivot() const { return _barrier->worldPosition(); }

  void created() override;
  void firstFrame() override;
  int startPriority() const override { return 10; }  // after all who wait for MapSignal

 protected:
  virtual void CreateCastle();
  void makeCastle(const Prefab& castle);  // on the stand of its tier

 private:
  Ref<Node> _attackPoint, _bow, _barrier;
  Ref<Effect> _fxFire;
  std::array<Ref<Node>, 4> _slots;
};

}  // namespace Game
