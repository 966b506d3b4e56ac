// What only tools and old templates use: one case for each piece of logic.
#include "engine/figures/effect.h"
#include "engine/globals/random.h"
#include "engine/platform/input.h"
#include "engine/templates/template.h"
#include "engine/templates/template_data.h"
#include "engine/tree/camera.h"
#include "game/combat/spare/message_controller.h"
#include "game/core/spare/asset_helpers.h"
#include "game/core/spare/camera_handler.h"
#include "game/core/spare/delay.h"
#include "game/core/spare/dice.h"
#include "game/core/spare/effect_components.h"
#include "game/core/spare/fast_stack.h"
#include "game/core/spare/image_components.h"
#include "game/core/spare/named_stat.h"
#include "game/core/spare/network_time.h"
#include "game/core/spare/skeleton_components.h"
#include "game/core/spare/text_utils.h"
#include "game/core/spare/texture_components.h"
#include "game/core/spare/token_string_format.h"
#include "game/core/string_extensions.h"
#include "game/tools/demos.h"
#include <gtest/gtest.h>
#include <netinet/in.h>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>

namespace {
using namespace Game;

struct Spare : testing::Test {
  Runtime run{{.step = 0.05f, .seed = 1}};
  void frames(int count) {
    while (count--) run.frame();
  }
};

TEST_F(Spare, NamedStats) {
  NamedStats stats;
  stats.AddStat("a", 10);
  stats.AddModifier("a", {0.5f, NamedStat::PercentMult});
  stats.AddModifier("a", {0.1f, NamedStat::PercentAdd});
  stats.AddModifier("a", {0.2f, NamedStat::PercentAdd, 0, this});
  stats.AddModifier("a", {5, NamedStat::Flat});
  stats.AddModifier("", {5, NamedStat::Flat});
  // The kinds apply in a fixed order, whatever the order of adding: 10 + 5 flat is 15, the added
  // percents 0.1 + 0.2 make it 19.5, and the multiplier 0.5 makes it 29.25. Without the 0.2 it is
  // 15 * 1.1 * 1.5 = 24.75.
  EXPECT_EQ(stats.GetValue("a", 0), 29.25f);
  stats.RemoveModifiersFromSource(this);
  EXPECT_EQ(stats.GetValue("a", 0), 24.75f);
  // Values are rounded to two places, and a tie goes to the even digit: 0.125 falls to 0.12 while
  // 0.375 rises to 0.38.
  EXPECT_EQ(NamedStat(0.125f).Value(), 0.12f);
  EXPECT_EQ(NamedStat(0.375f).Value(), 0.38f);
  // A name that was not added gives the fallback from the call.
  EXPECT_EQ(stats.GetValue("none", 7), 7);
}

struct Receiver : Component, MessageReceiver {
  // One string for all receivers, so that it shows their order among each other.
  static inline std::string told;
  // Runs in the middle of Post(), which lets a test change the list of observers while it is being
  // walked.
  std::function<void()> then;
  void OnMessageReceived(int) override {
    told += node().name;
    if (then) then();
  }
};
TEST_F(Spare, MessagesComeInReverseOrderAndMayEndReceivers) {
  auto& hub = run.scene().addChild("hub").add<MessageController>();
  auto make = [&](const char* name) -> Receiver& { return run.scene().addChild(name).add<Receiver>(); };
  Receiver &a = make("A"), &b = make("B"), &c = make("C");
  for (auto* r : {&a, &b, &b, &c}) hub.AddObserver(GAME_STAGE_WIN, *r);
  // C is told first, as the last one added, and takes itself and B out during the round. B was
  // added twice but must not be heard at all, so one removal has to be enough.
  c.then = [&] { hub.RemoveObserver(GAME_STAGE_WIN, c), hub.RemoveObserver(GAME_STAGE_WIN, b); };
  hub.Post(GAME_STAGE_WIN);
  // With A gone too, the second Post() finds nobody, and the string stays at CA.
  a.node().destroy();
  frames(1);
  hub.Post(GAME_STAGE_WIN);
  EXPECT_EQ(Receiver::told, "CA");
}

TEST_F(Spare, FingersMoveAndZoomTheCamera) {
  auto& camera = run.scene().addChild("camera").add<Camera>();
  auto& handler = run.scene().addChild("handler").add<CameraHandler>();
  handler.camera_GameObject = &camera;
  frames(1);
  input().press(0, {640, 360});
  frames(2);
  // At size 5 the 720 rows of the screen show 10 units, so 72 pixels to the right move the camera
  // 1 unit to the left.
  input().move(0, {712, 360});
  frames(2);
  EXPECT_NEAR(camera.node().position.x, -1, 1e-4) << "the place stays under the finger";
  input().press(1, {1000, 360});
  frames(2);
  EXPECT_EQ(camera.size, 5) << "no jump when the second finger lands";
  // The fingers were 288 pixels apart, at 712 and 1000, and are now 360 apart: 5 * 288 / 360 = 4.
  input().move(1, {1072, 360});
  frames(1);
  EXPECT_NEAR(camera.size, 4, 1e-4);
  // Just 8 pixels apart now, which would ask for a huge size; the test only wants it to have
  // grown.
  input().move(1, {720, 360});
  frames(1);
  EXPECT_GT(camera.size, 4);
  // Swings the second finger between far and near, one frame each, to see that repeated zooming
  // leaves a size above zero.
  for (int i = 0; i < 20; i++) input().move(1, {i % 2 ? 800.f : 1200.f + float(i), 360}), frames(1);
  EXPECT_GT(camera.size, 0);
}

TEST_F(Spare, DrawsKeepTheirRanges) {
  for (int i = 0; i < 200; i++) {
    int roll = Dice::RollDie(Dice::D6);
    EXPECT_TRUE(roll >= 1 && roll <= 6);
  }
  std::vector<int> rolls{2, 3, 1};
  // 2 is neither of the known orders, and such a value leaves the rolls as they are.
  EXPECT_EQ(Dice::Sort(rolls, Dice::SortOrder(2)), (std::vector<int>{2, 3, 1}));
  EXPECT_EQ(Dice::Sort(rolls, Dice::Descending), (std::vector<int>{3, 2, 1}));
  RestorableRandom source(5);
  int state = source.GetState();
  int a = Next(source.Generator), b = Next(source.Generator);
  // The copy goes on from the very point where the source stands, so the next draw of each must
  // agree. Both move on by one draw there.
  Random copy = RandomExtensions::Restore(RandomExtensions::Save(source.Generator));
  EXPECT_EQ(Next(copy), Next(source.Generator));
  // Goes back to before a and b were drawn, so the same two come again.
  source.RestoreState(state);
  EXPECT_TRUE(Next(source.Generator) == a && Next(source.Generator) == b);
  EXPECT_THROW(RandomExtensions::Restore("x"), Error);
  auto all = RandomUtils::RandomDistinctNumber(1, 3, 3);
  // Three different numbers out of 1 to 3 must be all of them, both ends included, but in any
  // order; hence the sorting.
  std::sort(all->begin(), all->end());
  EXPECT_EQ(*all, (std::vector<int>{1, 2, 3}));
  // Four different numbers do not fit into 1 to 3, and the result is empty.
  EXPECT_FALSE(RandomUtils::RandomDistinctNumber(1, 3, 4));
  clearRecentLog();
  RandomUtils::LogDraws();
  RandomUtils::LogDraws();
  auto lines = recentLog();
  ASSERT_EQ(lines.size(), 40u);
  // Each call logs 20 lines. The last ten of one call must equal the first ten of the next.
  EXPECT_TRUE(std::equal(lines.begin() + 10, lines.begin() + 20, lines.begin() + 20));
  // A weight of 0 is not drawn, so the outcome is certain.
  EXPECT_EQ(WeightedRandomizer<char>::From({{'a', 0}, {'b', 3}}).TakeOne(), 'b');
  // Asking for more than there are gives all of them.
  EXPECT_EQ(TakeRandom(rolls, 5).size(), 3u);
  EXPECT_EQ(TakeRandom(rolls, 2).size(), 2u);
}

TEST_F(Spare, Texts) {
  // The limit includes the three dots: 3 letters and 3 dots make 6.
  EXPECT_EQ(WithEllipsisTrim("abcdefghij", 6), "abc...");
  // Letters count, not bytes: four letters and three dots make 7, though one of the letters takes
  // two bytes.
  EXPECT_EQ(WithEllipsisTrim("Nghĩa của", 7), "Nghĩ...");
  EXPECT_EQ(WithEllipsisTrim("abcdefghij", 10), "abcdefghij");
  // A limit too small for the dots still gives all three.
  EXPECT_EQ(WithEllipsisTrim("abcdefghij", 2), "...");
  EXPECT_EQ(CamelToTitleCase("camelCaseText"), "Camel Case Text");
  // One pass only: what the first replacement yields is not unescaped again.
  EXPECT_EQ(UnescapeXML("&amp;lt;"), "&lt;");
  EXPECT_EQ(RemoveLetter("a 12 b"), "12");
  // 1234567 is 1234.567 thousands, rounded to 1 235K. The groups are parted by a no-break space,
  // which is turned into a plain one for the comparison.
  for (auto [number, text] :
       {std::pair{12345.f, "12.3K"}, {99999.f, "100K"}, {1234567.f, "1 235K"}, {123456789.f, "123KK"}, {999.f, "999"}})
    EXPECT_EQ(replaceAll(FormatThousands(number), noBreakSpace, " "), text);
  Node root("Root");
  EXPECT_EQ(GetSceneHierarchyPath(root.addChild("Mid").addChild("Leaf"), true), "Root/Mid/Leaf");
  using TokenStringFormat::Format;
  // Doubled braces stand for single ones, a token may come twice, and 12.25 with one decimal goes
  // to the even 12.2.
  EXPECT_EQ(Format("{name} has {gold:0.0} of {{all}}, {name}", {{"name", "Kai"}, {"gold", 12.25}}),
            "Kai has 12.2 of {all}, Kai");
  EXPECT_THROW(Format("{name}", {}), Error);
}

TEST_F(Spare, AssetsByDevice) {
  struct Case {
    PlatformKind platform;
    int memory;
    bool high;
  };
  // The cases sit on the edge: on Android 2048 is not yet enough and 2049 is, while on other
  // platforms even 4096 does not count.
  for (Case c : {Case{PlatformKind::Android, 2048, false}, Case{PlatformKind::Android, 2049, true},
                 Case{PlatformKind::iPhone, 1025, true}, Case{PlatformKind::Other, 4096, false}})
    EXPECT_EQ(IsHighDefinition(c.platform, c.memory), c.high);
  std::vector<AtlasLoader> loaders{{"card"}};
  // The request also marks the loader in the given list as loaded.
  EXPECT_TRUE(RequestAtlas(loaders, "card") && loaders[0].IsLoaded);
  EXPECT_FALSE(RequestAtlas(loaders, "none"));
  EXPECT_EQ(TexturePackerHelper::LoadSpriteSheet("base_item").size(), 5u);
  FastStack<int> stack(3);
  // Nine go onto a stack made for three, so it has to grow and keep its content.
  for (int i = 0; i < 9; i++) stack.Push(i);
  // Pop() must stand first: the checks after it count on 8 being gone.
  EXPECT_TRUE(stack.Pop() == 8 && stack.Contains(3) && !stack.Contains(8) && stack.Count() == 8);
  stack.Clear();
  EXPECT_THROW(stack.Pop(), Error);
}

TEST_F(Spare, TimersAndDelays) {
  Timer timer(1, true);
  EXPECT_FALSE(timer.Check());
  // 21 frames are 1.05 seconds, just past the timer's 1.
  frames(21);
  EXPECT_TRUE(timer.Check());
  EXPECT_FALSE(timer.Check()) << "only once";
  EXPECT_TRUE(Timer(1, false, true, engine::clock().now).Check());
  Node& node = run.scene().addChild("delayed");
  Node& child = node.addChild("child");
  Delay& delay = node.add<Delay>();
  delay.delayTime = 2;
  delay.TakeEffect();
  EXPECT_FALSE(child.active());
  frames(11);
  // 0.55 of the 2 seconds are over. At double speed 13 frames add 1.3, which makes 1.85 and is too
  // early; 5 more add 0.5 and pass the end.
  delay.SetSpeed(2);
  frames(13);
  EXPECT_FALSE(child.active());
  frames(5);
  EXPECT_TRUE(child.active());
  Ref<Node> brief = &run.scene().addChild("brief");
  // Switched off while the destroyer is added, so that its life of 0.1 seconds is set before it
  // starts.
  brief->setActive(false);
  brief->add<TimeDestroyer>().LifeSeconds = 0.1f;
  brief->setActive(true);
  frames(1);
  EXPECT_TRUE(brief);
  frames(3);
  EXPECT_FALSE(brief);
}

TEST_F(Spare, MovementsAndFlipbooks) {
  Node& node = run.scene().addChild("book");
  auto& book = node.add<SetTextureUVST_Mesh>();
  book.width = 4;
  book.height = 2;
  frames(1);
  std::vector<Vec2> seen;
  // Notes an offset only when it changes, since one picture may stay for several frames.
  for (int i = 0; i < 16; i++, frames(1))
    if (seen.empty() || seen.back() != book.offset) seen.push_back(book.offset);
  // Four pictures across and two down give steps of 0.25 and 0.5; after the fourth the next row
  // begins.
  EXPECT_EQ(std::vector<Vec2>(seen.begin(), seen.begin() + 6),
            (std::vector<Vec2>{{0, 0}, {0.25f, 0}, {0.5f, 0}, {0.75f, 0}, {0, 0.5f}, {0.25f, 0.5f}}));
  Node& parent = run.scene().addChild("parent");
  Node& upright = parent.addChild("upright");
  upright.add<FixRotation>();
  parent.rotation = 30;
  frames(1);
  // The parent's 30 and its own -30 add up to an upright picture.
  EXPECT_EQ(upright.rotation, -30);
  Node& moon = run.scene().addChild("moon");
  moon.position = {1, 0};
  auto& around = moon.add<DoRotateAround>();
  around.target = &parent;
  // 36 stands for 1800 degrees a second, so 50 for each unit of speed: 1800 * 0.05 = 90.
  around.speed = 36;  // 90 degrees in 0.05 seconds
  frames(1);
  EXPECT_NEAR(distance(moon.position, {0, 1}), 0, 1e-4);
}

TEST_F(Spare, SpritesChangeInTheirTurn) {
  Node& node = run.scene().addChild("picture");
  auto& image = node.add<Image>();
  auto& animator = node.add<SpriteAnimator>();
  for (const char* icon : {"vip_icon/icon_vip_1", "vip_icon/icon_vip_2", "vip_icon/icon_vip_3"})
    animator.Sprites.push_back(Sprite::find(icon));
  std::string seen;
  // Adds the last character of the picture's name, its number, whenever that changes. The sequence
  // must wrap around after 3.
  for (int i = 0; i < 45; i++, frames(1))
    if (std::string now = image.sprite.write(); !now.empty() && (seen.empty() || seen.back() != now.back()))
      seen += now.back();
  EXPECT_EQ(seen, "12312");
}

TEST_F(Spare, AFigureOutOfSightRestsAndComesBack) {
  Node& node = run.scene().addChild("Kai");
  auto& figure = node.add<Figure>();
  figure.setFigure("Kai");
  node.add<SkeletonAnimationCuller>().skeletonAnimation = &figure;
  // In sight, far outside and in sight again. The culler itself has to stay awake at 40, or
  // nothing would switch the figure on again.
  for (float x : {0.f, 40.f, 0.f}) {
    node.position = {x, 0};
    frames(2);
    EXPECT_EQ(figure.isEnabled(), x == 0);
  }
}

TEST_F(Spare, ATimeServerIsAsked) {
  int server = socket(AF_INET, SOCK_DGRAM, 0);
  // Port 0 lets the system choose a free one, which getsockname() then reads back.
  sockaddr_in at{.sin_family = AF_INET, .sin_port = 0, .sin_addr = {htonl(INADDR_LOOPBACK)}, .sin_zero = {}};
  socklen_t size = sizeof at;
  ASSERT_EQ(bind(server, reinterpret_cast<sockaddr*>(&at), size), 0);
  getsockname(server, reinterpret_cast<sockaddr*>(&at), &size);
  std::thread answer([&] {
    unsigned char message[48];
    sockaddr_in from{};
    socklen_t length = sizeof from;
    recvfrom(server, message, sizeof message, 0, reinterpret_cast<sockaddr*>(&from), &length);
    EXPECT_EQ(message[0], 27);
    // Bytes 40 to 47 hold the time as in NTP: whole seconds since 1900, then a fraction in parts
    // of 2^32. One day and 2^31 parts make the 2nd of January 1900 and half a second.
    std::uint32_t seconds = htonl(86400), half = htonl(1u << 31);
    memcpy(message + 40, &seconds, 4);
    memcpy(message + 44, &half, 4);
    sendto(server, message, sizeof message, 0, reinterpret_cast<sockaddr*>(&from), length);
  });
  DateTime told = DateTimeUtils::GetNetworkTime("127.0.0.1", ntohs(at.sin_port));
  // The thread answers one request and ends, so the second question below gets no reply; after its
  // 0.05 seconds the local clock must stand in. The socket stays open until then, so nobody else
  // can take the port.
  answer.join();
  EXPECT_EQ(told.ticks, DateTime::of(1900, 1, 2).ticks + DateTime::second / 2);
  EXPECT_NEAR(DateTimeUtils::GetNetworkTime("127.0.0.1", ntohs(at.sin_port), 0.05f).secondsUntil(utcNow()), 0, 1)
      << "no answer";
  close(server);
}
TEST_F(Spare, ATowerThatClosesTheLastWayGoesAgain) {
  defineTemplate("scenes/TestTowers", R"xml(<Object name="TestTowers">
    <Object name="Grid"><Pathfinder2D _startTransform="from" _endTransform="to"/></Object>
    <Object name="from"/><Object name="to" at="5,2"/>
    <Object name="start" at="0.5,0.5"/><Object name="end" at="4.5,0.5"/>
    <Object name="Ground" tag="Ground" at="2.5,1"><BoxCollider size="5,2"/></Object>
    <Object name="ghost"><Image/></Object><Object name="tower" cell="true"/><Object name="enemy" cell="true"><RouteWalker/></Object>
    <Object name="Towers"><TDManager start="start" end="end" tower="tower" ghostTower="ghost" enemy="enemy"/></Object></Object>)xml");
  run.loadScene("TestTowers");
  frames(3);
  auto& manager = *run.scene().getInChildren<TDManager>();
  // Taps on a place in the field and returns how many towers stand afterwards. The frames between
  // let the press, and then the release, be noticed.
  auto build = [&](Vec2 at) {
    input().press(0, worldToScreen(at));
    frames(2);
    input().release(0, worldToScreen(at));
    frames(2);
    return manager.towers.size();
  };
  EXPECT_EQ(build({9, 9}), 0u) << "there is no ground";
  EXPECT_EQ(build({3.2f, 0.2f}), 1u);
  // The grid has two rows, and column 3 is already taken in row 0. A tower in row 1 would part
  // start from end, so it is removed again and the count stays at 1.
  EXPECT_EQ(build({3.2f, 1.2f}), 1u) << "nobody could pass any more";
  // Here row 0 stays open below the new tower, and the way still leads through row 1 at column 3.
  EXPECT_EQ(build({1.2f, 1.2f}), 2u);
}

TEST_F(Spare, TheDemosLeadToTheirEffectsAndBack) {
  run.loadScene("effect_demo");
  frames(2);
  // Asked anew each time, because every click changes the scene and with it the window.
  auto window = [] { return ScreenFrame::current()->currentWindow(); };
  std::vector<std::string> kinds;
  // Copies the names, as the buttons themselves go with their scene.
  window()->node().need("menu").eachChild([&](Node& button) { kinds.push_back(button.name); });
  EXPECT_GE(kinds.size(), 19u);
  for (auto& kind : kinds) {
    // One name serves twice: it finds the button in the menu and ends the name of the scene that
    // it opens.
    window()->node().need(kind).need<Button>().click();
    frames(2);
    EXPECT_EQ(run.sceneName(), "effect_demo_" + kind);
    window()->node().need("Back").need<Button>().click();
    frames(2);
    EXPECT_EQ(run.sceneName(), "effect_demo");
  }
}

}  // namespace
