#pragma once
// What the home scene can be asked to open. Here stand the screens that buttons all over the game ask for without data; the
// others declare their signal beside their controller. A screen whose template is not there yet answers with a few words.
//   signal<DailyLoginPopupSignal>().dispatch();
//   signal<BotPanelSignal>().dispatch(ScreenIds::STORAGE_WINDOW);      any window, by its id
#include "game/ui/scene_screens.h"

#define HOME_SCREENS(X)                                            \
  X(ChallengeWindowSignal, CHALLENGE_WINDOW)                       \
  X(DarkRiftSelectWindowSignal, DARK_RIFT_SELECT_WINDOW)           \
  X(PopupValanRealmRanking_Signal, PopupValanRealmRanking)         \
  X(ResonancePopupSignal, RESONANCE_POPUP)                         \
  X(SmithyWindowSignal, SMITHY_WINDOW)                             \
  X(SummonChancePopupSignal, SUMMON_CHANCE_POPUP)                  \
  X(PrimitiveHeroPopupSignal, PRIMITIVE_HERO_POPUP)                \
  X(StarRewardPopupSignal, STAR_REWARD_POPUP)                      \
  X(ExchangeEnergyPopupSignal, EXCHANGE_ENERGY_POPUP)              \
  X(TournamentWindowSignal, TOURNAMENT_WINDOW)                     \
  X(PopupTournamentReward_Signal, PopupTournamentReward)           \
  X(PopupTournamentTheLaw_Signal, PopupTournamentTheLaw)           \
  X(PopupTournamentRanking_Signal, PopupTournamentRanking)         \
  X(PopupTournamentShop_Signal, PopupTournamentShop)               \
  X(PopupTournamentArtifact_Signal, PopupTournamentArtifact)       \
  X(PopupTournamentHeroes_Signal, PopupTournamentHeroes)           \
  X(PopupTournamentForceReward_Signal, PopupTournamentForceReward) \
  X(DailyLoginPopupSignal, DAILY_REWARD_POPUP)                     \
  X(LuckyWheelPopupSignal, LUCKY_WHEEL_POPUP)                      \
  X(BattlePassWindowSignal, BATTLE_PASS_WINDOW)                    \
  X(BattlePassPurchasePopupSignal, BATTLE_PASS_PURCHASE_POPUP)     \
  X(FreeRewardPopupSignal, FREE_REWARD_POPUP)                      \
  X(CommunityRewardPopupSignal, COMMUNITY_REWARD_POPUP)            \
  X(EventSummonWinowSignal, EVENT_SUMMON_WINDOW)                   \
  X(EventSummonPurchasePopupSignal, EVENT_SUMMON_PURCHASE_POPUP)   \
  X(NoviceGiftWindowSignal, NOVICE_GIFT_WINDOW)                    \
  X(RovaPreorderPopupSignal, ROVA_PREODER_POPUP)                   \
  X(PopupRovaInfo_Signal, PopupRovaInfo)                           \
  X(PopupVideoRova_Signal, POPUP_VIDEO_ROVA)                       \
  X(FirstPurchasePopupSignal, FIRST_PURCHASE_POPUP)                \
  X(BlackMarketWindowSignal, BLACK_MARKET_WINDOW)                  \
  X(VipWindowSignal, VIP_WINDOW)                                   \
  X(NightVendorPopupSignal, NIGHT_VENDOR_POPUP)

namespace Game {

#define X(Name, id) \
  struct Name : Signal<> {};
HOME_SCREENS(X)
#undef X

struct BotPanelSignal : Signal<std::string_view> {};     // the id of a window
struct CommonPanelController_Signal : Signal<> {};       // shows gold, gems and energy
struct CommonPanelControllerClose_Signal : Signal<> {};  // hides them

// ---- With data: what the bars, the map and the go-to actions say.
struct ShopWindowProperties {
  int IndexTabFocus;  // 0 gold, 1 gems, 2 materials
};
struct ShopWindowSignal : Signal<ShopWindowProperties> {};

struct GiftPackWindowProperties {
  int IndexTabFocus;  // -1: the first that is open
};
struct GiftPackWindowSignal : Signal<GiftPackWindowProperties> {};

struct StarterPackagePopupProperties {
  std::string PopupId;  // told when it closes
};
struct StarterPackagePopupSignal : Signal<StarterPackagePopupProperties> {};

struct SuperSalePopupProperties {
  std::function<void()> OnCloseAction;
};
struct SuperSalePopupSignal : Signal<SuperSalePopupProperties> {};

enum class GameModeType : std::int32_t { Adventure = 1, Gold_Dungeon, Material_Dungeon, Fragment_Dungeon };
struct LevelSelectWindowProperties {
  GameModeType ModeType;
  int StageIndex;  // from 0: of the shown map, or of the dungeon
};
struct LevelSelectWindowSignal : Signal<LevelSelectWindowProperties> {};

}  // namespace Game
