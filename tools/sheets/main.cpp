// sheets OUT [ID...]: all figures (or those) in all animations, skins and inks, and all effects, as pictures for a look at
// the whole.
#include "engine/figures/effect.h"
#include "engine/figures/figure.h"
#include "engine/figures/figure_data.h"
#include "engine/text/text.h"
#include "engine/tree/runtime.h"
#include "engine/window/window.h"

namespace {
using namespace engine;

// Cell size and page width are in the units Painter draws in; 1600 / 100 gives 16 cells to a row.
constexpr float wide = 100, high = 90, pageWidth = 1600, label = 11;

// Text is laid out once, on the first draw, so it must be set before then; a later change would
// not show. The width of wide - 4 leaves 2 units free on either side.
class Caption : public Component {
 public:
  std::string text;
  void draw(Painter& painter) override {
    if (!block_.layout()) block_.set({.text = escapeRichText(text), .size = label, .width = wide - 4, .smallest = 5});
    painter.text(block_, {2 - wide / 2, 1});
  }

 private:
  TextBlock block_;
};

class Meadow : public Component {
 public:
  void draw(Painter& painter) override {
    painter.plain({-pageWidth / 2, -Screen::height / 2, pageWidth, Screen::height}, {.color = Color::hex(0x86a673)});
  }
};

struct Sheets {
  Runtime run{{.width = int(pageWidth) * 2, .height = int(Screen::height) * 2, .seed = 1}};
  std::string folder;
  int cells = 0, pages = 0;

  // Saves a full page only when another cell is needed, so the last page, even a full one, waits
  // for the final save(). That save destroys the nodes of the page, so a returned reference holds
  // only until the next call. Cell 17 falls in column 1, row 1: x = 150, y = 2 * 90 - 11 - 4 =
  // 165, then both are measured from the page's middle, with y turned upwards.
  Node& cell(const std::string& text) {  // its point is the middle of the lower edge
    constexpr int across = int(pageWidth / wide), down = int(Screen::height / high);
    if (cells == across * down) save();
    if (cells == 0) run.scene().addChild("meadow").add<Meadow>();
    Node& node = run.scene().addChild(text);
    float x = (float(cells % across) + 0.5f) * wide, y = float(cells / across + 1) * high - label - 4;
    node.setWorldPosition({(x - pageWidth / 2) / Node::unit, (Screen::height / 2 - y) / Node::unit});
    node.add<Caption>().text = text;
    ++cells;
    return node;
  }
  // As large as on the field, if there is room.
  static float fitting(const Rect& box, float most) {
    return std::min({most, (wide - 4) / box.w, (high - label - 8) / box.h});
  }

  Figure& figure(const std::string& id, const std::string& skin, const std::string& animation, float share) {
    Figure& figure = cell(id + " " + (skin == "default" ? animation : skin)).add<Figure>();
    figure.animation.clear();
    figure.setFigure(id);
    figure.setSkin(skin);
    figure.restart(animation, false);
    figure.advance(figure.length(animation) * share);
    auto* data = FigureData::load(id);
    // The bounds are asked for without a time, so all shares of one animation get the same scale
    // and place and can be compared.
    Rect box = data->bounds(data->skins[std::size_t(data->skin(skin))], data->animation(animation));
    figure.scale = fitting(box, 0.78f);
    figure.x = -(box.x + box.w / 2) * figure.scale;
    figure.y = -(box.y + box.h) * figure.scale - 1;
    return figure;
  }
  void effect(const std::string& name, float share) {
    // The effect sits on a child node, so moving it into place leaves the caption where it is.
    Node& node = cell(name).addChild();
    Effect& effect = node.add<Effect>();
    effect.effect = name;
    effect.restart();
    effect.advance(effect.length() * share);
    Rect box = effect.bounds().value();
    effect.scale = fitting(box, 1);
    // Plus here but minus in figure(), as node positions count upwards and the box downwards.
    node.position.y = (box.y + box.h) * effect.scale / Node::unit;
    node.position.x = -(box.x + box.w / 2) * effect.scale / Node::unit;
  }
  void save() {
    if (cells == 0) return;
    savePicture(folder + "/figures-" + (pages < 9 ? "0" : "") + std::to_string(pages + 1) + ".png");
    ++pages;
    // At zero cells the next cell() lays a new Meadow, the old one being destroyed with the rest.
    cells = 0;
    run.scene().destroyChildren();
    run.frame();
  }
};
}  // namespace

int main(int count, char** words) {
  if (count < 2) {
    std::puts("sheets OUT [ID...]");
    return 1;
  }
  Sheets sheets;
  sheets.folder = words[1];
  setScreenSize(int(pageWidth) * 2, int(Screen::height) * 2);
  std::vector<std::string> ids(words + 2, words + count);
  bool isAll = ids.empty();
  if (isAll) ids = FigureData::ids();
  for (auto& id : ids) {
    auto* data = FigureData::load(id);
    if (!data) return 1;
    // The first skin is left out here because the animations below show it.
    for (auto& skin : data->skins)
      if (&skin != &data->skins.front()) sheets.figure(id, skin.name, data->animations.front().name, 0);
    for (auto& animation : data->animations)
      for (float share : {0.05f, 0.45f, 0.85f}) sheets.figure(id, data->skins.front().name, animation.name, share);
    // The ink is set on the returned figure before the next cell() can save the page.
    for (auto& ink : typeOf<Ink>().words)
      sheets.figure(id, data->skins.front().name, data->animations.front().name, 0.3f).ink = Ink(ink.value);
  }
  if (isAll)
    for (auto& name : Effect::names())
      for (float share : {0.1f, 0.5f, 0.8f}) sheets.effect(name, share);
  sheets.save();
  std::printf("%d pictures\n", sheets.pages);
}
