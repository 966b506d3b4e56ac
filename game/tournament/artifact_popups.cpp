// The artifacts of the day: one of three after each won fight, and the bag that holds them.
#include "engine/platform/sound.h"
#include "engine/text/translate.h"
#include "game/save/game_data.h"
#include "game/save/records/tournament_every_day.h"
#include "game/services/firebase_handler.h"
#include "game/tables/dataconnector.h"
#include "game/tables/db_artifact.h"
#include "game/tournament/controller.h"
#include "game/tournament/popups.h"
#include "game/ui/atlas_manager.h"
#include "game/ui/routes.h"
#include "game/ui/tester.h"

namespace Game {

// A reference into the player's data, so changes through it are changes to the record itself.
// Whoever makes them calls SaveSoon() afterwards.
static PrefsV1::TournamentEveryDay& today() { return *player().tournamentTournamentEveryDay; }

// Shared by the cards of the offer and the rows of the bag, so that an artifact looks the same in
// both.
static void describe(const DB_Artifact_Model& row, Text& name, Text& rarity, Text& info, Image& icon) {
  static constexpr std::string_view colours[] = {"#0feffe", "#df39ff", "#f16d01"};  // Magic, Epic, Rare
  name.set(translate(row.name_I2));
  rarity.set(translate(row.rarity_I2));
  // The rarity is used as the index, so it has to stay within 0 to 2, and a further rarity needs a
  // colour of its own here.
  name.colour = rarity.colour = colours[std::size_t(row.artifactRarity)];
  info.set(row.infoText());
  icon.sprite = AtlasManager::Instance().GetIcon(wordOf(row.artifactType), "artifact");
}
// Shrinks the card to nothing while it moves to the bag, then lets the bag pulse. The bag is held
// by reference and has to outlast the flight.
void flyInto(Node& card, Node& bag, float seconds, std::function<void()> done) {
  Mat m = card.parent()->matrix();
  // Distances on the screen are turned into those of the card's parent: under a parent scaled by
  // 2, a way of 300 becomes a move of 150. The lower limit avoids dividing by zero when the parent
  // is scaled to nothing.
  float scale = std::max(std::hypot(m.a, m.b), 0.01f);
  Vec2 way = (screenPlace(bag) - screenPlace(card)) * (1 / scale);
  scaleTo(card, {0, 0}, {.seconds = seconds, .ease = Ease::InQuad});
  moveTo(card, card.position + way, {.seconds = seconds, .ease = Ease::InQuad, .done = [&bag, done = std::move(done)] {
                                       // An earlier pulse is ended first, so that two don't pull
                                       // at the bag's scale together. The new one grows to 1.3
                                       // times and comes back; done() doesn't wait for it.
                                       killTweens(bag, true);
                                       scaleTo(bag, bag.scale * 1.3f, {.seconds = 0.12f, .loops = 2, .yoyo = true});
                                       done();
                                     }});
}

// ---- The offer.
class PopupTournamentReceiveArtifact;
// One card of the offer. It decides nothing itself: a tap goes to the popup with id_, the card's
// place in the offer, and the popup answers by calling choose, Hide or MoveToBagArtifact.
class ArtifactSelect : public Component {
 public:
  PROPS(ArtifactSelect, Component)
  PROP(Ref<Node>, objBG);
  PROP(Ref<Node>, objChoose);
  PROP(Ref<Image>, imgIcon);
  PROP(Ref<Text>, txtName);
  PROP(Ref<Text>, txtRarity);
  PROP(Ref<Text>, txtInfo);
  PROP(float, durationMove) = 0.5f;
  ACTION(ButtonClickToArtifact);
  ACTION(ButtonChoose);
  // Without a row the whole card is hidden, which is how an offer with fewer artifacts than cards
  // is shown.
  void Init(PopupTournamentReceiveArtifact& popup, int id, const DB_Artifact_Model* row) {
    popup_ = popup;
    id_ = id;
    node().setActive(row != nullptr);
    if (!row) return;
    // Undoes what an earlier flight left behind, when the card ended turned, moved and shrunk to
    // nothing. Tweens are stopped first, or one still running would write over the values set
    // here.
    killTweens(*objBG);
    objBG->setActive(true);
    objBG->scale = {1, 1};
    objBG->position = {};
    objBG->rotation = 0;
    objChoose->setActive(false);
    describe(*row, *txtName, *txtRarity, *txtInfo, *imgIcon);
  }
  // Only marks the card; nothing is taken yet.
  void choose(bool on) {
    objChoose->setActive(on);
    scaleTo(*objBG, on ? Vec2{1.2f, 1.2f} : Vec2{1, 1}, {.seconds = 0.15f});
  }
  void Hide() { objBG->setActive(false); }
  // Turns the card for 0.2 seconds, by an angle that depends on its place, and only then lets it
  // fly. With the default durationMove, done is called after about 0.7 seconds.
  Routine MoveToBagArtifact(Ref<Node> bag, std::function<void()> done) {
    rotateTo(*objBG, id_ == 0 ? 20.f : id_ == 1 ? -20.f : -50.f, {.seconds = 0.2f});
    co_await Seconds(0.2f);
    objChoose->setActive(false);
    flyInto(*objBG, *bag, durationMove, done);
  }

 private:
  Ref<PopupTournamentReceiveArtifact> popup_;
  int id_ = 0;
};
REGISTER(ArtifactSelect)

class PopupTournamentReceiveArtifact : public Popup<PopupTournamentReceiveArtifact_Param> {
 public:
  PROPS(PopupTournamentReceiveArtifact, ScreenController)
  PROP(std::vector<Ref<ArtifactSelect>>, artifactSelects);
  PROP(Ref<Node>, closeButton);
  // An offer is shown only for a fight that was won and whose artifact hasn't been taken. In the
  // other cases, including a node that isn't found, the popup finishes at once and its callback
  // still runs.
  void propertiesSet() override {
    closeButton->setActive(true);
    isChosen_ = false;
    auto& at = properties().place;
    auto& maze = *player().tournamentPrefs;
    auto* won = maze.FindNode(at.floorID, at.levelID, at.nodeID);
    bool isOpen = won && won->nodeEnemyState == NodeEnemyState::isPassed && !won->isReceiveArtifact;
    if (isOpen && !today().InitListRandomArtifact(TournamentNodeType(won->nodeType), at.floorID)) {
      maze.SetReceivedReward(true, at.floorID, at.levelID, at.nodeID);  // there is none left for such a fight
      isOpen = false;
    }
    // Comes before the early return, so that a fight just marked as received is saved even though
    // no offer appears.
    player().SaveSoon();
    if (!isOpen) return finish();
    auto& offer = today().lstCurRandomArtifact;
    // Cards beyond the end of the offer get no row: with two artifacts and three cards, the third
    // is hidden.
    for (int i = 0; i < int(artifactSelects.size()); i++)
      artifactSelects[std::size_t(i)]->Init(
          *this, i, i < int(offer.size()) ? tables().DB_Artifact->GetArtifactModel(offer[std::size_t(i)].id) : nullptr);
  }
  // Closes without the callback and without marking the fight, so the artifact remains to be
  // taken. After a choice it does nothing, since finish() closes the popup when the card has
  // landed.
  void back() override {
    if (!isChosen_) close();
  }

  void OnClickToArtifact(int id) {
    if (isChosen_) return;
    for (int i = 0; i < int(artifactSelects.size()); i++) artifactSelects[std::size_t(i)]->choose(i == id);
  }
  // isChosen_ is set before anything is handed over, so a second tap during the flight can't take
  // another artifact. An id beyond the offer is ignored.
  void OnChooseArtifact(int id) {
    if (isChosen_ || id >= int(today().lstCurRandomArtifact.size())) return;
    isChosen_ = true;
    sound().play("maze_artifact");
    closeButton->setActive(false);
    // A copy, so that it holds even if taking the artifact changes the list it came from.
    Artifact taken = today().lstCurRandomArtifact[std::size_t(id)];
    auto& at = properties().place;
    // The artifact is taken before the animation starts; the flight only shows it.
    takeArtifact(taken, at.floorID, at.levelID, at.nodeID);
    if (auto* row = tables().DB_Artifact->GetArtifactModel(taken.id))
      FirebaseHandler::Instance()->ArtifactClollect(row->name);
    for (int i = 0; i < int(artifactSelects.size()); i++)
      if (i != id) artifactSelects[std::size_t(i)]->Hide();
    screenFrame()->clearDimmer();
    auto& card = *artifactSelects[std::size_t(id)];
    card.start(card.MoveToBagArtifact(properties().tfBagAftifact, [this] { finish(); }));
  }

 private:
  // The callback is copied before close(), so that calling it afterwards doesn't depend on the
  // popup's properties.
  void finish() {  // the chest goes
    auto then = properties().actCallBack;
    close();
    if (then) then();
  }
  bool isChosen_ = false;
};
REGISTER(PopupTournamentReceiveArtifact)
OPENS(PopupTournamentReceiveArtifact_Signal, ScreenIds::PopupTournamentReceiveArtifact, inHome)
void ArtifactSelect::ButtonClickToArtifact() { popup_->OnClickToArtifact(id_); }
void ArtifactSelect::ButtonChoose() { popup_->OnChooseArtifact(id_); }

// ---- The bag.
class PopupTournamentArtifact;
class ItemAftifact : public Component {
 public:
  PROPS(ItemAftifact, Component)
  PROP(Ref<Text>, nameText);
  PROP(Ref<Text>, rarityText);
  PROP(Ref<Text>, infoText);
  PROP(Ref<Image>, icon);
  void Init(const DB_Artifact_Model& row) { describe(row, *nameText, *rarityText, *infoText, *icon); }
};
REGISTER(ItemAftifact)

class PopupTournamentArtifact : public Popup<> {
 public:
  PROPS(PopupTournamentArtifact, ScreenController)
  PROP(PrefabOf<ItemAftifact>, lstArtifact);
  PROP(Ref<Node>, listContent);
  PROP(Ref<Node>, emptyPanel);
  PROP(Ref<Node>, testPanel);  // of testers: any artifact for a tap
  PROP(Ref<Node>, testContent);
  PROP(PrefabOf<ItemAftifact>, testItem);
  // Empties the day's artifacts, saves and draws both lists again.
  ACTION(clearTest) {
    today().lstArtifact.clear();
    player().SaveSoon();
    show();
  }
  void propertiesSet() override { show(); }

 private:
  using Rows = std::vector<const DB_Artifact_Model*>;
  // Higher values of the rarity come first. The sort is stable, so artifacts of equal rarity keep
  // the order they had.
  static void theRarestFirst(Rows& rows) {
    std::stable_sort(rows.begin(), rows.end(), [](auto* a, auto* b) { return a->artifactRarity > b->artifactRarity; });
  }
  // Builds both lists anew from the day's record, so each change to it is followed by a call here.
  // An owned id without a row in the table is left out.
  void show() {
    Rows owned, others;
    for (auto& artifact : today().lstArtifact)
      if (auto* row = tables().DB_Artifact->GetArtifactModel(artifact.id)) owned.push_back(row);
    theRarestFirst(owned);
    emptyPanel->setActive(owned.empty());
    // The old rows go first, or every call would add the list once more.
    listContent->destroyChildren();
    for (auto* row : owned) lstArtifact.make(*listContent).Init(*row);

    testPanel->setActive(Tester::HasInstance());
    testContent->destroyChildren();
    if (!Tester::HasInstance()) return;
    // Compares pointers, not ids, and so relies on both lookups giving the same row objects.
    for (auto* row : tables().DB_Artifact->CloneListArtifactModel())
      if (std::find(owned.begin(), owned.end(), row) == owned.end()) others.push_back(row);
    theRarestFirst(others);
    for (auto* row : others) {
      auto& item = testItem.make(*testContent);
      item.Init(*row);
      // A tap adds the id to the day's record and shows everything again, which moves the artifact
      // from the testers' list to the bag.
      item.need<Button>().clicked.add(this, [this, id = row->id] {
        today().lstArtifact.push_back({id});
        player().SaveSoon();
        show();
      });
    }
  }
};
REGISTER(PopupTournamentArtifact)

}  // namespace Game
