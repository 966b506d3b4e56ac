// The places of the maze where nobody fights: temple, fountain and portal; and the small questions and rules.
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/collection/hero_cards.h"
#include "game/core/string_extensions.h"
#include "game/save/game_data.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_tournament_shop.h"
#include "game/tournament/controller.h"
#include "game/tournament/popups.h"
#include "game/ui/routes.h"
#include "game/ui/toast_panel.h"

namespace Game {

// ---- The hero temple.
class PopupTournamentHeroTemp;
// One hero on offer in the temple. Only objBG is hidden or flown away, so the card's own node
// keeps its place in the layout.
class HeroTemple_Card : public UIHeroItem {
 public:
  PROPS(HeroTemple_Card, UIHeroItem)
  PROP(Ref<Text>, txtName);
  PROP(Ref<Node>, objSelected);
  PROP(Ref<Node>, objBG);  // what moves
  PROP(float, durationMove) = 0.7f;
  // Defined after the popup, because the call needs its complete type.
  ACTION(ButtonClick);
  void Init(PopupTournamentHeroTemp& popup, int id, const HeroTemple& offer) {
    popup_ = popup;
    id_ = id;
    SetData(guest(offer));
    txtName->set(offer.heroName);
    // Undoes what Hide or a flight left behind, as the same cards serve each opening.
    objBG->setActive(true);
    objBG->position = {};
    objBG->scale = {1, 1};
  }
  void mark(bool on) { objSelected->setActive(on); }
  void Hide() { objBG->setActive(false); }
  // The mark goes first so that it does not stay behind on the place the card leaves.
  void MoveToBagHeroTemple(Node& bag, std::function<void()> done) {
    mark(false);
    flyInto(*objBG, bag, durationMove, std::move(done));
  }

 private:
  Ref<PopupTournamentHeroTemp> popup_;
  // Index among the popup's cards and the temple's offers alike.
  int id_ = 0;
};
REGISTER(HeroTemple_Card)

class PopupTournamentHeroTemp : public Popup<PopupTournamentHeroTemp_Param> {
 public:
  // Opening lays out the offers, a click only moves the choice, and confirming hires the guest,
  // flies the card into the bag and then closes. The caller's actCallBack runs only on that last
  // path, not when the popup is simply closed.
  PROPS(PopupTournamentHeroTemp, ScreenController)
  PROP(std::vector<Ref<HeroTemple_Card>>, heroTemple_Cards);
  PROP(Ref<Node>, background);
  PROP(Maybe<Ref<Node>>, secondBackground);
  PROP(Ref<Node>, closeButton);
  PROP(Ref<Node>, confirmButton);
  ACTION(ButtonConfirm) {
    // Without a choice the popup stays open and nothing is hired.
    if (curHeroTempleSelected < 0) return toast("Tournament/hero_temple_toast");
    // Hired before the flight, so the hire does not depend on the animation reaching its end.
    hireGuest(curHeroTempleSelected);
    // Hides the close button too, which is what makes back() do nothing during the flight.
    showFrame(false);
    for (int i = 0; i < int(heroTemple_Cards.size()); i++)
      if (i != curHeroTempleSelected) heroTemple_Cards[std::size_t(i)]->Hide();
    screenFrame()->clearDimmer();
    sound().play("maze_temple");
    heroTemple_Cards[std::size_t(curHeroTempleSelected)]->MoveToBagHeroTemple(*properties().tfBagHeroTemple, [this] {
      // Copied out before close() and called after it, so the caller goes on with this popup
      // already closed.
      auto then = properties().actCallBack;
      close();
      if (then) then();
    });
  }
  void OnClickToHeroTemple(int id) {
    // A second click on the same card takes the choice back: with 1 chosen, a click on 1 gives -1
    // and a click on 2 gives 2.
    curHeroTempleSelected = curHeroTempleSelected == id ? -1 : id;
    showMarks();
  }
  void propertiesSet() override {
    // Brings back the frame that an earlier confirmation hid.
    showFrame(true);
    curHeroTempleSelected = -1;
    auto& at = properties().place;
    auto* temple = player().tournamentPrefs->FindNode(at.floorID, at.levelID, at.nodeID);
    if (!temple) return close();
    // The offers are kept in the place's own record, so the save follows the call that prepares
    // them.
    temple->InitListHeroTemple(at.floorID, false);
    player().SaveSoon();
    for (std::size_t i = 0; i < heroTemple_Cards.size(); i++) {
      // Cards beyond the offers are switched off: with three cards and two offers, the third goes.
      bool isOffered = i < temple->lstRandomHeroTemple.size();
      heroTemple_Cards[i]->node().setActive(isOffered);
      if (isOffered) heroTemple_Cards[i]->Init(*this, int(i), temple->lstRandomHeroTemple[i]);
    }
    showMarks();
    // On any other level the offers can be looked at but not taken.
    confirmButton->setActive(properties().isCurrentLevel);
  }
  void back() override {
    if (closeButton->activeSelf()) close();  // else the card is on its way
  }

 private:
  // With -1 no index matches, so all marks go out.
  void showMarks() {
    for (int i = 0; i < int(heroTemple_Cards.size()); i++)
      heroTemple_Cards[std::size_t(i)]->mark(i == curHeroTempleSelected);
  }
  void showFrame(bool on) {
    background->setActive(on);
    closeButton->setActive(on);
    if (secondBackground) secondBackground->setActive(on);
  }
  // Index of the chosen card, or -1 for none.
  int curHeroTempleSelected = -1;
};
REGISTER(PopupTournamentHeroTemp)
OPENS(PopupTournamentHeroTemp_Signal, ScreenIds::PopupTournamentHeroTemp, inHome)
void HeroTemple_Card::ButtonClick() { popup_->OnClickToHeroTemple(id_); }

// ---- Who can go today.
class HeroTemple_Card_InBag : public UIHeroItem {
 public:
  PROPS(HeroTemple_Card_InBag, UIHeroItem)
};
REGISTER(HeroTemple_Card_InBag)
class PopupTournamentHeroes : public Popup<> {
 public:
  PROPS(PopupTournamentHeroes, ScreenController)
  PROP(Ref<Node>, listContent);
  PROP(PrefabOf<HeroTemple_Card_InBag>, lstHeroTemple);
  void propertiesSet() override {
    // The list is built anew at each opening; without this the heroes would appear again below the
    // old ones.
    listContent->destroyChildren();
    for (auto& hero : heroesOfToday()) lstHeroTemple.make(*listContent).SetData(hero);
  }
};
REGISTER(PopupTournamentHeroes)

// ---- The fountain.
class PopupTournamentImmortal : public Popup<PopupTournamentImmortal_Param> {
 public:
  PROPS(PopupTournamentImmortal, ScreenController)
  PROP(Ref<Text>, contentText);
  PROP(Ref<Node>, advanceButton);
  PROP(Ref<Text>, advanceLabel);
  ACTION(advance) {
    // Taken before close() and run after it, as in the temple. Closing in another way does not
    // call it.
    auto then = properties().actCallBack;
    close();
    if (then) then();
  }
  void propertiesSet() override {
    contentText->set(translate("Tournament/immortal_fountain_content", {{"0", std::to_string(properties().rate)}}));
    // Button and label are separate nodes, so both have to be switched.
    advanceButton->setActive(properties().isCurrentLevel);
    advanceLabel->node().setActive(properties().isCurrentLevel);
  }
};
REGISTER(PopupTournamentImmortal)
OPENS(PopupTournamentImmortal_Signal, ScreenIds::PopupTournamentImmortal, inHome)

class PopupTournamentReceiveImmortal : public Popup<PopupTournamentReceiveImmortal_Param> {
 public:
  PROPS(PopupTournamentReceiveImmortal, ScreenController)
  ACTION(use) { answer(true); }
  ACTION(abandon) { answer(false); }

 private:
  void answer(bool drinks) {
    // Emptying the callback makes the answer count once: a second press finds null, and neither
    // sounds nor tells anybody. The callback hears of both answers, true for drinking and false
    // for leaving it.
    auto then = std::exchange(properties().actUse, nullptr);  // once
    close();
    if (then && drinks) sound().play("maze_fountain");
    if (then) then(drinks);
  }
};
REGISTER(PopupTournamentReceiveImmortal)
OPENS(PopupTournamentReceiveImmortal_Signal, ScreenIds::PopupTournamentReceiveImmortal, inHome)

// ---- The portal.
class PopupTournamentPortal : public Popup<PopupTournamentPortal_Param> {
 public:
  PROPS(PopupTournamentPortal, ScreenController)
  ACTION(confirm) {
    auto then = std::exchange(properties().callBack, nullptr);
    // A second press ends here, before the sound and the close.
    if (!then) return;
    sound().play("maze_portal");
    close();
    then();
  }
};
REGISTER(PopupTournamentPortal)
OPENS(PopupTournamentPortal_Signal, ScreenIds::PopupTournamentPortal, inHome)

// ---- New goods for gems? And the rules.
class PopupTournamentQuestion : public Popup<PopupTournamentQuestion_Param> {
 public:
  PROPS(PopupTournamentQuestion, ScreenController)
  PROP(Ref<Text>, priceText);
  ACTION(yes) {
    // Only yes reaches the caller; after no, actYes is never called.
    auto then = std::exchange(properties().actYes, nullptr);
    close();
    if (then) then();
  }
  ACTION(no) { close(); }
  // The price is only shown here. Nothing in this popup takes it; what follows a yes is up to
  // actYes.
  void propertiesSet() override { priceText->set(ToCurrencyString(tables().DB_ItemTournamentShop->priceRefresh)); }
};
REGISTER(PopupTournamentQuestion)
OPENS(PopupTournamentQuestion_Signal, ScreenIds::PopupTournamentQuestion, inHome)

class PopupTournamentTheLaw : public Popup<> {
 public:
  PROPS(PopupTournamentTheLaw, ScreenController)
};
REGISTER(PopupTournamentTheLaw)
class PopupTournamentForceReward : public Popup<> {  // nothing opens it today
 public:
  PROPS(PopupTournamentForceReward, ScreenController)
};
REGISTER(PopupTournamentForceReward)

}  // namespace Game
