/*
 * Keeps a registry of tables by path and fills each one from its sheets when it is first asked
 * for. loadTable finds the entry and checks its type, load imports it unless it is there, and
 * import reads into a fresh object, so that a failure cannot touch the old rows. After a failed
 * first load an empty table stays in place, and later calls return it without another try.
 */
#include "game/tables/db_base.h"
#include "engine/basics/files.h"

namespace Game {

// The static inside the function is built at the first call, so it is ready for the TABLE lines of
// other source files, whatever order they are initialised in.
OrderedMap<std::string, TableAsset>& TableAsset::all() {
  static OrderedMap<std::string, TableAsset> assets;
  return assets;
}

void TableAsset::add(std::string_view path, const Type& (*type)(), std::unique_ptr<DB_Base> (*make)(),
                     void (*take)(DB_Base&, DB_Base&)) {
  auto parts = split(path, '=');
  TableAsset asset;
  asset.path = parts[0];
  // Without a slash rfind gives npos, and adding 1 wraps to 0, so the whole path becomes the name.
  asset.name = parts[0].substr(parts[0].rfind('/') + 1);
  asset.sheetName = parts.size() > 1 ? std::string(parts[1]) : asset.name;
  asset.type = type;
  asset.make = make;
  asset.take = take;
  std::string key = asset.path;
  all().add(std::move(key), std::move(asset));
}

void TableAsset::import(Books& books) {
  auto fresh = make();
  // Both names are set before PullDatabase, since some tables choose their sheet by sheetName().
  fresh->name_ = name;
  fresh->sheetName_ = sheetName;
  std::size_t errors = books.findings ? books.findings->errors.size() : 0;
  fresh->PullDatabase(books);
  // Compared with the count from before, so errors found in earlier tables do not count against
  // this one.
  if (books.findings && books.findings->errors.size() > errors) return;
  if (!fresh->CheckDatabase()) throw SheetError(path + ": the table is empty or not complete");
  if (books.findings) return;  // only checked
  // An existing table keeps its address and only takes over the new content, so references to the
  // table itself stay valid.
  if (table) take(*table, *fresh);
  else table = std::move(fresh);
}

DB_Base& TableAsset::load(Books& books) {
  if (table) return *table;
  try {
    import(books);
  } catch (const std::exception& error) {
    std::string why = "table " + path + ": " + error.what();
    reportDamage(why);
    logError(why);
  }
  if (!table) {
    table = make();
    table->name_ = name;
    table->sheetName_ = sheetName;
  }
  return *table;
}

DB_Base& loadTable(std::string_view path, const Type& type) {
  auto* asset = TableAsset::all().find(path);
  if (!asset) fail("there is no table " + std::string(path));
  // This check is what makes the static_cast in the loadTable template valid.
  if (&asset->type() != &type)
    fail("table " + std::string(path) + " is a " + std::string(asset->type().name) + ", not a " + std::string(type.name));
  if (asset->table) return *asset->table;
  Books books;
  return asset->load(books);
}

}  // namespace Game
