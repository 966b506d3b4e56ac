/*
 * Loads each listed table once, when the single Dataconnector is built, and gathers the failures
 * into one log line.
 */
#include "game/tables/dataconnector.h"
#include "game/tables/db_base.h"

namespace Game {

Dataconnector& Dataconnector::Instance() {
  // Built at the first call. Code that runs during the loading must not call Instance or tables(),
  // since the object is not finished and entering this line again is undefined.
  static Dataconnector instance;
  return instance;
}

Dataconnector::Dataconnector() {
  Books books;
  std::string missing;
  auto load = [&](std::string_view path, std::string_view type) -> const DB_Base* {
    auto* asset = TableAsset::all().find(path);
    // The asset must exist and carry exactly the class name from the list, because TableRef later
    // casts to that class without a check. Otherwise the path is noted and the accessor stays
    // null.
    if (asset && asset->type().name == type) return &asset->load(books);
    missing += " " + std::string(path);
    return nullptr;
  };
// The # turns the class into text for the comparison above: DB_Gold_Mode is loaded only if its
// asset's type is named "DB_Dungeon_Gold_Mode".
#define X(accessor, Class, path) accessor.table_ = load(path, #Class);
  DATACONNECTOR_TABLES(X)
#undef X
  if (!missing.empty()) logError("tables without a class:" + missing);
}

}  // namespace Game
