#pragma once
// Keeps the whole progress as one document in the preferences: "Save-1". An older document is carried forward, one version
// after the other. What cannot be read is kept aside and never overwritten; what cannot be written leaves the old state.
#include "game/prelude.h"
#include <optional>

namespace Game {

class GameData;
struct SaveRootVer0;
struct LoadStep;
struct SaveStep;

class BaseLoader {
 public:
  explicit BaseLoader(GameData& gameData) : gameData_(gameData) {}
  virtual ~BaseLoader() = default;
  virtual int SaveFileVersion() const = 0;
  // False: there is a document, but nothing of it can be read. A first load always imports the oldest records.
  virtual bool Load(const std::string& fileName, bool importsOldest = false);
  void AddLoadStrategy(const LoadStep& step);
  const LoadStep* GetLoadStrategy(const LoadStep& step) const;

 private:
  GameData& gameData_;
  std::vector<const LoadStep*> steps_;
};
class LoaderVer0 : public BaseLoader {
 public:
  explicit LoaderVer0(GameData& gameData);
  int SaveFileVersion() const override { return 0; }
};
class LoaderVer1 : public LoaderVer0 {
 public:
  explicit LoaderVer1(GameData& gameData);
  int SaveFileVersion() const override { return 1; }
};

class BaseSaver {
 public:
  explicit BaseSaver(GameData& gameData) : gameData_(gameData) {}
  virtual ~BaseSaver() = default;
  virtual int SaveFileVersion() const = 0;
  virtual bool Save(const std::string& fileName);
  void AddSaveStrategy(const SaveStep& step);

 private:
  GameData& gameData_;
  std::vector<const SaveStep*> steps_;
  std::shared_ptr<SaveRootVer0> root_;  // used again, with all the room that its lists have taken
};
class SaverVer0 : public BaseSaver {
 public:
  explicit SaverVer0(GameData& gameData);
  int SaveFileVersion() const override { return 0; }
};
class SaverVer1 : public SaverVer0 {
 public:
  explicit SaverVer1(GameData& gameData);
  int SaveFileVersion() const override { return 1; }
};

class SaveLoadManager {
 public:
  void AddSaveLoadStrategy(std::unique_ptr<BaseSaver> saver, std::unique_ptr<BaseLoader> loader);
  bool Save(bool waits = true);  // false: the disk still holds the state before
  bool Load();                   // false: there was nothing to load, this is a new player
  // The version of a document from elsewhere, -1 for the oldest form; nothing when it is none, or cannot be read as a whole.
  std::optional<int> VersionOf(const std::string& text) const;
  // Puts a document from elsewhere in the place of the player's, who has agreed; the old one is kept aside.
  // False, and nothing changed, when the text is none.
  bool Restore(const std::string& text);
  BaseSaver* GetSaver(int version) const;
  BaseLoader* GetLoader(int version) const;

 private:
  bool ConvertOldData(const std::string& text);
  std::vector<std::unique_ptr<BaseLoader>> loaders_;  // by version
  std::vector<std::unique_ptr<BaseSaver>> savers_;
};

}  // namespace Game
