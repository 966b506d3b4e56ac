// Fields are declared once: JSON, words and operations all come from the declaration.
#include "engine/types/fields.h"
#include <gtest/gtest.h>

namespace {
using namespace engine;

enum class Rarity { Normal, Magic, Epic };
// Its values do not begin at 0, so a word cannot simply be found by using the value as an index.
enum Spread : int { None = -1, One = 1 };
struct Slot {
  int Id = 3;
  Vec2 at;
};
// Has a field for each kind that JSON must carry: records in lists, a fixed array, an enum, an
// ordered map, pointers, an optional and nested lists. The values given here differ from zero, so
// a field that gets lost shows in the text.
struct Hero {
  int Level = 1;
  std::string Name = "x\n\"é";
  std::vector<Slot> Slots{{}};
  std::array<int, 3> Three{1, 2, 3};
  Rarity Kind = Rarity::Epic;
  // Left out of the text altogether, not written as null or false.
  Unsaved<bool> IsSelected;
  // Keeps the order of insertion: "b" goes in first and must be written before "a".
  OrderedMap<std::string, float> Growth;
  std::vector<std::shared_ptr<Slot>> Shared{std::make_shared<Slot>(), nullptr};
  std::optional<int> Maybe;
  std::vector<std::vector<int>> Grid{{1, 2}, {3}};
  // 2 to the power of 62 is far beyond what a double holds exactly in general, so whole numbers of
  // this size need reading and writing as integers.
  std::int64_t Stamp = 1LL << 62;
  // Keeps a piece of JSON as the text it was, spaces included, and is written as null while it is
  // empty.
  Raw Later;
};

struct Base {
  virtual ~Base() = default;
  PROPS(Base)
  PROP(int, one) = 1;
};
struct Derived : Base {
  PROPS(Derived, Base)
  PROP(float, speed) = 2;
  ACTION(go) { speed = 9; }
  // An operation with an argument gets it through a pointer to a value of the declared type, here
  // a Rarity. One without gets nullptr.
  ACTION(OnClick, Rarity which) { one = int(which); }
  PROP(Color, tint);
};

struct Bare : Base {
  PROPS(Bare, Base)
};

TEST(Fields, RecordsGoThroughJsonUnchangedAndInOrder) {
  Hero hero;
  hero.Growth["b"] = 1.37f;
  hero.Growth["a"] = 2;
  std::string text = toJson(hero);
  EXPECT_EQ(
      text,
      R"({"Level":1,"Name":"x\n\"é","Slots":[{"Id":3,"at":"0,0"}],"Three":[1,2,3],"Kind":2,"Growth":{"b":1.37,"a":2},)"
      R"("Shared":[{"Id":3,"at":"0,0"},null],"Maybe":null,"Grid":[[1,2],[3]],"Stamp":4611686018427387904,"Later":null})");
  // The texts are compared instead of the records, so the order of the fields is checked too. The
  // next line writes in the other layout, which must read back to the same record.
  EXPECT_EQ(toJson(fromJson<Hero>(text)), text);
  EXPECT_EQ(toJson(fromJson<Hero>(toJson(hero, true))), text);
  // The last two escapes are the halves of one character and have to be joined before it is
  // written as UTF-8.
  EXPECT_EQ(fromJson<std::string>(R"("\u0041\u00e9\u20AC\ud83d\ude00")"), "Aé€😀") << "as many servers write";
}

TEST(Fields, ReadingKeepsWhatIsMissingAndNamesWhatIsWrong) {
  Hero hero;
  // Unknown names are skipped with all they contain, and a null leaves the text at its earlier
  // value. An enum may come as a word although it is written as a number.
  fromJson(R"({"Unknown":{"a":[1,"b"]},"Level":7,"Name":null,"Kind":"Magic","Later":{"a":[1, 2]}})", hero);
  EXPECT_EQ(hero.Level, 7);
  EXPECT_EQ(hero.Name, "x\n\"é");
  EXPECT_EQ(hero.Kind, Rarity::Magic);
  EXPECT_EQ(hero.Later.text, R"({"a":[1, 2]})");
  struct {
    const char *text, *message;
  } cases[] = {
      {R"({"Slots":[{},{"Id":"a"}]})", "Hero.Slots[1].Id: expected integer, found text"},
      {R"({"Level":99999999999})", "Hero.Level: the number 99999999999 does not fit"},
      {R"({"Level":1.5})", "Hero.Level: expected integer, found 1.5"},
      {R"({"Kind":"Odd"})", "Hero.Kind: \"Odd\" is no Rarity"},
      {R"({"Level":2)", "Hero: expected '}', found the end"},
      {R"({"Level":2} x)", "Hero: more text after the end"},
  };
  for (auto& c : cases) {
    try {
      fromJson(c.text, hero);
      ADD_FAILURE() << c.text;
    } catch (const ReadError& error) { EXPECT_STREQ(error.what(), c.message); }
    // The input that lacks its closing brace has already given Level a 2 when the fault is found.
    // So the record may only be replaced once the whole text has been read.
    EXPECT_EQ(hero.Level, 7) << "a failure must leave the record as it was";
  }
}

TEST(Fields, ClassesTellFieldsOfTheirBasesFirstAndTheirOperations) {
  Derived d;
  auto& type = typeOf<Derived>();
  // One field comes from the base and two from the class itself, with those of the base in front.
  ASSERT_EQ(type.fields.size(), 3u);
  EXPECT_EQ(toJson(d), R"({"one":1,"speed":2,"tint":"#FFFFFFFF"})");
  // Operations are found by name and called on an untyped pointer, so the object must really be of
  // the type that was asked.
  type.operation("go")->call(&d, nullptr);
  Rarity which = Rarity::Epic;
  type.operation("OnClick")->call(&d, &which);
  EXPECT_EQ(d.speed, 9);
  // The value of Epic is 2, so the argument did arrive.
  EXPECT_EQ(d.one, 2);
  EXPECT_EQ(wordOf(Spread::None), "None");
  EXPECT_EQ(enumOf<Rarity>("Magic"), Rarity::Magic);
  // Words must match in upper and lower case as well. A wrong one gives no value instead of an
  // error.
  EXPECT_FALSE(enumOf<Rarity>("magic"));
  EXPECT_EQ(typeOf<Bare>().fields.size(), 1u);  // without any of its own
}
}  // namespace
