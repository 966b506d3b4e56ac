#pragma once
// The artifacts that the fights of the tournament can bring.
#include "game/tables/db_base.h"

namespace Game {

enum class ArtifactRarity : std::int32_t { Magic, Epic, Rare };
enum class ArtifactType : std::int32_t {
  Leafsong,
  Bloodrage,
  Carnyx,
  ChaosCube,
  Cinderbolt,
  DarkCore,
  CrystalTear,
  Deathrattle,
  EarthenTalisman,
  EbonyGlobe,
  EffigyOfThePanther,
  EmeraldQuill,
  EtherealVeil,
  GoldenBelt,
  BookOfDreams,
  MaidenIsKiss,
  MoltenOrb,
  NexusOfInsanity,
  PaleMoon,
  PhylacteryOfShadows,
  RavenIsShadow,
  RazorClaw,
  BloodGem,
  FinalBreath,
  HeartOfEarth,
};

struct DB_Artifact_Model {
  int id = 0;
  std::string name;                                    // these two are the designers' own
  ArtifactType artifactType = ArtifactType::Leafsong;  // the icon is "artifact/" + its name
  std::string info;
  ArtifactRarity artifactRarity = ArtifactRarity::Magic;
  float value = 0;  // fractions
  float value2 = 0;
  std::string name_I2;
  std::string info_I2;
  std::string rarity_I2;
  bool blocked = false;  // blocked rows are left out of the table

  std::string infoText() const;  // in the player's language, with the values in per cent
};
class DB_Artifact : public DB_Base {
 public:
  using Artifacts = std::vector<DB_Artifact_Model>;

  const DB_Artifact_Model* GetArtifactModel(int id) const;
  std::vector<const DB_Artifact_Model*> CloneListArtifactModel() const;  // a list to draw from
  bool CheckDatabase() const override { return !lstArtifact_Models.empty(); }
  void PullDatabase(Books& books) override;

  PROPS(DB_Artifact, DB_Base)
  PROP(Artifacts, lstArtifact_Models);
};

}  // namespace Game
