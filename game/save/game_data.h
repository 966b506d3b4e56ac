#pragma once
// The live state of the game: all records of the player, and the only ways to change money.
//   player().BowPrefs->Level           include the record's header, too; game/save/records.h lists them
//   if (player().TrySpend(EnumCurrency::Gold, price)) ...
// A record stays where it is for the whole run, but a load replaces all that is in it: hold on to no item across a load.
#include "engine/globals/signal.h"
#include "game/core/singleton.h"
#include "game/save/records.h"
#include "game/tables/keys/enum_currency.h"
#include "game/tables/rarity_type.h"

namespace Game {

class SaveLoadManager;
class UICurrencyComm;
struct EventSummonOnline;
struct RovaEventOnline;
struct UserDataPrefs;
struct DB_Material_Model;
struct DB_Heroes_Summon_Model;

namespace PrefsV1 {
struct HeroPrefs;
struct CurrencyPrefs;
struct HeroFragmentPrefs;
struct EquipmentSlotPrefs;
}  // namespace PrefsV1

struct CurrencySignal : Signal<EnumCurrency> {};             // the amount owned may have changed
struct SaveOnlineSignal : Signal<> {};                       // the copy on the server shall be as new
struct SaveFailedSignal : Signal<> {};                       // told once, when a scene can show it
struct ProgressDamagedSignal : Signal<std::string> {};       // the same; what the player has to hear about it
struct CurrencyEarnedSignal : Signal<EnumCurrency, int> {};  // more than nothing was credited: achievements count it
struct HeroGeneratedSignal : Signal<const PrefsV1::HeroPrefs&> {};

[[noreturn]] void failUnloaded(std::string_view record);

// One record. Using it before it was loaded ends the caller's callback.
template <class T> class Record {
 public:
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!held_) failUnloaded(fields::typeName<T>());
    return *static_cast<T*>(held_.get());
  }
  Record& operator=(const T& value) {
    if (held_) **this = value;
    else held_ = std::make_shared<T>(value);
    return *this;
  }
  explicit operator bool() const { return held_ != nullptr; }

 private:
  std::shared_ptr<void> held_;  // shared: the only holder that does not need to know T
};

enum class LoseNavigation : std::int32_t { None, Castle, Hero, Summon, Tournament, ValanRealm };

struct BetweenScenes {  // what the scenes hand to each other; never saved, and gone when another castle is loaded
  bool IsAutoEnable = false, IsAutoRepeatEnable = false, IsAutoNextEnable = false, IsAutoSpeedX2 = false;
  float GameTimeScale = 1;
  int DungeonGoldIndex = 0, DungeonMaterialIndex = 0, DungeonFragmentIndex = 0;
  Game::LoseNavigation LoseNavigation = Game::LoseNavigation::None;
  bool IsStageCompleted = false;
  int SelectStageCount = 0, ClickCastleCount = 0, ClickHeroCount = 0, ClickSummonCount = 0, ClickShopCount = 0,
      ClickMissionCount = 0;
};

class GameData : public Singleton<GameData>, public BetweenScenes {
 public:
  GameData();
  ~GameData() override;

  Record<PrefsV1::SaveVersionPrefs> VersionPrefs;
#define X(Type, name) Record<PrefsV1::Type> name;
  PLAYER_RECORDS(X)
#undef X

  // False: the disk still holds the state before. Who does not wait for the disk hears of the save before.
  bool Save(bool waits = true);
  // Whatever is paid, won or chosen is the player's at once, and saved within a second: change everything in one go, then
  // show it. Money, fragments and rewards ask for this themselves.
  void SaveSoon() { isChanged_ = true; }
  void Load();
  // What the load could not read, as a text about the file in which it is kept. The next scene that can shows it.
  void tellOfDamage(std::string_view term, const std::string& file);
  void SaveOnline();  // after great moments: the copy on the server is renewed, or made, for who has signed in
  // Leaves the player as the tutorial does. For testers, and for profiles that begin elsewhere than in the menu.
  void passTutorial();

  // ---- The wallet. What the wallet does not list counts as 0.
  PrefsV1::CurrencyPrefs* GetCurrency(EnumCurrency tag) const;
  int GetCurrencyValue(EnumCurrency tag) const;
  void SetCurrency(EnumCurrency tag, int value, bool force = false);  // force: becomes `value`, else it is added
  bool CanPay(const std::vector<DB_Material_Model>& costs) const;
  // Every purchase goes through these: test and payment are one step. False, and nothing taken, when it is not enough.
  bool TrySpend(EnumCurrency tag, int amount);
  bool TrySpend(const std::vector<DB_Material_Model>& costs);

  // ---- Heroes and their fragments.
  std::shared_ptr<PrefsV1::HeroFragmentPrefs> GetFragment(std::string_view hero, RarityType rarity) const;
  int GetFragmentValue(std::string_view hero, RarityType rarity) const;
  // Makes the stack if need be.
  void SetFragment(std::string_view hero, RarityType rarity, int quantity, bool force = false);
  // A new hero with an id of its own. The caller puts it into the bag.
  std::shared_ptr<PrefsV1::HeroPrefs> GenerateHeroPrefs(std::string_view heroName, int level, RarityType rarity);
  int freshHeroId() const;  // that no hero of the player has, not even a guest of today
  std::vector<const DB_Heroes_Summon_Model*> GetSummonablePremiumHeroes() const;
  std::vector<const DB_Heroes_Summon_Model*> GetPremiumHeroes(RarityType rarity) const;

  void OnFirebaseRemoteFetched();  // the remote settings decide at which stage "auto" opens
  void UnlockRewardBattlePass();   // the levels that the experience has reached; the home scene asks for it

  // ---- What this run has heard from others; never saved.
  Record<Game::EventSummonOnline> EventSummonOnline;
  Record<Game::RovaEventOnline> RovaEventOnline;
  Record<UserDataPrefs> userDataPrefs;                          // empty until somebody signs in
  std::map<EnumCurrency, Ref<UICurrencyComm>> UiCurrencyComms;  // the counter to which coins of each currency fly

  Game::SaveLoadManager& SaveLoadManager() const { return *manager_; }
  void created() override;
  void lateFrame() override;
  void appPaused(bool paused) override;
  void appQuit() override;

 private:
  std::unique_ptr<Game::SaveLoadManager> manager_;
  bool isAppPaused_ = false, isChanged_ = false, hasFailed_ = false, isFailureTold_ = false;
  std::string damage_;
  double seenAt_ = 0;   // by the clock of the machine
  double savedAt_ = 0;  // what nobody has told of is saved once a minute
};

GameData& player();
std::string saveFailedText();  // what the player has to do

}  // namespace Game
