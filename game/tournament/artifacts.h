#pragma once
// What the artifacts of the day do in the fights of the maze. Most raise a number of whoever carries an ArtifactBuffPassive:
// the heroes, the bow and the wall. Those that act on monsters belong to the spawner, some of the wall's to the wall.
#include "game/combat/status/status.h"
#include "game/heroes/passive.h"
#include "game/tables/db_artifact.h"

namespace Game {

const DB_Artifact_Model* ownedArtifact(ArtifactType type);  // the first one of today, or null
bool ownsArtifact(ArtifactType type, ArtifactRarity rarity);

namespace Combat {

// A status on the hits of a hero, as often as one of his numbers says; that is read at the first hit.
class TourStatusDamageEffect : public StatusDamageEffect {
 public:
  PROPS(TourStatusDamageEffect, StatusDamageEffect)
  void apply(Actor& attacker, Actor& defender) override;

 protected:
  virtual StatKey chance() const { return StatKey::BLEEDING_CHANCE; }

 private:
  bool isGetChance = false;
};
class TourStatusDeBuffArmorEffect : public TourStatusDamageEffect {
 public:
  PROPS(TourStatusDeBuffArmorEffect, TourStatusDamageEffect)
 protected:
  StatKey chance() const override { return StatKey::ARMOR_MUL; }
};

class ArtifactBuffPassive : public Component {
 public:
  PROPS(ArtifactBuffPassive, Component)
  void firstFrame() override;
  int startPriority() const override { return 1; }  // its carrier has its numbers

 private:
  void apply(const DB_Artifact_Model& artifact);
  void raise(StatKey key, float share);  // of its base
  void add(StatKey key, float amount);
  void giveBack(float share);  // of each wound
  void rideOnShots(TourStatusDamageEffect& effect, const PrefabOf<BaseStatus>& status);
  void slowWhoeverIsHit();
  void rainArrows(float period);
  Ref<Actor> actor_;
  float lastHealth_ = 0;
};

// Of Rova and of primitive heroes. Once her great skill is over, theirs may be ready again, and all heroes strike harder for
// a while.
class PrimitiveArtifactPassive : public NumberedPassive<1> {
 public:
  PROPS(PrimitiveArtifactPassive, NumberedPassive<1>)
  PROP(PrefabOf<BaseStatus>, objDamageEffPrimitive);

 protected:
  void start() override;

 private:
  void SkillComplete(Actor& actor);
  bool hasArtifact = false, hasArtifactBuffDamage = false;
};

}  // namespace Combat
}  // namespace Game
