#pragma once
// The wallet. GameData changes it; nobody else does.
#include "game/save/record.h"
#include "game/tables/keys/enum_currency.h"

namespace Game::PrefsV1 {

struct CurrencyPrefs {
  EnumCurrency Tag = EnumCurrency::Gold;
  int Value = 0;
  Unsaved<bool> IsSelected{};
};
struct CurrenciesPrefs {
  std::vector<PrefsV1::CurrencyPrefs> CurrencyPrefs;

  PrefsV1::CurrencyPrefs* GetCurrency(EnumCurrency tag) { return findBy(CurrencyPrefs, &PrefsV1::CurrencyPrefs::Tag, tag); }
};

}  // namespace Game::PrefsV1

namespace Game {
void CurrenciesPrefsLoaderV0(const Loading& load);
void CurrenciesPrefsLoaderV1(const Loading& load);
}  // namespace Game
