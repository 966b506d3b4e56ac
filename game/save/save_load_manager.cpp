/*
 * Carries the player's state between GameData and JSON documents in the preferences. Loading reads
 * a document into a SaveRootVer0, limits its numbers and runs the load steps on it; saving runs
 * the save steps into a root and stores its JSON. SaveLoadManager keeps savers and loaders sorted
 * by version and climbs from the oldest stored document to the newest, loading with one version
 * and saving with the next. Restore() brings a text from elsewhere onto the same path.
 */
#include "game/save/save_load_manager.h"
#include "engine/platform/preferences.h"
#include "engine/tree/runtime.h"
#include "game/save/chains.h"
#include "game/save/user_data.h"
#include <algorithm>
#include <limits>

namespace Game {

namespace {

std::string documentOf(int version) { return "Save-" + std::to_string(version); }

// For repair, and out of the way of the next save. The last four stay: every save writes them, too.
void keepAside(const std::string& document, std::string_view text, const std::string& why) {
  // The first place has no number: "Save-1-broken", then "Save-1-broken-2" up to
  // "Save-1-broken-4".
  auto place = [&](int n) { return document + "-" + why + (n > 1 ? "-" + std::to_string(n) : ""); };
  // Stops at the first place that is free or already holds this very text, so loading the same
  // damage twice does not use up two places.
  int n = 1;
  while (n <= 4 && preferences().has(place(n)) && preferences().text(place(n)) != text) n++;
  // All four are taken by other texts: each moves down one place, the oldest drops out, and n ends
  // at 4, where the new text goes.
  if (n > 4)
    for (n = 1; n < 4; n++) preferences().set(place(n), preferences().text(place(n + 1)));
  std::string aside = place(n);
  preferences().set(aside, text);
  log(why == "replaced" ? LogLevel::Info : LogLevel::Warning, "The text of " + document + " is kept as " + aside);
}

// The records that can be read, without the items of lists that cannot: one bad hero costs no other. False when the text as
// a whole makes no sense.
bool readPieces(std::string_view text, SaveRootVer0& root) {
  using Pieces = OrderedMap<std::string, Raw>;
  Pieces all;
  if (!contained("Save document", [&] { all = fromJson<Pieces>(text); })) return false;
  for (auto& [name, piece] : all) {
    Pieces alone;
    // Each record is wrapped as a document with a single member, so the usual reader can take it
    // alone.
    alone.add(name, piece);
    SaveRootVer0 trial;
    std::vector<std::string> dropped;
    auto read = [&](SaveRootVer0& into) { readJson(typeOf<SaveRootVer0>(), &into, toJson(alone), &dropped); };
    // The trial root takes the risk. A record that fails halfway is skipped before it can leave
    // half its values in the real root.
    if (!contained(name, [&] { read(trial); })) continue;
    for (auto& why : dropped) logWarning("Left out: " + why);
    read(root);
  }
  // True even when no record could be used; only a text that does not split into records gives
  // false.
  return true;
}

// Damage is told to the player, with what became of it.
bool readDocument(const std::string& document, SaveRootVer0& root, GameData& data) {
  std::string text = preferences().text(document), file = Runtime::current().options.profile + "/preferences";
  if (contained(document, [&] { fromJson(text, root); })) return true;
  // Comes first, since the steps below may put another text in this document's place.
  keepAside(document, text, "broken");
  std::string before = preferences().textBefore(document);
  // An empty text before, or one equal to the broken text, cannot help, and the pieces are tried
  // instead.
  if (before != text && !before.empty() && contained(document, [&] { fromJson(before, root); })) {
    logWarning("The game goes on with the save before.");
    preferences().set(document, before);  // else whoever writes them next leaves no whole one
    data.tellOfDamage("Notification/progress_older", file);
    return true;
  }
  preferences().remove(followedKey);  // the copy on the server may be better than what is left
  bool isRead = readPieces(text, root);
  data.tellOfDamage(isRead ? "Notification/progress_parts" : "Notification/progress_lost", file);
  return isRead;
}

// Numbers that no player has leave room for sums, wherever they are used.
void tame(const Type& type, void* value) {
  // 2147483647 - 1000000 = 2146483647, so a million can still be added to the largest number
  // without overflow.
  constexpr int most = std::numeric_limits<int>::max() - 1'000'000;
  if (type.kind == Kind::Int && type.bytes == sizeof(int)) {
    int& number = *static_cast<int*>(value);
    number = std::clamp(number, -most, most);
  }
  for (auto& field : type.fields) tame(field.type(), static_cast<char*>(value) + field.offset);
  if (!type.each) return;
  // The callback captures nothing, so the item's type travels as its first argument.
  type.each(value, const_cast<Type*>(&type.item()), [](void* item, std::string_view, const void* one) {
    tame(*static_cast<const Type*>(item), const_cast<void*>(one));
  });
}

}  // namespace

// ---- Loading.
void BaseLoader::AddLoadStrategy(const LoadStep& step) {
  // Steps are told apart by address, not by name. A second adding is logged and ignored, so no
  // step runs twice in one load.
  if (GetLoadStrategy(step)) return logError("Load strategy has already been added " + std::string(step.name));
  steps_.push_back(&step);
}
const LoadStep* BaseLoader::GetLoadStrategy(const LoadStep& step) const {
  return std::find(steps_.begin(), steps_.end(), &step) == steps_.end() ? nullptr : &step;
}
bool BaseLoader::Load(const std::string& fileName, bool importsOldest) {
  SaveRootVer0 root;
  bool firstLoad = !preferences().has(fileName);
  // Without a document the defaults are read, piece by piece. When a stored one gives nothing, no
  // step runs.
  if (firstLoad) readPieces(GameDataDefault::document(), root);
  else if (!readDocument(fileName, root, gameData_)) return false;
  // Must come before the steps, which may already calculate with these numbers.
  tame(typeOf<SaveRootVer0>(), &root);
  if (root.SaveVersionPrefs.Version > SaveFileVersion())
    keepAside(fileName, preferences().text(fileName), "newer");  // it may hold more
  Loading load{SaveFileVersion(), root, gameData_, firstLoad, firstLoad || importsOldest};
  for (auto* step : steps_) {
    std::string where = "Load strategy " + std::string(step->name) + " failed";
    // Each step is contained, so one failing record does not hold up the rest. Its plain form,
    // where it has one, is then tried; the load counts as done either way.
    if (!contained(where, [&] { step->run(load); }) && step->plain) contained(where, [&] { step->plain(load); });
  }
  return true;
}
LoaderVer0::LoaderVer0(GameData& gameData) : BaseLoader(gameData) {
  for (auto& step : loadSteps(0)) AddLoadStrategy(step);
}
// The base constructor has already added the steps of version 0, so those of version 1 run after
// them.
LoaderVer1::LoaderVer1(GameData& gameData) : LoaderVer0(gameData) {
  for (auto& step : loadSteps(1)) AddLoadStrategy(step);
}

// ---- Saving.
void BaseSaver::AddSaveStrategy(const SaveStep& step) {
  if (std::find(steps_.begin(), steps_.end(), &step) != steps_.end())
    return logError("Save strategy has already been added " + std::string(step.name));
  steps_.push_back(&step);
}
bool BaseSaver::Save(const std::string& fileName) {
  return contained("Save Failed " + fileName, [&] {
    // Made at the first save and kept, so a member that no step writes still holds its value from
    // the save before.
    if (!root_) root_ = std::make_shared<SaveRootVer0>();
    Saving save{SaveFileVersion(), *root_, gameData_};
    for (auto* step : steps_)  // a record whose step fails is stored as it is; never an empty one
      if (!contained("Save strategy " + std::string(step->name) + " failed", [&] { step->run(save); })) step->plain(save);
    // Reached only when each step or its plain form has worked. Otherwise the stored document
    // stays as it was and Save() answers false.
    preferences().set(fileName, toJson(*root_));
  });
}
SaverVer0::SaverVer0(GameData& gameData) : BaseSaver(gameData) {
  for (auto& step : saveSteps(0)) AddSaveStrategy(step);
}
SaverVer1::SaverVer1(GameData& gameData) : SaverVer0(gameData) {
  for (auto& step : saveSteps(1)) AddSaveStrategy(step);
}

// ---- All versions.
void SaveLoadManager::AddSaveLoadStrategy(std::unique_ptr<BaseSaver> saver, std::unique_ptr<BaseLoader> loader) {
  // Sorting after each adding keeps the oldest version in front and the newest at back(), whatever
  // the order of the calls. Save(), Load() and ConvertOldData() rely on it.
  auto byVersion = [](auto& a, auto& b) { return a->SaveFileVersion() < b->SaveFileVersion(); };
  savers_.push_back(std::move(saver));
  std::stable_sort(savers_.begin(), savers_.end(), byVersion);
  loaders_.push_back(std::move(loader));
  std::stable_sort(loaders_.begin(), loaders_.end(), byVersion);
}
// The version serves as the index, which holds only while the registered versions run from 0
// without a gap.
BaseSaver* SaveLoadManager::GetSaver(int version) const {
  return version < 0 || version >= int(savers_.size()) ? nullptr : savers_[std::size_t(version)].get();
}
BaseLoader* SaveLoadManager::GetLoader(int version) const {
  return version < 0 || version >= int(loaders_.size()) ? nullptr : loaders_[std::size_t(version)].get();
}

bool SaveLoadManager::Save(bool waits) {
  if (savers_.empty()) {
    logError("Game cannot be saved. There is no game saver. Require at least one");
    return false;
  }
  auto& saver = *savers_.back();
  // Only the newest version is written. The flush is tried only after the document was set, and
  // both must work for true.
  if (!saver.Save(documentOf(saver.SaveFileVersion())) || !preferences().flush(waits)) return false;
  logInfo("Succeed in saving game successfully version " + std::to_string(saver.SaveFileVersion()));
  return true;
}

std::optional<int> SaveLoadManager::VersionOf(const std::string& text) const {
  int version = -1;
  bool isGood = contained("A save from elsewhere", [&] {
    version = fromJson<UserDataV1>(text).SaveVersionPrefs.Version;
    // A text with version -1 passes as the oldest form only when it has currencies; any other
    // version must be readable as a whole root.
    if (version == -1 && fromJson<UserData>(text).CurrencyPrefs.empty()) fail("it has no wallet");
    if (version != -1) fromJson<SaveRootVer0>(text);
  });
  // A version without a loader gives nothing: with loaders 0 and 1, a document of version 2 is
  // turned down.
  return isGood && (version == -1 || GetLoader(version)) ? std::optional(version) : std::nullopt;
}
bool SaveLoadManager::Restore(const std::string& text) {
  auto version = VersionOf(text);
  if (!version) return false;
  if (*version == -1) return ConvertOldData(text);
  // Every version's document has to go, not just the one being replaced: Load() starts with the
  // oldest, so a "Save-0" left behind would be converted over a restored "Save-1".
  for (auto& loader : loaders_) {
    std::string document = documentOf(loader->SaveFileVersion());
    if (!preferences().has(document)) continue;
    keepAside(document, preferences().text(document), "replaced");
    preferences().remove(document);
  }
  preferences().set(documentOf(*version), text);
  if (!Load()) return false;
  Save();  // of a full disk the player hears by himself; he stands in the other castle already
  return true;
}
// Its records go to the places where their time has left them, and are imported from there. All others stay the player's.
bool SaveLoadManager::ConvertOldData(const std::string& text) {
  auto pieces = fromJson<OrderedMap<std::string, Raw>>(text);
  // The present state must be stored first, since the import below loads this document and changes
  // only some of its records.
  if (!Save()) return false;
  auto& newest = *loaders_.back();
  std::string document = documentOf(newest.SaveFileVersion());
  keepAside(document, preferences().text(document), "replaced");
  for (std::string record :
       {"AchievementPrefs", "BowPrefs", "CurrencyPrefs", "DailyLoginPrefs", "DailyQuestBonusPrefs", "DailyQuestPrefs",
        "FirstPurchasePrefs", "HeroPrefs", "MapRewardPrefs", "SlotHeroPrefs", "StagePrefs", "StarterPackPrefs",
        "SummonBonusPrefs", "TreasureBonusPrefs", "TutorialPrefs", "VariablePrefs", "WallPrefs"}) {
    auto* piece = pieces.find(record);
    if (!piece) continue;
    std::string stored = piece->text;
    // A list is stored as its items with a bar after each: [{"a":1},{"a":2}] becomes
    // {"a":1}|{"a":2}|.
    if (stored.starts_with('[')) {
      stored.clear();
      for (auto& item : fromJson<std::vector<Raw>>(piece->text)) stored += item.text + "|";
    }
    preferences().set(record == "TutorialPrefs" ? "Tutorials" : record, stored);
  }
  // The flag asks for the import of the oldest records, which otherwise happens only on a first
  // load.
  if (!newest.Load(document, true)) return false;
  auto old = fromJson<UserData>(text);
  // Chests are unlocked by the sum of the old quests' points. With 60 points, chests that require
  // 20 and 40 open and one that requires 80 stays shut. Chests without a counterpart in the old
  // list are left alone.
  int points = 0;
  for (auto& quest : old.DailyQuestPrefs) points = addAmounts(points, quest.Point);
  auto& chests = player().DailyQuestBonusPrefs->QuestBonusPrefs;
  for (std::size_t i = 0; i < std::min(chests.size(), old.DailyQuestBonusPrefs.size()); i++)
    chests[i].IsUnlock = points >= old.DailyQuestBonusPrefs[i].RequirePoint;
  Save();
  return true;
}

bool SaveLoadManager::Load() {
  if (loaders_.empty()) {
    logError("Game cannot be loaded. There is no game loader. Require at least one");
    return false;
  }
  bool isLoaded = false;
  for (std::size_t i = 0; i < loaders_.size(); i++) {  // the oldest document counts; it replaces those after it
    auto& loader = *loaders_[i];
    std::string document = documentOf(loader.SaveFileVersion()), version = std::to_string(loader.SaveFileVersion());
    if (!preferences().has(document)) continue;
    if (!loader.Load(document)) {  // kept aside already
      logError("Failed to load from save version " + version);
      preferences().remove(document);
      continue;
    }
    isLoaded = true;
    // The newest version has nothing to be converted to.
    if (i + 1 >= savers_.size()) continue;
    std::string next = documentOf(savers_[i + 1]->SaveFileVersion()),
                nextVersion = std::to_string(savers_[i + 1]->SaveFileVersion());
    if (preferences().has(next)) keepAside(next, preferences().text(next), "replaced");
    // On failure the older document is not removed, so the next load can start from it again.
    if (!savers_[i + 1]->Save(next)) {
      logError("Failed to update save from save version " + version + " to " + nextVersion);
      break;
    }
    // Only now, with the next version set, may the older one go. The following round then loads
    // what was just written.
    preferences().remove(document);
    if (preferences().flush()) logInfo("Convert save from " + version + " to " + nextVersion);
    else logError("Failed to update save from save version " + version + " to " + nextVersion);  // the next save tries again
  }
  if (isLoaded) return true;
  // Documents that could not be read were removed above, so the newest loader finds none and
  // starts from the defaults.
  auto& newest = *loaders_.back();
  newest.Load(documentOf(newest.SaveFileVersion()));
  logInfo("Load game version " + std::to_string(newest.SaveFileVersion()));
  return false;
}

}  // namespace Game
