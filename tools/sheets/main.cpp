// sheets OUT [ID...]: all figures (or those) in all animations, skins and inks, as pictures for a look at the whole.
#include "engine/figure.h"
#include "engine/figure_data.h"
#include "engine/runtime.h"
#include "engine/text.h"

namespace {
using namespace engine;

constexpr float wide = 100, high = 90, pageWidth = 1600, label = 11;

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

  Figure& cell(const std::string& id, const std::string& skin, const std::string& animation, float share) {
    constexpr int across = int(pageWidth / wide), down = int(Screen::height / high);
    if (cells == across * down) save();
    if (cells == 0) run.scene().addChild("meadow").add<Meadow>();
    Node& node = run.scene().addChild(id);
    Figure& figure = node.add<Figure>();
    figure.animation.clear();
    figure.setFigure(id);
    figure.setSkin(skin);
    figure.restart(animation, false);
    figure.advance(figure.length(animation) * share);
    // As large as on the field, if there is room.
    auto* data = FigureData::load(id);
    Rect box = data->bounds(data->skins[std::size_t(data->skin(skin))], data->animation(animation));
    float room = high - label - 8;
    figure.scale = std::min({0.78f, (wide - 4) / box.w, room / box.h});
    figure.x = -(box.x + box.w / 2) * figure.scale;
    figure.y = -(box.y + box.h) * figure.scale - 1;
    float x = (float(cells % across) + 0.5f) * wide, y = float(cells / across + 1) * high - label - 4;
    node.setWorldPosition({(x - pageWidth / 2) / Node::unit, (Screen::height / 2 - y) / Node::unit});
    node.add<Caption>().text = id + " " + (skin == "default" ? animation : skin);
    ++cells;
    return figure;
  }
  void save() {
    if (cells == 0) return;
    savePicture(folder + "/figures-" + (pages < 9 ? "0" : "") + std::to_string(pages + 1) + ".png");
    ++pages;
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
  if (ids.empty()) ids = FigureData::ids();
  for (auto& id : ids) {
    auto* data = FigureData::load(id);
    if (!data) return 1;
    for (auto& skin : data->skins)
      if (&skin != &data->skins.front()) sheets.cell(id, skin.name, data->animations.front().name, 0);
    for (auto& animation : data->animations)
      for (float share : {0.05f, 0.45f, 0.85f}) sheets.cell(id, data->skins.front().name, animation.name, share);
    for (auto& ink : typeOf<Ink>().words)
      sheets.cell(id, data->skins.front().name, data->animations.front().name, 0.3f).ink = Ink(ink.value);
  }
  sheets.save();
  std::printf("%d pictures\n", sheets.pages);
}
