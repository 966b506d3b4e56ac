/*
 * Fills a flat list of artifacts from one sheet, finds them by a linear search on id, and puts
 * their values into the translated description.
 */
#include "game/tables/db_artifact.h"
#include "engine/text/translate.h"

namespace Game {
TABLE(DB_Artifact)

void DB_Artifact::PullDatabase(Books& books) {
  books.sheet("tournament/DB_Artifact").each([&](const Row& row) {
    // The trim makes a 1 with spaces around it count as blocked too.
    if (row["ID"].empty() || trim(row["Blocked"].text) == "1") return;
    DB_Artifact_Model m;
    row("ID", m.id)("ArtifactName", m.name)("Info", m.info)("Value", m.value)("Value2", m.value2);
    row("Name_I2", m.name_I2)("Info_I2", m.info_I2)("Rarity_I2", m.rarity_I2);
    m.artifactType = row["ArtifactType"].orElse(ArtifactType::Leafsong);
    m.artifactRarity = row["Rarity"].orElse(ArtifactRarity::Magic);
    row["ArtifactType"].names("picture", "artifact/" + std::string(wordOf(m.artifactType)));
    for (auto text : {"Name_I2", "Info_I2", "Rarity_I2"}) row[text].names("text");
    if (m.value > 0) row["Value"].names("text with {0}", m.info_I2);
    if (m.value > 0 && m.value2 > 0) row["Value2"].names("text with {1}", m.info_I2);
    // This has to run before push_back, or the row would find itself.
    if (GetArtifactModel(m.id)) row["ID"].warn("there already");
    lstArtifact_Models.push_back(std::move(m));
  });
}

const DB_Artifact_Model* DB_Artifact::GetArtifactModel(int id) const {
  for (auto& artifact : lstArtifact_Models)
    if (artifact.id == id) return &artifact;
  return nullptr;
}
// The caller may shuffle or shorten this list freely, but its pointers lead into the table and do
// not outlive a new import.
std::vector<const DB_Artifact_Model*> DB_Artifact::CloneListArtifactModel() const {
  std::vector<const DB_Artifact_Model*> all;
  for (auto& artifact : lstArtifact_Models) all.push_back(&artifact);
  return all;
}

std::string DB_Artifact_Model::infoText() const {
  // Rounds to whole per cent. Halves go to the even neighbour in the default rounding mode, so
  // 0.125 becomes 12.5 and then 12.
  auto percent = [](float fraction) { return numberText(std::nearbyint(fraction * 100)); };
  if (value > 0 && value2 > 0) return translate(info_I2, {{"0", percent(value)}, {"1", percent(value2)}});
  // A value of zero still fills {0}, with 0; a negative one passes no values at all.
  return value >= 0 ? translate(info_I2, {{"0", percent(value)}}) : translate(info_I2);
}

}  // namespace Game
