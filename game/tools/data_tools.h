#pragma once
// `./play data ...`: for the people who fill the tables. Each answers the program's exit status.
#include "game/tables/sheet.h"

namespace Game {

// ./play data check | show TABLE [KEY] | keys [NAME]
int dataCommand(const std::vector<std::string>& words);

// Reads everything and prints every fault with its book, sheet, cell and text. Silent when all is well.
int dataCheck();
std::vector<std::string> dataFaults(Books& books);
// A whole table, or its row of that key, as JSON: dataShow("DB_Currency", "Gem").
int dataShow(std::string_view table, std::string_view key = {});
// What the programs of tools/books find, tools/books/check_*.py: empty when all is well. Briefly: why one broke off, not
// where.
std::string designersFaults(bool isBrief = false);
// Writes the constants of game/tables/keys from the rows and texts, or only tells which are out of date. Only lists that are
// there are kept, so those that no code reads change with no table; `wanted` begins one.
int dataKeys(const std::string& folder, bool onlyCheck = false, std::string_view wanted = {});

// More to check, from whoever reads data of another kind. In a .cpp: DATA_CHECK(checkScreens)
using DataCheck = void (*)(Books::Findings& findings);  // may add errors, and names that are given or asked for
bool addDataCheck(DataCheck check);
#define DATA_CHECK(function) [[maybe_unused]] static const bool isAdded_##function = addDataCheck(function);

}  // namespace Game
