#pragma once
// Comma-separated text files, an older way to keep levels and experience. The tables took their place.
#include "game/prelude.h"

namespace Game {

struct CSVReader {
  // grid[line][field]: one more line than the text has, all as wide as the widest and one more; doubled quotes stand for
  // one.
  static std::vector<std::vector<std::string>> SplitCsvGrid(const std::string& data, bool isFilePath);
};

struct LevelData {
  int Uid = 0, Id = 0;  // Id 1: the first entry of a level
  float Time = 0;
  int Line = 0;
  float Distance = 0;
};
class LevelDataReader {
 public:
  static inline std::string dataPath = "Data/db_stage_normal";
  std::vector<LevelData> LevelList;
  void ParseData();
  std::vector<LevelData> GetLevel(int levelId) const;  // from 1; fails without a level after it
};

struct ExpData {
  int Level = 0;
  double Exp = 0;
};
class ExpDataReader {
 public:
  std::vector<ExpData> ExpList;
  const ExpData* GetExp(int levelId) const;

 protected:
  explicit ExpDataReader(const std::string& path);
};
using PlayerExpData = ExpData;
using MonsterExpData = ExpData;
struct PlayerExpDataReader : ExpDataReader {
  static inline std::string dataPath = "Data/db_player_exp";
  PlayerExpDataReader() : ExpDataReader(dataPath) {}
};
struct MonsterExpDataReader : ExpDataReader {
  static inline std::string dataPath = "Data/db_monster_exp";
  MonsterExpDataReader() : ExpDataReader(dataPath) {}
};

}  // namespace Game
