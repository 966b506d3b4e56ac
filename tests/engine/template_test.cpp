// Templates: how they combine, what binds to what, what each mistake is told as, and the pools that reuse their copies.
#include "engine/templates/template.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "engine/templates/action.h"
#include "engine/templates/pool.h"
#include "engine/tree/runtime.h"
#include "engine/tree/schedule.h"
#include "engine/ui/ui.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

// The enumerators are the very words the XML uses; an unknown one is answered with this list.
enum class Side : std::uint8_t { left, right };
class TLabel : public Component {
 public:
  PROPS(TLabel, Component)
  PROP(std::string, text);
  PROP(float, size) = 20;
  PROP(Side, side) = Side::left;
  // Runs once the fields have been read. It names only the field and the complaint; file, line and
  // class are put in front by the caller.
  void check(const Report& report) const override {
    if (text == "forbidden") report("text", "nobody may say that");
  }
};
class TRichLabel : public TLabel {
 public:
  PROPS(TRichLabel, TLabel)
  PROP(bool, rich) = true;
};
class TButton : public Component {
 public:
  PROPS(TButton, Component)
  PROP(Action, onClick);
  PROP(ActionOf<float>, onChange);
};
// caption needs no attribute: left out, it binds to an object called caption or, without one, to
// the only TLabel on its own object. cellTapped is reached by that name from a button's onClick.
class TCell : public Component {
 public:
  PROPS(TCell, Component)
  PROP(Ref<TLabel>, caption);
  ACTION(cellTapped) { ++taps; }
  int taps = 0;
};
// Written as "A:PageA", the fields in this order with a colon between them. A page left out, as in
// "B", leaves its Ref empty.
struct Tab {
  Ref<TButton> button;
  Ref<Node> page;
};
// A plain Ref has to be found, and its absence is told as a mistake; one in Maybe may stay empty.
// choose gets its argument from the XML, slide from the event that calls it.
class TWindow : public Component {
 public:
  PROPS(TWindow, Component)
  PROP(Ref<TLabel>, title);
  PROP(Maybe<Ref<TLabel>>, subtitle);
  PROP(Maybe<PrefabOf<TCell>>, row);
  PROP(std::vector<Tab>, tabs);
  PROP(std::vector<Ref<Node>>, stars);
  ACTION(confirm) { last = "confirm"; }
  ACTION(choose, int index) { last = "choose " + std::to_string(index); }
  ACTION(slide, float value) { last = "slide " + numberText(value); }
  void created() override { titleAtCreation = title->text; }
  std::string last, titleAtCreation;
};
struct TSource {
  float damage = 1;
  std::string kind = "melee";
};
struct TDealer {
  TSource source;
  std::vector<Ref<TLabel>> effects;
};
class TShot : public Component {
 public:
  PROPS(TShot, Component)
  PROP(TDealer, dealer);
  PROP(std::vector<TSource>, more);
  PROP(Maybe<Prefab>, onHit);
  PROP(float, speed) = 1;
};
class TBody : public Component, public HasExtent {
 public:
  PROPS(TBody, Component)
  PROP(float, height) = 2;
  Vec2 extent() const override { return {1, height}; }
};
REGISTER(TLabel)
REGISTER(TRichLabel)
REGISTER(TButton)
REGISTER(TCell)
REGISTER(TWindow)
REGISTER(TShot)
REGISTER(TBody)

std::string joined(const std::vector<std::string>& all) {
  std::string text;
  for (auto& one : all) text += (text.empty() ? "" : "\n") + one;
  return text;
}
// What is told of each of these, from its file's name on; one look at all templates finds them all.
std::vector<std::string> problemsOf(const std::vector<std::pair<std::string, std::string>>& templates) {
  for (auto& [path, xml] : templates) defineTemplate(path, xml);
  std::vector<std::string> found(templates.size());
  checkTemplates([&](const std::string& error) {
    // The name is searched with its ending: "T_Bad1.xml" does not occur in "T_Bad10.xml", while
    // the bare "T_Bad1" would, and the errors of two templates would mix.
    for (std::size_t i = 0; i < templates.size(); i++)
      if (auto at = error.find(templates[i].first + ".xml"); at != error.npos) found[i] += error.substr(at) + "\n";
  });
  // Definitions stay after this call, and a later check would tell the same mistakes again. So
  // each is replaced by an empty object that bears the name its path asks for.
  for (auto& [path, xml] : templates) defineTemplate(path, "<Object name='" + path.substr(path.rfind('/') + 1) + "'/>");
  return found;
}

struct Templates : testing::Test {
  Runtime run{{.step = 0.02f, .seed = 1}};
  Node& make(const std::string& path, const std::string& xml) {
    defineTemplate(path, xml);
    clearRecentLog();
    Node& made = Prefab::load(path).make(run.scene());
    EXPECT_EQ(joined(recentLog(LogLevel::Error)), "");
    return made;
  }
};

TEST_F(Templates, PartsShortFieldsAndVariantsCombine) {
  defineTemplate("common/t_button", R"x(<Object name="t_button" rect="center 200x56">
    <TButton/>
    <Object name="Icon" active="false"/>
    <Object name="Label"><TLabel text="OK" size="26"/></Object>
    <Object name="Face"><Object name="Label"><TLabel/></Object></Object>
  </Object>)x");
  // Overrides work from left to right: Label.name renames the labels, and title.text then goes by
  // the new name. preview.text is accepted although Face has no part called preview.
  defineTemplate("common/T_Base", R"x(<Object name="T_Base">
    <TWindow/> <TLabel/>
    <Object name="Yes" template="common/t_button" rect="top *x80 24,10" onClick="confirm" Icon.active="true"
      Label.name="title" title.text="Sure?" Face.preview.text="skipped"/>
  </Object>)x");
  // without takes the TLabel off the root alone; the labels below stay. Part changes what the base
  // brought along: a component already there gets the given fields, a new one is added, and so are
  // new children.
  Node& root = make("common/T_Window", R"x(<Object name="T_Window" extends="common/T_Base" without="TLabel">
    <Part name="Face" tag="changed"><TLabel side="right"/><Object name="Extra"/></Part>
    <Part name="Yes"><TButton onClick="choose(2)"/></Part>
  </Object>)x");
  EXPECT_EQ(root.get<TLabel>(), nullptr);
  EXPECT_EQ(root.need("title").need<TLabel>().text, "Sure?");
  EXPECT_EQ(root.need("title").need<TLabel>().size, 26);
  EXPECT_EQ(root.need("Face").child(0)->name, "title");  // "several of that name: all of them"
  EXPECT_EQ(root.need("Face").tag, "changed");
  EXPECT_EQ(root.need("Face").need<TLabel>().side, Side::right);
  EXPECT_EQ(root.need("Extra").parent(), &root.need("Face"));
  EXPECT_TRUE(root.need("Icon").active());
  // rect="top *x80 24,10" replaces the button's own "center 200x56": the star fills the width with
  // 24 left free on both sides, and the height is 80 with an offset of 10.
  Box& box = *root.need("Yes").box();
  EXPECT_EQ(box.x.mode, Box::Axis::Fill);
  EXPECT_EQ(box.x.before, 24);
  EXPECT_EQ(box.x.after, 24);
  EXPECT_EQ(box.y.size, 80);
  EXPECT_EQ(box.y.offset, 10);
  auto& button = root.need("Yes").need<TButton>();
  // The click was confirm in the base and is choose(2) in the variant. The later one wins, and the
  // call climbs from Yes to the window on the root.
  button.onClick(button);
  EXPECT_EQ(root.need<TWindow>().last, "choose 2");
  EXPECT_EQ(root.need<TWindow>().titleAtCreation, "Sure?");  // bound before any hook
}

TEST_F(Templates, NamesBindToTheNearest) {
  // title lies outside Page and is found all the same, as the search does not stop at the window's
  // own object. Of the two subtitles inside, the one directly below is nearer than the one in Far.
  // The dot stands for the window's own object.
  Node& root = make("common/T_Names", R"x(<Object name="T_Names">
    <Object name="title"><TLabel text="outside"/></Object>
    <Object name="Deep"><Object name="star"/></Object>
    <Object name="Page"><TWindow stars="star star2 ." tabs="A:PageA B"/>
      <Object name="A"><TButton onChange="slide"/></Object> <Object name="PageA"/>
      <Object name="B"><TButton onClick="cellTapped"/><TCell/><TLabel text="beside"/></Object>
      <Object name="Far"><Object name="subtitle"><TLabel text="far"/></Object></Object>
      <Object name="subtitle"><TLabel text="near"/></Object>
      <Object name="star2"/>
    </Object>
  </Object>)x");
  auto& page = root.need("Page").need<TWindow>();
  EXPECT_EQ(page.title->text, "outside");
  EXPECT_EQ(page.subtitle->text, "near");
  ASSERT_EQ(page.stars.size(), 3u);
  EXPECT_EQ(page.stars[0].get(), root.find("star"));
  EXPECT_EQ(page.stars[2].get(), &page.node());
  ASSERT_EQ(page.tabs.size(), 2u);
  EXPECT_EQ(page.tabs[0].button->node().name, "A");
  EXPECT_EQ(page.tabs[0].page->name, "PageA");
  EXPECT_FALSE(page.tabs[1].page);
  EXPECT_EQ(root.need("B").need<TCell>().caption->text, "beside");  // the only one of its kind on the object
  page.tabs[0].button->onChange(*page.tabs[0].button, 0.5f);
  EXPECT_EQ(page.last, "slide 0.5");
  // cellTapped is found on the button's own object, so the search for an action begins there; for
  // slide, called from A, it had to go up to Page.
  page.tabs[1].button->onClick(*page.tabs[1].button);
  EXPECT_EQ(root.need("B").need<TCell>().taps, 1);
}

TEST_F(Templates, CellsArePatternsOutsideTheTree) {
  // cell="true" takes row out of the tree and makes it the pattern for the window's field of that
  // name. Each make() gives a copy whose caption is bound within that copy.
  Node& root = make("common/T_List", R"x(<Object name="T_List"><TWindow/>
    <Object name="title"><TLabel/></Object>
    <Object name="List">
      <Object name="row" cell="true" preview.count="5"><TCell/><TButton onClick="choose(3)"/><Object name="caption"><TLabel text="one"/></Object></Object>
    </Object></Object>)x");
  auto& window = root.need<TWindow>();
  EXPECT_EQ(root.find("row"), nullptr);
  TCell& one = window.row.make(root.need("List"));
  TCell& two = window.row.make(root.need("List"));
  one.caption->text = "changed";
  EXPECT_EQ(two.caption->text, "one");
  two.need<TButton>().onClick(two);  // of the window around the list
  EXPECT_EQ(window.last, "choose 3");
}

TEST_F(Templates, WorldObjectsPlacesRecordsAndReplacedClasses) {
  // Bar names no layer and takes Enemy from the root. The body is 1.5 high, so "head 0.5,0.25"
  // puts Bar at x 0.5 and y 1.5 + 0.25 = 1.75.
  defineTemplate("base/t_shot", R"x(<Object name="t_shot" layer="Enemy"><TBody height="1.5"/><TLabel text="a"/>
    <TShot speed="3"><dealer><source damage="5"/></dealer><more damage="1"/><more damage="2"/></TShot>
    <Object name="Bar" at="head 0.5,0.25"/><Object name="Own" depth="y"/></Object>)x");
  defineTemplate("effects/t_hit", R"x(<Object name="t_hit"><TLabel/></Object>)x");
  // speed stands on the object itself and goes to the component that has such a field, TShot: 3
  // becomes 4. TRichLabel is derived from TLabel, so it replaces the inherited one instead of
  // joining it, and the count of components stays at three.
  Node& root = make("shots/T_Shot", R"x(<Object name="T_Shot" extends="base/t_shot" speed="4">
    <TRichLabel side="right"/>
    <TShot onHit="effects/t_hit"><dealer><source kind="range"/></dealer><more damage="7"/></TShot></Object>)x");
  auto& shot = root.need<TShot>();
  EXPECT_EQ(shot.speed, 4);
  EXPECT_EQ(shot.dealer.source.damage, 5);  // a record changes field by field
  EXPECT_EQ(shot.dealer.source.kind, "range");
  ASSERT_EQ(shot.more.size(), 1u);  // a list is replaced
  EXPECT_EQ(shot.more[0].damage, 7);
  EXPECT_EQ(shot.onHit.path(), "effects/t_hit");
  ASSERT_EQ(shot.dealer.effects.size(), 1u);  // left out: all of its kind on the object
  EXPECT_EQ(shot.dealer.effects[0].get(), root.get<TLabel>());
  EXPECT_EQ(root.need<TRichLabel>().text, "a");  // took the place of its base and kept its fields
  EXPECT_EQ(root.components().size(), 3u);
  EXPECT_EQ(root.need("Bar").position, (Vec2{0.5f, 1.75f}));
  EXPECT_EQ(root.need("Bar").layer, Layer::Enemy);
  EXPECT_TRUE(root.sortsByY && root.need("Own").sortsByY && !root.need("Bar").sortsByY);
  EXPECT_FALSE(root.onScreen());
}

TEST_F(Templates, EveryMistakeIsToldWithItsLine) {
  defineTemplate("common/t_part", R"x(<Object name="t_part"><TLabel/></Object>)x");
  // The body begins on the second line of its template, after the opening tag, hence the many 2s.
  // An attribute after a line break is told at 3, and loose text at 1, where it begins right
  // behind the tag.
  struct {
    const char *body, *told;
  } cases[] = {
      {"<TNothing/>", "2: there is no component TNothing"},
      {"<TLabel\n colour='red'/>", "3: TLabel has no field \"colour\""},
      {"<TLabel side='up'/>", "2: TLabel.side=\"up\": is none of left right"},
      {"<TLabel size='big'/>", "2: TLabel.size=\"big\": is no number"},
      {"<TLabel text='forbidden'/>", "2: TLabel.text: nobody may say that"},
      {"<Object name='A' template='common/none'/>", "2: there is no template \"common/none\""},
      {"<Object name='A' template='common/T_Bad'/>", "2: the template \"common/T_Bad\" contains itself"},
      {"<Object name='A' template='common/t_part' Icon.active='true'/>", "2: \"A\" has no part \"Icon\""},
      {"<Object name='A' template='common/t_part' speed='1'/>", "2: no component of \"A\" has a field \"speed\""},
      {"<Object name='A' without='TLabel'/>", "2: \"A\" has no TLabel to leave out"},
      {"<Part name='B'/>", "2: \"T_Bad\" has no part \"B\""},
      {"<Object name='A' rect='middle 3x4'/>", "2: rect=\"middle 3x4\": cannot be read"},
      {"<Object name='A' active='no'/>", "2: active=\"no\": is neither true nor false"},
      {"<Object name='A' at='1,2'/>", "2: at=\"1,2\": objects of screens have \"rect\" instead"},
      {"<Effect effect='none' />", "2: Effect.effect: there is no effect \"none\""},
      {"<Figure figure='bow' skin='set 1' animation='fly'/>", "2: Figure.animation: bow has no animation \"fly\""},
      {"<Text style='none'/>", "2: Text.style: there is no text style \"none\""},
      {"<LocalizedText term='No/such'/>", "2: LocalizedText.term: there is no text \"No/such\""},
      {"<Image sprite='none'/>", "2: Image.sprite=\"none\": is no Sprite"},
      {"<Button piece='none'/>", "2: Button.piece: there is no piece \"none\""},
      {"<Object name='A' rect='top *x~'><Object name='B'/></Object>",
       "2: rect=\"top *x~\": ~ needs something in it with a length of its own"},
      {"<Object/>", "2: an object without a name"},
      {"<TCell/>", "2: TCell.caption: there is no object of that name"},
      {"<TCell/><Object name='caption'/>", "2: TCell.caption: the object of that name has no TLabel"},
      {"<TCell/><Object name='caption'><TLabel/></Object><Object name='caption'><TLabel/></Object>",
       "2: TCell.caption: two objects of that name are equally near"},
      {"<TCell caption='x'/>", "2: TCell.caption=\"x\": there is no such object"},
      {"<TButton onClick='confirm'/>", "2: TButton.onClick=\"confirm\": nothing above has such an operation"},
      {"<Object name='A'><TWindow title='L'/><Object name='L'><TLabel/><TButton onClick='choose'/></Object></Object>",
       "2: TButton.onClick=\"choose\": \"choose\" needs an argument: int"},
      {"<Object name='A'><TWindow title='L'/><Object name='L'><TLabel/><TButton onClick='choose(x)'/></Object></Object>",
       "2: TButton.onClick=\"choose(x)\": \"x\" is no int for \"choose\""},
      {"<TShot onHit='effects/none'/>", "2: TShot.onHit=\"effects/none\": there is no template \"effects/none\""},
      {"<TWindow title='L' row='common/t_part'/><Object name='L'><TLabel/></Object>",
       "2: TWindow.row=\"common/t_part\": that template has no TCell"},
      {"<TShot><speed/></TShot>", "2: TShot has no record \"speed\""},
      {"words", "1: text between elements"},
  };
  std::vector<std::pair<std::string, std::string>> templates;
  // Gives each case its own name, T_Bad0, T_Bad1 and so on, in path, body and expected text alike,
  // so that all can stand side by side for one check. The template that contains itself needs the
  // same number in its reference.
  auto named = [](std::string text, std::size_t i) { return replaceAll(text, "T_Bad", "T_Bad" + std::to_string(i)); };
  for (auto& c : cases) {
    auto i = templates.size();
    templates.emplace_back(named("common/T_Bad", i),
                           named(std::string("<Object name='T_Bad'>\n") + c.body + "\n</Object>", i));
  }
  templates.emplace_back("common/T_Two", "<Object name='Other'><TNothing/></Object>");
  // TLabel is never closed here. XML that cannot be parsed gives a single message, while T_Two
  // above is told both its wrong name and its unknown component.
  templates.emplace_back("common/T_Open", "<Object name='T_Open'>\n<TLabel>\n</Object>");
  auto found = problemsOf(templates);
  for (std::size_t i = 0; i < std::size(cases); i++)
    EXPECT_EQ(found[i], named("common/T_Bad.xml:", i) + named(cases[i].told, i) + "\n") << cases[i].body;
  EXPECT_EQ(split(found[std::size(cases)], '\n').size() - 1, 2u);  // all at once
  EXPECT_EQ(split(found.back(), '\n').size() - 1, 1u);
}

TEST_F(Templates, AMistakeLeavesTheRestWorking) {
  // Goes past the fixture's make(), which would fail on the logged errors. The unknown component
  // and the unreadable size are skipped, and text is still set.
  defineTemplate("common/T_Half", R"x(<Object name="T_Half"><TNothing/><TLabel size="x" text="here"/></Object>)x");
  EXPECT_EQ(Prefab::load("common/T_Half").make(run.scene()).need<TLabel>().text, "here");
  // What is missing fails by name, also when it is handed on as a plain pointer.
  defineTemplate("common/T_Half", R"x(<Object name="T_Half"><TCell caption="Capton"/></Object>)x");
  auto& cell = Prefab::load("common/T_Half").make(run.scene()).need<TCell>();
  EXPECT_FALSE(cell.caption);
  EXPECT_THROW([](TLabel* label) { label->text = "x"; }(cell.caption), Error);
  EXPECT_THROW(Prefab::load("common/none"), Error);
  EXPECT_FALSE(Prefab::exists("common/none"));
}

TEST_F(Templates, PoolsHandOutWhatCameBack) {
  defineTemplate("effects/t_spark",
                 R"x(<Object name="t_spark" scale="2"><TCell caption="L"/><Object name="L"><TLabel/></Object></Object>)x");
  Prefab spark = Prefab::load("effects/t_spark");
  run.frame();
  Node& holder = run.scene().addChild("holder");
  Node& first = take(spark, {3, 4}, &holder);
  EXPECT_EQ(first.worldPosition(), (Vec2{3, 4}));
  Ref<Node> seen = first;
  Ref<TLabel> label = first.need("L").need<TLabel>();
  int jobs = 0;
  // The repeated job belongs to a component of the object. Releasing has to end it, or it would
  // count on in the frames below, on behalf of a user who is gone.
  every(0.01f, [&] { ++jobs; }, first.get<TCell>());
  first.scale = {5, 5};
  release(first);
  // The second release changes nothing; otherwise the object could lie in the pool twice and be
  // handed to two users.
  release(first);
  // Refs from outside go empty although the object lives on, so its next use cannot be reached
  // through an old Ref.
  EXPECT_FALSE(seen || label);
  EXPECT_FALSE(first.active());
  // The first one rests until the next frame, so a second copy has to be made; this is where the
  // count of 2 below comes from.
  Node& second = take(spark, {0, 0});
  EXPECT_NE(&second, &first);  // not in the same frame
  run.frame();
  EXPECT_EQ(holder.childCount(), 0u);
  Node& third = take(spark, {1, 1}, &second);  // on another one of its pool
  EXPECT_EQ(&third, &first);
  // The template's 2 is back in place of the 5 set before the release, so a user does not inherit
  // the scale of the one before.
  EXPECT_EQ(third.scale, (Vec2{2, 2}));
  EXPECT_TRUE(third.active());
  EXPECT_EQ(&third.need<TCell>().caption->node(), &third.need("L"));  // what the template bound stays
  EXPECT_EQ(jobs, 0);
  EXPECT_EQ(poolCount(spark).made, 2u);
  release(second);  // takes the third along
  EXPECT_EQ(poolCount(spark).inUse, 0u);
  Node& plain = run.scene().addChild("plain");
  // This node was not handed out by a pool, so release() destroys it instead of keeping it.
  release(plain);
  EXPECT_TRUE(plain.isDying());
  run.frame();
  Node& timed = take(spark, {0, 0});
  releaseLater(timed, 0.05f);
  // Five frames of 0.02 seconds make 0.1, well past the 0.05 asked for. The count of made copies
  // is still 2, so timed was one of the old ones.
  for (int i = 0; i < 5; i++) run.frame();
  EXPECT_EQ(poolCount(spark).inUse, 0u);
  EXPECT_EQ(poolCount(spark).made, 2u);
}

}  // namespace
