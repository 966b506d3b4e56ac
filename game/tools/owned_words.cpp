// What scripts can say about the things that the player owns.
#include "game/castle/castle_part.h"
#include "game/core/script.h"
#include "game/progression/feature_unlock.h"
#include "game/save/game_data.h"
#include "game/save/records/adventure_prefs.h"
#include "game/save/rewards.h"
#include "game/save/save_root.h"
#include "game/ui/routes.h"
#include "game/wallet/reward_popups.h"

namespace Game {

namespace {

EnumCurrency currencyNamed(const std::string& name) {
  if (auto tag = enumOf<EnumCurrency>(name)) return *tag;
  fail("there is no currency \"" + name + "\"");
}

// Gem:50, Hero:Kai:Epic, Fragment:Kai:Epic:20, Equipment:Weapon_1_1:3, Prophecy_Card:4:10
RewardLine rewardOf(const std::string& text) {
  auto parts = split(text, ':');
  // A part that was left out reads as empty, so the short forms need no case of their own.
  auto part = [&](std::size_t i) { return i < parts.size() ? std::string(parts[i]) : std::string(); };
  auto amount = [&](std::size_t i) {
    // Without a number it is one: "Gem" gives a single Gem. A part that is there but cannot be
    // read fails instead of counting as 1.
    int number = 1;
    if (i < parts.size() && !readNumber(parts[i], number)) fail("\"" + part(i) + "\" is no amount");
    return number;
  };
  // A missing rarity means Normal, so "Hero:Kai" is a Normal hero.
  auto rarity = [&](std::size_t i) {
    auto named = enumOf<RarityType>(i < parts.size() ? part(i) : "Normal");
    if (!named) fail("\"" + part(i) + "\" is no rarity");
    return *named;
  };
  // The currency decides what the later parts mean. "Fragment:Kai:Epic:20" reads the name at 1,
  // the rarity at 2 and the amount at 3; "Prophecy_Card:4:10" has numbers at both 1 and 2.
  // Currencies without a case of their own take their amount from part 1.
  switch (auto tag = currencyNamed(part(0))) {
    case EnumCurrency::Hero: return heroReward(part(1), rarity(2));
    case EnumCurrency::Fragment: return fragmentReward(part(1), rarity(2), amount(3));
    case EnumCurrency::Equipment: return gearReward(part(1), amount(2));
    case EnumCurrency::Prophecy_Card: return cardReward(amount(1), amount(2));
    case EnumCurrency::Special_Ticket: return ticketReward("", amount(1));
    default: return reward(tag, amount(1));
  }
}

void winStagesBefore(int number) {  // stage `number`, counted over all maps, is the next one to play
  auto& adventure = *player().AdventurePrefs;
  // Stages count from 1, and the first number without a stage ends the loop. With `number` 3,
  // stages 1 and 2 are won with three stars, 3 is open and the later ones are locked, even if they
  // had been won before.
  for (int i = 1; auto* stage = adventure.FindStage(i); i++) {
    stage->Status = i < number ? StageWon : i == number ? StageOpen : StageLocked;
    stage->StarNumber = i < number ? 3 : 0;
  }
  // What the last won stage opens. Nothing is closed here, so going back to an earlier stage keeps
  // the features that are already open.
  for (auto& id : featuresOpenedBy(number - 1)) openFeature(id);
}

// A scene that is just coming gets a few frames to listen.
bool isAnswered(const ScriptLine& line, bool hasListener, const char* otherwise) {
  // Until then the step answers false and is tried again in a later pass; after that the script
  // fails with the given words instead of waiting for good.
  if (!hasListener && line.passes > 5) fail(otherwise);
  return hasListener;
}

// A step answers true when it is done and false to be asked again; what cannot work ends in fail.
const ScriptStep steps[] = {
    {"set",
     [](ScriptLine& line) {
       // Read before the name is looked at, so each form needs its number in the same place. A
       // name other than Stage, Bow and Wall must be a currency.
       int value = line.whole(2);
       if (line.word(1) == "Stage") winStagesBefore(value);
       else if (line.word(1) == "Bow") CastlePart(*player().BowPrefs).jumpTo(value);
       else if (line.word(1) == "Wall") CastlePart(*player().WallPrefs).jumpTo(value);
       else player().SetCurrency(currencyNamed(line.word(1)), value, true);
       return true;
     },
     true},
    {"give",
     [](ScriptLine& line) {
       // Crediting reports its trouble through the log. Emptying it first keeps an error of an
       // earlier step from being blamed on this one.
       clearRecentLog();
       CreditReward(*rewardOf(line.word(1)));
       if (auto errors = recentLog(LogLevel::Error); !errors.empty()) fail(errors.back());
       return true;
     },
     true},
    {"reward",  // the popup that gives all that follows
     [](ScriptLine& line) {
       // Someone must listen before the signal is sent, or the rewards would go nowhere. Word 0 is
       // the step's own name, so the rewards begin at 1.
       if (!isAnswered(line, signal<RewardPopupSignal>().hasListeners(), "this scene shows no rewards")) return false;
       std::vector<RewardLine> rewards;
       for (std::size_t i = 1; i < line.words.size(); i++) rewards.push_back(rewardOf(line.words[i]));
       signal<RewardPopupSignal>().dispatch(rewards);
       return true;
     },
     true},
    {"open",
     [](ScriptLine& line) {
       auto* frame = ScreenFrame::current();
       // Where the bottom panel listens, it decides what to open, even if there is a frame;
       // elsewhere the current frame opens the window by its name.
       bool isHome = signal<BotPanelSignal>().hasListeners();
       if (!isAnswered(line, isHome || frame, "this scene has no windows")) return false;
       if (isHome) signal<BotPanelSignal>().dispatch(line.word(1));
       else frame->openWindow(line.word(1));
       return true;
     },
     true},
    {"pass",  // "pass tutorial": as after its last step
     [](ScriptLine& line) {
       if (line.word(1) != "tutorial") fail("only the tutorial can be passed");
       player().passTutorial();
       return true;
     },
     true},
    {"save",
     [](ScriptLine&) {
       if (!player().Save()) fail("the state could not be saved");
       return true;
     }},
};

std::vector<ScriptValue> values() {
  std::vector<ScriptValue> all;
  // The value is asked for later, long after this loop, so the function keeps its own copy of the
  // tag and reads the balance anew at each call.
  for (auto& word : typeOf<EnumCurrency>().words)
    all.emplace_back(word.name, [tag = EnumCurrency(word.value)] { return double(player().GetCurrencyValue(tag)); });
  all.emplace_back("Heroes", [] { return double(player().HeroBagPrefs->Count()); });
  all.emplace_back("Stars", [] { return double(player().AdventurePrefs->SumStars()); });
  all.emplace_back("Bow", [] { return double(player().BowPrefs->Level); });
  all.emplace_back("Wall", [] { return double(player().WallPrefs->Level); });
  return all;
}
// Built at the program's start, when there need not be a player yet: the functions reach for
// player() when they are called, not here.
const std::vector<ScriptValue> named = values();

// One line each for the wallet, the heroes and the rest. Balances of zero are left out. A hero
// reads "Kai:Epic:3", with a star behind it if it is among the selected ones.
const ScriptDump owned([] {
  auto& data = player();
  std::string text = "wallet";
  for (auto& entry : data.CurrenciesPrefs->CurrencyPrefs)
    if (entry.Value != 0) text += " " + std::string(wordOf(entry.Tag)) + " " + std::to_string(entry.Value);
  text += "\nheroes";
  for (auto& hero : data.HeroBagPrefs->HeroPrefs)
    text += " " + hero->Name + ":" + std::string(wordOf(hero->RarityType)) + ":" + std::to_string(hero->Level) +
            (data.SelectHeroPrefs->Contains(hero->Id) ? "*" : "");
  return text + "\nbow " + std::to_string(data.BowPrefs->Level) + ", wall " + std::to_string(data.WallPrefs->Level) +
         ", furthest stage " + data.AdventurePrefs->MaxStage();
});

}  // namespace

}  // namespace Game
