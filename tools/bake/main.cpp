// Turns data/art (SVG) into pictures that the game loads fast:
//   bake ART OUT                all of it takes seconds; what has not changed is kept
// Each folder of sprites, each figure and each effect becomes a file of OUT; OUT/index tells names, sizes and anchors.
// Heroes are drawn once: their pictures on cards are their figures, at rest, in each of their skins.
#include "engine/art/baked.h"
#include "engine/figures/figure_file.h"
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <librsvg/rsvg.h>
#include <mutex>
#include <numbers>
#include <optional>
#include <thread>
#include <zstd.h>

using namespace engine;
namespace fs = std::filesystem;

// ---- What the art's own JSON files say.
struct SpriteList {
  // From a further name to the one it stands for, both within the same folder of sprites.
  std::map<std::string, std::string> aliases;
};
struct AnchorOnly {
  // Taken only when it holds exactly two numbers, x and y; otherwise the anchor found while baking
  // stays.
  std::vector<float> anchor;
};
struct UiPieces {
  std::map<std::string, AnchorOnly> pieces;
};
struct CastlePlaces {
  std::vector<float> origin, stand_anchor;
};
struct SkinFile {
  // A skin with `same_as` brings no pictures of its own: both the figure's parts and the cards
  // pass it over.
  std::string same_as, file;
  // Part, then kind ("ink" or "paint"), then the box x, y, w, h in the SVG.
  std::map<std::string, std::map<std::string, std::vector<float>>> parts;
  std::vector<figure_file::Bone> bones;  // that differ
};
struct FigureFile {
  bool cards = false;  // it is seen on cards, too
  std::vector<figure_file::Bone> bones;
  std::vector<figure_file::Slot> slots;
  std::map<std::string, SkinFile> skins;
};

// Heroes on cards: "hero_art/big_Kai" is Kai in his first skin, "hero_art/big_Kai_2" in his second.
struct CardForm {
  std::string_view name;
  float width, height, ground;  // the line he stands on
  float edge, corner;           // of the frame: what he holds may pass behind it
};
constexpr CardForm cardForms[] = {{"big", 324, 452, 340, 20, 22}, {"small", 156, 212, 167, 11, 12}};
struct Stroke {  // a part of a figure that stands on a card
  std::string layer;
  // First the place of the bone within the figure; addCards then multiplies it with the place of
  // the figure on the card.
  Mat at;
  bool isInk;
};
struct Picture {                // one to be baked
  std::string name;             // "figures/Kai/set 1/torso.ink"
  std::string layer;            // of the SVG; "" = all of it
  // Empty means the whole view of the file; otherwise four numbers.
  std::vector<float> box;       // x, y, w, h of the layer
  std::vector<Stroke> strokes;  // of a card
  // Points into `cardForms`, which lives as long as the program. Null for everything that is not a
  // card.
  const CardForm* form = nullptr;
  baked::Cell cell{};
  // Filled by `pack` on a worker thread and written by writeAtlas. It stays empty when nothing can
  // be seen.
  std::string packed;
};
struct Source {  // one SVG file
  fs::path file;
  std::vector<Picture> pictures;
  bool isField = false;
  // Goes into the hash, so that a moved bone bakes the cards again though the SVG is the same.
  fs::path figure;  // that tells how its parts stand together
};
struct AtlasWork {
  std::string name;  // "sprites/card"
  std::vector<Source> sources;
  std::uint64_t hash = 0;
  bool isKept = false;
};

constexpr double largestSide = 1000;  // of what is baked twice as large, too; fields are not: they are large and calm
// Held while a worker prints, so that messages of different files do not mix.
static std::mutex printing;

static std::string readAll(const fs::path& file) {
  std::string text;
  if (!readFile(file.string(), text)) fail(file.string() + " cannot be read");
  return text;
}
template <class T> static T readJsonFile(const fs::path& file) {
  try {
    return fromJson<T>(readAll(file));
  } catch (const std::exception& e) { fail(file.string() + ": " + e.what()); }
}
// Takes eight bytes at a time, then the rest singly. The result depends on the order of the calls,
// so the lists that are hashed have to be sorted.
static void addTo(std::uint64_t& hash, std::string_view bytes) {
  for (; bytes.size() >= 8; bytes.remove_prefix(8)) {
    std::uint64_t word;
    std::memcpy(&word, bytes.data(), 8);
    hash = (hash ^ word) * 0x9E3779B97F4A7C15u;
    hash ^= hash >> 29;
  }
  for (char c : bytes) hash = (hash ^ std::uint8_t(c)) * 0x100000001B3u;
  // Marks the end of a piece, so that "ab" and "c" are not hashed like "a" and "bc".
  hash = (hash ^ 0xff) * 0x100000001B3u;
}

// ---- Drawing.
struct Pixels {
  int width = 0, height = 0;
  std::vector<std::uint32_t> data;
  Pixels(int w, int h) : width(w), height(h), data(std::size_t(w) * std::size_t(h)) {}
  std::uint32_t& at(int x, int y) { return data[std::size_t(y) * std::size_t(width) + std::size_t(x)]; }
};
// A chessboard with fields of 8 pixels. It is at least 8 by 8 and wholly opaque, so `pack` does
// not take it for an empty picture.
static Pixels placeholder(int w, int h) {
  Pixels p(std::max(w, 8), std::max(h, 8));
  for (int y = 0; y < p.height; y++)
    for (int x = 0; x < p.width; x++) p.at(x, y) = (x / 8 + y / 8) % 2 ? 0xffff00ff : 0xff202020;
  return p;
}
// Averages squares of four pixels. Because the colours are multiplied by alpha, transparent
// neighbours do not tint the edge. An odd last row or column falls away.
static Pixels half(Pixels& from) {
  Pixels to(from.width / 2, from.height / 2);
  for (int y = 0; y < to.height; y++)
    for (int x = 0; x < to.width; x++) {
      std::uint32_t p[4] = {from.at(2 * x, 2 * y), from.at(2 * x + 1, 2 * y), from.at(2 * x, 2 * y + 1),
                            from.at(2 * x + 1, 2 * y + 1)},
                    out = 0;
      for (int shift = 0; shift < 32; shift += 8) {
        // Starting at 2 rounds instead of cutting: 255, 255, 0 and 0 give 512 / 4 = 128.
        std::uint32_t sum = 2;
        for (auto q : p) sum += q >> shift & 255;
        out |= sum / 4 << shift;
      }
      to.at(x, y) = out;
    }
  return to;
}
// Compresses in parts of 2^20 bytes, each a zstd frame of its own, one after the other. `bytes`
// gets only what this call has added, since `to` may hold an earlier level.
static void addPacked(std::string& to, std::uint32_t& bytes, const std::string& raw) {
  constexpr std::size_t part = 1 << 20;
  auto before = to.size();
  for (std::size_t from = 0; from < raw.size(); from += part) {
    std::size_t size = std::min(part, raw.size() - from), at = to.size();
    // Room for the worst case first; the next line cuts it down to what the compression has used.
    to.resize(at + ZSTD_compressBound(size));
    to.resize(at + ZSTD_compress(to.data() + at, to.size() - at, raw.data() + from, size, 1));
  }
  bytes = std::uint32_t(to.size() - before);
}
// Cuts off what is empty, repeats the edges around the rest, adds the smaller levels and packs it all.
static void pack(Picture& picture, Pixels& all) {
  auto& cell = picture.cell;
  // The border is meant for the ordinary size, and this level is twice as large.
  constexpr int border = baked::border * 2;
  // The bounds start inside out, so the first visible pixel sets all four; `right` stays -1 when
  // there is none.
  int left = all.width, right = -1, top = all.height, bottom = -1;
  for (int y = 0; y < all.height; y++)
    for (int x = 0; x < all.width; x++)
      if (all.at(x, y) >> 24) {
        left = std::min(left, x), right = std::max(right, x);
        top = std::min(top, y), bottom = std::max(bottom, y);
      }
  if (right < 0) return;  // nothing to see
  // An empty pixel keeps turned edges smooth.
  left = std::max(left / 2 - 1, 0) * 2, top = std::max(top / 2 - 1, 0) * 2;
  right = std::min((right / 2 + 2) * 2, all.width), bottom = std::min((bottom / 2 + 2) * 2, all.height);
  cell.boxX = std::uint16_t(left), cell.boxY = std::uint16_t(top);
  cell.boxWidth = std::uint16_t(right - left), cell.boxHeight = std::uint16_t(bottom - top);
  // How far in from the sides there are still pixels that are not opaque. One whose nearest side
  // is 3 pixels away makes it 4; cutting off so much all round leaves only opaque ones. 0 means
  // that the box is opaque everywhere.
  int clear = 0;
  for (int y = top; y < bottom; y++)
    for (int x = left; x < right; x++)
      if (all.at(x, y) >> 24 != 255)
        clear = std::max(clear, std::min({x - left, right - 1 - x, y - top, bottom - 1 - y}) + 1);
  cell.clearEdge = std::uint32_t(clear);

  // The side is chosen for the half size and then doubled, so the next level is exactly half of
  // this one.
  Pixels level(baked::blockSide((right - left) / 2) * 2, baked::blockSide((bottom - top) / 2) * 2);
  // Whatever lies outside the box takes the nearest pixel within it: this makes the border and
  // also fills up the rest of the block.
  for (int y = 0; y < level.height; y++)
    for (int x = 0; x < level.width; x++)
      level.at(x, y) = all.at(std::clamp(x - border + left, left, right - 1), std::clamp(y - border + top, top, bottom - 1));
  auto bytesOf = [](const Pixels& p) {
    return std::string(reinterpret_cast<const char*>(p.data.data()), p.data.size() * 4);
  };
  // The large level is packed by itself and comes first, the smaller ones together behind it, each
  // with its own length, so either can be unpacked without the other.
  addPacked(picture.packed, cell.largeBytes, bytesOf(level));
  // The first halving gives the ordinary size; the loop adds the others until there are
  // baked::levels of them.
  std::string raw = bytesOf(level = half(level));
  for (int i = 1; i < baked::levels; i++) raw += bytesOf(level = half(level));
  addPacked(picture.packed, cell.bytes, raw);
}

// A layer can only be drawn upright: it is written down so, and then turned.
static bool drawTurned(RsvgHandle* svg, cairo_t* cr, const RsvgRectangle& view, const Stroke& stroke, GError** error) {
  // What is rasterised while it is recorded gets four times the resolution this way; the scale of
  // 1 / `finer` below takes the size back.
  constexpr double finer = 4;  // for what is a picture already when it is written down
  // Without extents the recording has no bounds, so nothing is cut off before it is turned.
  auto* record = cairo_recording_surface_create(CAIRO_CONTENT_COLOR_ALPHA, nullptr);
  auto* upright = cairo_create(record);
  cairo_scale(upright, finer, finer);
  bool isDrawn = rsvg_handle_render_layer(svg, upright, stroke.layer.c_str(), &view, error);
  cairo_destroy(upright);
  // Saved and restored around the turn, so that the next stroke starts from the card's own
  // coordinates and the clip stays.
  cairo_save(cr);
  cairo_matrix_t place{stroke.at.a, stroke.at.b, stroke.at.c, stroke.at.d, stroke.at.tx, stroke.at.ty};
  cairo_transform(cr, &place);
  cairo_scale(cr, 1 / finer, 1 / finer);
  // Only the alpha of the recording counts here, as a mask for the dark colour.
  if (stroke.isInk) {  // white in the file, for whoever tints it
    cairo_set_source_rgb(cr, 0x2b / 255., 0x17 / 255., 0x38 / 255.);
    cairo_mask_surface(cr, record, 0, 0);
  } else {
    cairo_set_source_surface(cr, record, 0, 0);
    cairo_paint(cr);
  }
  cairo_restore(cr);
  cairo_surface_destroy(record);
  return isDrawn;
}

// A rectangle with round corners, `edge` away from the border of the card. For the big card the
// centres of the corners lie at 42 and 282 across, 42 and 410 down.
static void clipToFrame(cairo_t* cr, const CardForm& form) {
  constexpr double quarter = std::numbers::pi / 2;
  double left = form.edge + form.corner, right = form.width - left, bottom = form.height - left;
  // Clockwise from the top right, a quarter turn each; cairo joins the arcs with straight lines,
  // which are the sides.
  for (auto [x, y, from] : {std::tuple{right, left, -1}, {right, bottom, 0}, {left, bottom, 1}, {left, left, 2}})
    cairo_arc(cr, x, y, form.corner, from * quarter, (from + 1) * quarter);
  cairo_clip(cr);
}

// The viewBox counts first, then width and height if both are given, else 64 by 64. That last size
// also serves for a file that cannot be read.
static RsvgRectangle viewOf(RsvgHandle* svg) {
  gboolean hasWidth, hasHeight, hasBox;
  RsvgLength width, height;
  RsvgRectangle box;
  rsvg_handle_get_intrinsic_dimensions(svg, &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
  if (hasBox) return box;
  return hasWidth && hasHeight ? RsvgRectangle{0, 0, width.length, height.length} : RsvgRectangle{0, 0, 64, 64};
}
static bool draw(const Picture& picture, RsvgHandle* svg, const RsvgRectangle& view, int scale, Pixels& to, GError** error) {
  if (!svg || to.data.empty()) return false;
  // Cairo draws straight into the vector, so `to` must not change its size before the surface is
  // destroyed.
  auto* surface = cairo_image_surface_create_for_data(reinterpret_cast<unsigned char*>(to.data.data()), CAIRO_FORMAT_ARGB32,
                                                      to.width, to.height, to.width * 4);
  auto* cr = cairo_create(surface);
  cairo_scale(cr, scale, scale);
  bool isDrawn;
  if (picture.form) {
    clipToFrame(cr, *picture.form);
    // Strokes are drawn from back to front, and the first that fails ends the card; the caller
    // then replaces all of it.
    isDrawn = std::ranges::all_of(picture.strokes, [&](auto& stroke) { return drawTurned(svg, cr, view, stroke, error); });
  } else if (!picture.layer.empty()) {
    // Brings the corner of the layer's box to 0, 0, since the pixels are only as large as that
    // box.
    cairo_translate(cr, -picture.box[0], -picture.box[1]);
    isDrawn = rsvg_handle_render_layer(svg, cr, picture.layer.c_str(), &view, error);
  } else {
    RsvgRectangle whole{0, 0, view.width, view.height};
    isDrawn = rsvg_handle_render_document(svg, cr, &whole, error);
  }
  // Cairo keeps its first error in the context, so one question at the end covers all calls, but
  // it has to come before the context is destroyed.
  isDrawn = isDrawn && cairo_status(cr) == CAIRO_STATUS_SUCCESS;
  cairo_destroy(cr);
  cairo_surface_destroy(surface);
  return isDrawn;
}
// Opens the SVG once for all its pictures. A picture that fails becomes a chessboard and is marked
// as broken; the others go on.
static void bake(Source& source) {
  GError* error = nullptr;
  RsvgHandle* svg = rsvg_handle_new_from_file(source.file.c_str(), &error);
  RsvgRectangle view = svg ? viewOf(svg) : RsvgRectangle{0, 0, 64, 64};
  for (auto& picture : source.pictures) {
    auto& cell = picture.cell;
    bool isPart = !picture.layer.empty();
    auto& at = picture.box;
    RsvgRectangle box = at.empty() ? view : RsvgRectangle{at[0], at[1], at[2], at[3]};
    cell.width = float(box.width), cell.height = float(box.height);
    // For a part the anchor is the zero point of the figure, seen from the corner of its box: a
    // box that starts at x = -30 has anchorX 30. Whole pictures and cards take their middle.
    cell.anchorX = isPart ? float(-box.x) : cell.width / 2, cell.anchorY = isPart ? float(-box.y) : cell.height / 2;
    // A side of 600 is baked at 1200 pixels, one of 1200 stays as it is.
    int scale = source.isField || std::max(box.width, box.height) > largestSide ? 1 : 2;
    cell.scale = std::uint32_t(scale);
    // Rounded up to an even number, which `pack` needs for halving: 100.3 at scale 2 gives 51 * 2
    // = 102 for each 50.15 pairs of units, never less than the picture.
    Pixels pixels(int(std::ceil(box.width * scale / 2)) * 2, int(std::ceil(box.height * scale / 2)) * 2);
    if (!draw(picture, svg, view, scale, pixels, &error)) {
      if (svg || &picture == &source.pictures.front()) {  // one message for a file that cannot be read at all
        std::lock_guard lock(printing);
        std::string why = error ? error->message : "cannot be drawn";
        std::fprintf(stderr, "%s: %s%s\n", source.file.c_str(), svg && isPart ? (picture.layer + ": ").c_str() : "",
                     why.substr(0, why.find('\n')).c_str());
      }
      // GLib wants an empty error before the next call. Without an `svg` the one error is kept,
      // since it explains every picture of the file, and is freed at the end.
      if (svg) g_clear_error(&error);
      pixels = placeholder(pixels.width, pixels.height);
      cell.isBroken = 1;
    }
    pack(picture, pixels);
  }
  g_clear_error(&error);
  if (svg) g_object_unref(svg);
}
static void bakeAll(std::vector<Source*> work) {  // on all cores
  // The large ones first, so that no core is left alone with one at the end.
  std::sort(work.begin(), work.end(), [](Source* a, Source* b) {
    // A file that is missing gives an error code instead of an exception, and its size then counts
    // as the largest number, so it comes first.
    std::error_code failed;
    return fs::file_size(a->file, failed) > fs::file_size(b->file, failed);
  });
  std::atomic<std::size_t> next = 0;
  std::vector<std::thread> threads;
  // The number of cores may be reported as 0, hence the 1; and there are never more threads than
  // files.
  for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()) && i < work.size(); i++)
    threads.emplace_back([&] {
      // The counter hands out each file once, and a worker changes only the pictures of its own
      // file, so they need no lock.
      for (std::size_t mine; (mine = next++) < work.size();) bake(*work[mine]);
    });
  for (auto& thread : threads) thread.join();
}

// ---- What there is to bake.
static std::vector<fs::path> listOf(const fs::path& folder, std::string_view extension) {  // "" = folders
  std::vector<fs::path> found;
  for (auto& entry : fs::directory_iterator(folder))
    if (extension.empty() ? entry.is_directory() : entry.path().extension() == extension) found.push_back(entry.path());
  // A folder is listed in no particular order. Sorting keeps the hashes and the numbers of the
  // atlases the same from run to run.
  std::sort(found.begin(), found.end());
  return found;
}
static AtlasWork folderOf(const fs::path& folder, const std::string& atlas, const std::string& prefix) {
  // Each SVG gives one picture with the file's name behind the prefix. For sprites the prefix
  // lacks "sprites/": the atlas "sprites/card" holds names like "card/...".
  AtlasWork work{.name = atlas};
  for (auto& file : listOf(folder, ".svg"))
    work.sources.push_back({file, {{.name = prefix + "/" + file.stem().string()}}, atlas.starts_with("fields/")});
  return work;
}
static AtlasWork figureOf(const fs::path& folder) {
  AtlasWork work{.name = "figures/" + folder.filename().string()};
  auto figure = readJsonFile<FigureFile>(folder / "figure.json");
  for (auto& [skin, entry] : figure.skins) {
    if (!entry.same_as.empty()) continue;
    Source source{folder / entry.file, {}, false};
    for (auto& [part, kinds] : entry.parts)
      for (auto& [kind, box] : kinds) {
        if (box.size() != 4) fail(folder.string() + ": " + skin + ": " + part + ": a box has four numbers");
        // For Kai's torso the name is "figures/Kai/set 1/torso.ink" and the layer "#torso.ink",
        // the id in the SVG.
        source.pictures.push_back(
            {.name = work.name + "/" + skin + "/" + part + "." + kind, .layer = "#" + part + "." + kind, .box = box});
      }
    work.sources.push_back(std::move(source));
  }
  return work;
}

// ---- Heroes on cards.
struct PlacedBone {
  Mat at;
  bool isHeld;  // it hangs on the hand that holds the weapon
};
// Places all bones in the coordinates of the figure. The result has the order of `figure.bones`,
// and both this function and strokesOf rely on the same index meaning the same bone.
static std::vector<PlacedBone> bonesOf(const FigureFile& figure, const SkinFile& skin) {
  std::vector<PlacedBone> placed;
  for (auto& usual : figure.bones) {
    auto own = std::find_if(skin.bones.begin(), skin.bones.end(), [&](auto& b) { return b.name == usual.name; });
    // A skin's own bone replaces the place, turn and size; the name and the parent are still those
    // of the figure.
    auto& bone = own == skin.bones.end() ? usual : *own;
    PlacedBone now{Mat::translate(bone.x, bone.y) * Mat::rotate(bone.rotation) * Mat::scale(bone.scale, bone.scale),
                   usual.name == "hand_b"};
    // Looks for the parent only among the bones already placed, so it must stand before its
    // children in the file. Being held is handed down from "hand_b" to whatever hangs on it.
    for (std::size_t i = 0; i < placed.size(); i++)
      if (figure.bones[i].name == usual.parent) now = {placed[i].at * now.at, now.isHeld || placed[i].isHeld};
    placed.push_back(now);
  }
  return placed;
}
// Starts at zero, so the point the figure stands on is always included. There is no bottom, as the
// ground line takes its place.
struct Reach {
  float left = 0, top = 0, right = 0;
  void add(const Rect& r) { left = std::min(left, r.x), top = std::min(top, r.y), right = std::max(right, r.x + r.w); }
};
// Lists the layers from back to front and widens both reaches on the way: `all` by every inked
// part, `body` only by those not held.
static std::vector<Stroke> strokesOf(const FigureFile& figure, const SkinFile& skin, Reach& body, Reach& all) {
  std::vector<Stroke> strokes;
  auto bones = bonesOf(figure, skin);
  auto add = [&](std::string_view kind, bool under) {
    for (auto& slot : figure.slots) {
      auto part = skin.parts.find(slot.part);
      // Of parts that can be switched only those for state 0 are shown, which is the figure at
      // rest.
      bool isShown = slot.switched.empty() || slot.switched.ends_with("=0");
      if (part == skin.parts.end() || slot.under != under || !isShown) continue;
      auto box = part->second.find(std::string(kind));
      if (box == part->second.end()) continue;
      for (std::size_t i = 0; i < bones.size(); i++) {
        if (figure.bones[i].name != slot.bone) continue;
        strokes.push_back({"#" + slot.part + "." + std::string(kind), bones[i].at, kind == "ink"});
        // The outlines alone decide how far a figure reaches; paint adds nothing.
        if (kind != "ink") continue;
        Rect covers = bones[i].at.bounds({box->second[0], box->second[1], box->second[2], box->second[3]});
        all.add(covers);
        if (!bones[i].isHeld) body.add(covers);
      }
    }
  };
  // The order is what one sees: paint of the slots that lie under, then the outlines, then the
  // other paint on top.
  add("paint", true);
  add("ink", false);
  add("paint", false);
  return strokes;
}
static void addCards(const fs::path& folder, AtlasWork& to) {
  auto figure = readJsonFile<FigureFile>(folder / "figure.json");
  if (!figure.cards) return;
  // Each skin stands at the same place, as large as the greatest lets them be: so one sees what has grown.
  Reach body, all;
  // This first round only measures, and its strokes are thrown away. All skins must be measured
  // before any is placed, or each would get a scale of its own.
  for (auto& [name, skin] : figure.skins) strokesOf(figure, skin, body, all);
  // Halfway between the body alone and the body with what it holds: -60 and -100 give -80. So a
  // long weapon makes the hero only a little smaller and may run into the clipped edge. Up is
  // negative, hence the sign.
  float left = (body.left + all.left) / 2, right = (body.right + all.right) / 2, height = -(body.top + all.top) / 2;
  for (auto& [name, skin] : figure.skins) {
    if (!skin.same_as.empty()) continue;
    Source source{folder / skin.file, {}, false, folder / "figure.json"};
    for (auto& form : cardForms) {
      // The tighter of the two wins. On the big card there are 284 across and 310 up: a figure 200
      // wide and 250 high could grow by 1.42 or 1.24, so it gets 1.24.
      float scale = std::min((form.width - 2 * form.edge) / (right - left), (form.ground - 1.5f * form.edge) / height);
      // Puts the middle of the measured width on the middle of the card, and the figure's zero
      // line on the ground.
      Mat place = Mat::translate((form.width - (left + right) * scale) / 2, form.ground) * Mat::scale(scale, scale);
      // The first skin has no number; of the others "set 2" becomes "_2", which needs names of the
      // form "set N".
      Picture card{.name = "hero_art/" + std::string(form.name) + "_" + folder.filename().string() +
                           (name == "set 1" ? "" : "_" + name.substr(4)),
                   .box = {0, 0, form.width, form.height},
                   .strokes = strokesOf(figure, skin, body, all),
                   .form = &form};
      for (auto& stroke : card.strokes) stroke.at = place * stroke.at;
      source.pictures.push_back(std::move(card));
    }
    to.sources.push_back(std::move(source));
  }
}

// The place in this list is the number of the atlas in the index. Sprites have to come before the
// figures, since the cards are added to "sprites/hero_art", which must exist by then.
static std::vector<AtlasWork> listAtlases(const fs::path& art) {
  std::vector<AtlasWork> all;
  for (auto& folder : listOf(art / "sprites", ""))
    all.push_back(folderOf(folder, "sprites/" + folder.filename().string(), folder.filename().string()));
  all.push_back(folderOf(art / "ui", "ui", "ui"));
  for (std::string kind : {"fields", "effects"})
    for (auto& folder : listOf(art / kind, ""))
      all.push_back(folderOf(folder, kind + "/" + folder.filename().string(), kind + "/" + folder.filename().string()));
  for (auto& folder : listOf(art / "figures", ""))
    if (fs::exists(folder / "figure.json")) {
      all.push_back(figureOf(folder));
      // Looked up anew for each figure, because the push_back before it may have moved the
      // atlases.
      addCards(folder, *std::find_if(all.begin(), all.end(), [](auto& atlas) { return atlas.name == "sprites/hero_art"; }));
    }
  return all;
}

static std::uint64_t hashOf(const AtlasWork& atlas) {
  std::uint64_t hash = 0;
  for (auto& source : atlas.sources) {
    addTo(hash, source.file.filename().string());
    std::error_code missing;
    // A missing file is passed over here and baked as a placeholder; when it turns up, the hash
    // changes and the atlas is baked again.
    if (fs::exists(source.file, missing)) addTo(hash, readAll(source.file));
    if (!source.figure.empty()) addTo(hash, readAll(source.figure));
    for (auto& p : source.pictures) {
      addTo(hash, p.name);
      addTo(hash, {reinterpret_cast<const char*>(p.box.data()), p.box.size() * sizeof(float)});
    }
  }
  return hash;
}

// ---- What was baked before.
struct OldIndex {
  std::string bytes;
  baked::Index head{};
  std::vector<baked::Atlas> atlases;
  std::vector<baked::Cell> cells;
  // A view into `bytes`, so it is good only as long as this object keeps them.
  std::string_view names;
  explicit OldIndex(const fs::path& file) {  // empty when there is none, or one of another format
    if (!readFile(file.string(), bytes) || bytes.size() < sizeof head) return;
    std::memcpy(&head, bytes.data(), sizeof head);
    std::size_t atlasBytes = head.atlasCount * sizeof(baked::Atlas), cellBytes = head.cellCount * sizeof(baked::Cell);
    // The length must fit exactly before anything is copied: head, atlases, cells, names, in this
    // order, as writeIndex puts them down.
    if (head.format != baked::format || bytes.size() != sizeof head + atlasBytes + cellBytes + head.nameBytes) return;
    atlases.resize(head.atlasCount);
    cells.resize(head.cellCount);
    std::memcpy(atlases.data(), bytes.data() + sizeof head, atlasBytes);
    std::memcpy(cells.data(), bytes.data() + sizeof head + atlasBytes, cellBytes);
    names = std::string_view(bytes).substr(sizeof head + atlasBytes + cellBytes);
  }
  std::string_view name(std::uint32_t at, std::uint32_t length) const { return names.substr(at, length); }
  std::optional<std::size_t> find(const AtlasWork& atlas) const {  // made of the very same files
    for (std::size_t i = 0; i < atlases.size(); i++)
      if (atlases[i].sources == atlas.hash && name(atlases[i].file, atlases[i].fileLength) == atlas.name) return i;
    return {};
  }
};

// ---- What is written.
using Cells = std::map<std::string, baked::Cell>;  // sorted by name, as the game looks them up
using Aliases = std::map<std::string, std::string>;

// Writes beside the file and renames at the end, so the old one stays whole until the new one is
// complete.
static void replaceFile(const fs::path& file, const std::function<void(std::ostream&)>& write) {
  fs::create_directories(file.parent_path());
  auto fresh = file;
  fresh += ".new";
  {
    std::ofstream out(fresh, std::ios::binary);
    write(out);
    // A failed write leaves its mark on the stream, so this one check also covers those made in
    // `write`. The block then closes the file before it is renamed.
    if (!out.flush()) fail(fresh.string() + " cannot be written");
  }
  fs::rename(fresh, file);
}
static void writeAtlas(const fs::path& to, AtlasWork& atlas, std::uint32_t number, Cells& cells) {
  replaceFile(to, [&](std::ostream& file) {
    // The pictures lie one behind the other without gaps. One with nothing to see takes no bytes,
    // and the next has the same offset.
    std::uint32_t offset = 0;
    for (auto& source : atlas.sources)
      for (auto& p : source.pictures) {
        p.cell.atlas = number;
        p.cell.sameAs = -1;
        p.cell.offset = offset;
        offset += std::uint32_t(p.packed.size());
        file.write(p.packed.data(), std::streamsize(p.packed.size()));
        cells[p.name] = p.cell;
      }
  });
}
static void setAnchors(const fs::path& art, Cells& cells) {
  auto anchor = [&](const std::string& name, const std::vector<float>& at) {
    auto it = cells.find(name);
    // Names without a cell are passed over, so the JSON may mention pictures that are not there.
    if (it != cells.end() && at.size() == 2) it->second.anchorX = at[0], it->second.anchorY = at[1];
  };
  for (auto& [name, piece] : readJsonFile<UiPieces>(art / "ui/ui.json").pieces) anchor("ui/" + name, piece.anchor);
  // An effect has one anchor for all its frames; they are counted from 0 until the first number
  // that is missing.
  for (auto& [name, effect] : readJsonFile<std::map<std::string, AnchorOnly>>(art / "effects/effects.json"))
    for (int frame = 0; cells.count("effects/" + name + "/" + std::to_string(frame)); frame++)
      anchor("effects/" + name + "/" + std::to_string(frame), effect.anchor);
  auto castle = readJsonFile<CastlePlaces>(art / "fields/castle/castle.json");
  for (auto& [name, cell] : cells) {
    if (name.starts_with("projectile/arrow_lv_")) anchor(name, {114, 32});
    if (name.starts_with("fields/castle/wall_")) anchor(name, castle.origin);
    if (name.starts_with("fields/castle/stand_")) anchor(name, castle.stand_anchor);
    if (name.starts_with("fields/battle/") || name.starts_with("fields/maps/")) anchor(name, {0, 0});
  }
}
static Aliases addAliases(const fs::path& art, Cells& cells) {
  Aliases aliases;
  for (auto& [atlas, list] : readJsonFile<std::map<std::string, SpriteList>>(art / "sprites/index.json"))
    for (auto& [name, target] : list.aliases) {
      if (!cells.count(atlas + "/" + target))
        fail("sprites/index.json: " + atlas + "/" + name + " stands for " + target + ", which does not exist");
      // A picture of its own goes before an alias of the same name.
      if (!cells.count(atlas + "/" + name)) aliases[atlas + "/" + name] = atlas + "/" + target;
    }
  // Added only after all have been checked, so an alias cannot stand for another alias. The copy
  // includes the anchor, which is why setAnchors has to run first.
  for (auto& [name, target] : aliases) cells[name] = cells[target];
  return aliases;
}
static void writeIndex(const fs::path& to, const std::vector<AtlasWork>& atlases, Cells& cells, const Aliases& aliases) {
  replaceFile(to, [&](std::ostream& file) {
    // All names in one string; atlases and cells keep only where theirs begins and how long it is.
    // If "ui" came first, it would be 0 and 2, and the next would begin at 2.
    std::string names;
    std::vector<baked::Atlas> atlasTable;
    std::vector<baked::Cell> cellTable;
    for (auto& atlas : atlases) {
      atlasTable.push_back({std::uint32_t(names.size()), std::uint32_t(atlas.name.size()), atlas.hash});
      names += atlas.name;
    }
    for (auto& [name, cell] : cells) {
      cell.name = std::uint32_t(names.size()), cell.nameLength = std::uint32_t(name.size());
      names += name;
      auto alias = aliases.find(name);
      // The table is written in the order of the map, so the distance from its beginning is the
      // row of the picture meant.
      cell.sameAs = alias == aliases.end() ? -1 : std::int32_t(std::distance(cells.begin(), cells.find(alias->second)));
      cellTable.push_back(cell);
    }
    baked::Index head{baked::format, std::uint32_t(atlasTable.size()), std::uint32_t(cellTable.size()),
                      std::uint32_t(names.size())};
    file.write(reinterpret_cast<const char*>(&head), sizeof head);
    file.write(reinterpret_cast<const char*>(atlasTable.data()), std::streamsize(atlasTable.size() * sizeof(baked::Atlas)));
    file.write(reinterpret_cast<const char*>(cellTable.data()), std::streamsize(cellTable.size() * sizeof(baked::Cell)));
    file.write(names.data(), std::streamsize(names.size()));
  });
}

static void run(const fs::path& art, const fs::path& out) {
  auto atlases = listAtlases(art);
  OldIndex old(out / "index");
  Cells cells;
  std::vector<Source*> work;
  for (std::size_t i = 0; i < atlases.size(); i++) {
    auto& atlas = atlases[i];
    atlas.hash = hashOf(atlas);
    // The index alone is not enough: the atlas must still be there as a file, too.
    auto before = fs::exists(out / atlas.name) ? old.find(atlas) : std::nullopt;
    atlas.isKept = before.has_value();
    if (!before)
      for (auto& source : atlas.sources) work.push_back(&source);
    else
      for (auto& cell : old.cells)
        if (cell.atlas == *before && cell.sameAs < 0)
          (cells[std::string(old.name(cell.name, cell.nameLength))] = cell).atlas = std::uint32_t(i);
  }
  bakeAll(std::move(work));
  // Atlases first, the index last. A run that breaks off between them leaves the old index, whose
  // hashes do not fit the changed sources, so those atlases are baked again.
  for (std::size_t i = 0; i < atlases.size(); i++)
    if (!atlases[i].isKept) writeAtlas(out / atlases[i].name, atlases[i], std::uint32_t(i), cells);
  setAnchors(art, cells);  // these and the aliases are cheap, so always from the files
  auto aliases = addAliases(art, cells);
  writeIndex(out / "index", atlases, cells, aliases);
}

// Ends with 2 for a wrong call and 1 for an error that stops the work. An SVG that cannot be drawn
// is only reported, and the result is still 0.
int main(int count, char** words) {
  if (count != 3) {
    std::fputs("bake ART OUT\n", stderr);
    return 2;
  }
  try {
    run(words[1], words[2]);
  } catch (const std::exception& error) {
    std::fprintf(stderr, "bake: %s\n", error.what());
    return 1;
  }
  return 0;
}
