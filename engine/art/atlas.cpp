/*
 * Loads the index of the baked art once, finds pictures in it by name, and unpacks their pixels on
 * request. The first call of art() builds the one Art, and a Sprite is then just a pointer into
 * its cells. Cell names are views into the text of the index, so neither that text nor the cells
 * may move after loading. Pixels go from Art::read through zstd frames into the caller's buffer,
 * which must hold what bytesOf gives for the same cell and size.
 */
#include "engine/art/atlas.h"
#include "engine/basics/cores.h"
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <unistd.h>
#include <unordered_map>
#include <zstd.h>

namespace engine {

// The smallest level mixes some pixels of the clear edge with their neighbours.
static Rect solidPart(const Sprite::Cell& cell) {
  const Rect& box = cell.box;
  if (cell.baked.clearEdge == 0) return box;
  // One pixel of the smallest level covers 8 baked ones, which at scale 2 are 4 of the screen. A
  // clear edge of 3 is 1.5 of the screen: rounded up to one such step, plus one more, it takes 8
  // off each side.
  float mixed = float(1 << baked::levels) / float(cell.baked.scale);
  float off = (std::ceil(float(cell.baked.clearEdge) / float(cell.baked.scale) / mixed) + 1) * mixed;
  return {box.x + off, box.y + off, std::max(box.w - 2 * off, 0.f), std::max(box.h - 2 * off, 0.f)};
}

namespace {
// The same for every run of the process: art does not change while the program is open.
struct Art {
  std::string folder, index;
  std::vector<Sprite::Cell> cells;                                   // sorted by name
  std::unordered_map<std::string_view, const Sprite::Cell*> short_;  // null: several atlases have it
  std::vector<std::string> files;                                    // of the atlases
  std::vector<int> open_;                                            // -1: not needed yet
  std::mutex opening;

  Art() {
    std::error_code failed;
    folder = (std::filesystem::read_symlink("/proc/self/exe", failed).parent_path() / "baked/").string();
    if (!readFile(folder + "index", index) || !readIndex()) {
      // With no cells and no short names, every later find gives null, and the program goes on
      // without pictures.
      cells.clear();
      logError("The pictures are missing: " + folder + "index cannot be read. Build the game anew.");
    }
  }
  bool readIndex() {
    baked::Index head;
    if (index.size() < sizeof head) return false;
    std::memcpy(&head, index.data(), sizeof head);
    std::size_t atlasBytes = head.atlasCount * sizeof(baked::Atlas), cellBytes = head.cellCount * sizeof(baked::Cell);
    // The counts must add up to the exact size of the file, so a cut-off index is refused before
    // anything is copied from it.
    if (head.format != baked::format || index.size() != sizeof head + atlasBytes + cellBytes + head.nameBytes) return false;
    std::string_view names = std::string_view(index).substr(sizeof head + atlasBytes + cellBytes);
    const char* at = index.data() + sizeof head;
    for (std::uint32_t i = 0; i < head.atlasCount; i++, at += sizeof(baked::Atlas)) {
      baked::Atlas atlas;
      std::memcpy(&atlas, at, sizeof atlas);
      files.emplace_back(names.substr(atlas.file, atlas.fileLength));
    }
    open_.assign(files.size(), -1);
    // Sized once, before pointers are taken: short_ and the sprites keep addresses of these cells.
    cells.resize(head.cellCount);
    for (auto& cell : cells) {
      auto& b = cell.baked;
      std::memcpy(&b, at, sizeof b);
      at += sizeof b;
      cell.name = names.substr(b.name, b.nameLength);
      cell.size = {b.width, b.height};
      cell.anchor = {b.anchorX, b.anchorY};
      float k = 1 / float(b.scale);
      cell.box = {b.boxX * k, b.boxY * k, b.boxWidth * k, b.boxHeight * k};
      cell.solid = solidPart(cell);
    }
    for (auto& cell : cells) {
      if (cell.name.starts_with("figures/") || cell.name.starts_with("effects/")) continue;
      // "ui/window" is entered as "window". Without a slash, npos + 1 wraps to 0 and the whole
      // name stays.
      auto [it, isNew] = short_.emplace(cell.name.substr(cell.name.rfind('/') + 1), real(cell));
      // Two names for one real cell do not clash. Once null, an entry stays null, however many
      // more atlases have the name.
      if (!isNew && it->second != real(cell)) it->second = nullptr;
    }
    return true;
  }
  // Follows sameAs for one step only, so it has to point at a cell of its own.
  const Sprite::Cell* real(const Sprite::Cell& cell) const {
    return cell.baked.sameAs < 0 ? &cell : &cells[std::size_t(cell.baked.sameAs)];
  }
  // The first cell whose name is not less than this one. It may be the end of the cells, so
  // compare before looking into it.
  const Sprite::Cell* lowest(std::string_view name) const {
    return cells.data() + (std::lower_bound(cells.begin(), cells.end(), name,
                                            [](auto& cell, std::string_view n) { return cell.name < n; }) -
                           cells.begin());
  }
  // A full name wins over a short one; a short name that several atlases have counts as not found.
  const Sprite::Cell* find(std::string_view name) const {
    const Sprite::Cell* found = lowest(name);
    if (found != cells.data() + cells.size() && found->name == name) return real(*found);
    auto it = short_.find(name);
    return it == short_.end() ? nullptr : it->second;
  }
  // Not mapped: what was read once would stay in memory.
  bool read(std::uint32_t atlas, std::size_t from, std::size_t bytes, char* out) {
    int file = -1;
    {
      // The lock covers only the opening. pread brings its own offset, so threads can share one
      // descriptor without moving each other's place.
      std::lock_guard lock(opening);
      if (open_[atlas] < 0) open_[atlas] = ::open((folder + files[atlas]).c_str(), O_RDONLY | O_CLOEXEC);
      file = open_[atlas];
    }
    return file >= 0 && ::pread(file, out, bytes, off_t(from)) == ssize_t(bytes);
  }
};
Art& art() {
  static Art* loaded = new Art;  // cells are looked at until the very end
  return *loaded;
}
}  // namespace

Sprite Sprite::find(std::string_view name) {
  const Cell* found = art().find(name);
  if (!found) logOnce(LogLevel::Error, "there is no picture \"" + std::string(name) + "\"");
  else if (found->baked.isBroken) {
    // Parts of one figure are reported under their common folder, so that logOnce sees the same
    // text and writes it once.
    bool isPart = found->name.starts_with("figures/");  // one file holds all parts
    logOnce(LogLevel::Error, "the file of the picture \"" +
                                 std::string(found->name.substr(0, isPart ? found->name.rfind('/') : found->name.npos)) +
                                 "\" is broken");
  }
  return Sprite(found);
}
bool Sprite::exists(std::string_view name) { return art().find(name) != nullptr; }
// Empty text is a valid empty sprite, as write() gives it. An unknown name leaves `out` as it was
// and logs nothing.
bool Sprite::read(std::string_view text, Sprite& out) {
  const Cell* found = text.empty() ? nullptr : art().find(text);
  if (!found && !text.empty()) return false;
  out = Sprite(found);
  return true;
}
std::string Sprite::write() const { return cell_ ? std::string(cell_->name) : std::string(); }
Vec2 Sprite::size() const { return cell_ ? cell_->size : Vec2{}; }
Vec2 Sprite::anchor() const { return cell_ ? cell_->anchor : Vec2{}; }

std::pair<const Sprite::Cell*, const Sprite::Cell*> cellsBelow(std::string_view prefix) {
  if (prefix.empty()) return {art().cells.data(), art().cells.data() + art().cells.size()};
  std::string after(prefix);
  // Raising the last character gives the first name behind the range: "card/" ends before "card0",
  // as '0' follows '/'.
  after.back()++;
  return {art().lowest(prefix), art().lowest(after)};
}

Block blockOf(const Sprite::Cell& cell, bool large) {
  auto& b = cell.baked;
  int more = large ? 2 : 1;
  // The box counts pixels of the larger size, hence the halving. A boxWidth of 101 gives 50, with
  // borders and rounding 60, and 120 when large.
  return {baked::blockSide(b.boxWidth / 2) * more, baked::blockSide(b.boxHeight / 2) * more, baked::border * more};
}
std::size_t bytesOf(const Sprite::Cell& cell, bool large) {
  Block block = blockOf(cell, false);
  std::size_t full = std::size_t(block.width) * std::size_t(block.height) * 4;
  // A small block of 60 x 60 has 14400 + 3600 + 900 = 18900 bytes. The large size adds one level
  // of 57600, since the small ones serve as its lower levels.
  return full + full / 4 + full / 16 + (large ? full * 4 : 0);
}

namespace {
// Making one takes longer than unpacking most pictures.
class Unpackers {
 public:
  bool unpack(char* to, std::size_t room, const char* from, std::size_t size) {
    ZSTD_DCtx* one = take();
    // Runs without the lock, so that threads unpack side by side. An error code of zstd is a huge
    // number and never equals `room`.
    bool isGood = ZSTD_decompressDCtx(one, to, room, from, size) == room;
    std::lock_guard lock(mutex_);
    free_.push_back(one);
    return isGood;
  }

 private:
  ZSTD_DCtx* take() {
    std::lock_guard lock(mutex_);
    if (free_.empty()) return ZSTD_createDCtx();
    ZSTD_DCtx* one = free_.back();
    free_.pop_back();
    return one;
  }
  std::mutex mutex_;
  std::vector<ZSTD_DCtx*> free_;
};
}  // namespace

bool readPixels(const Sprite::Cell& cell, bool large, char* out) {
  static auto* unpackers = new Unpackers;
  auto& b = cell.baked;
  // The large level comes first in the file. With largeBytes 900 and bytes 300, the small size
  // reads 300 from offset + 900, the large one 1200 from offset.
  std::size_t all = bytesOf(cell, large), skipped = large ? 0 : b.largeBytes, size = b.largeBytes + b.bytes - skipped;
  auto packed = std::make_unique_for_overwrite<char[]>(size);
  bool isRead = art().read(b.atlas, b.offset + skipped, size, packed.get());
  struct Part {
    std::size_t from, size, to, room;
  };
  std::vector<Part> parts;  // a few in large pictures
  // Walks the frames one after another to learn where each begins and where its pixels go, so that
  // they can be unpacked in any order.
  for (std::size_t from = 0, to = 0; isRead && from < size;) {
    const char* at = packed.get() + from;
    Part part{from, ZSTD_findFrameCompressedSize(at, size - from), to,
              std::size_t(ZSTD_getFrameContentSize(at, size - from))};
    // An unknown or broken content size is a huge number too, so this one comparison refuses it
    // along with frames that would run past the buffer.
    isRead = !ZSTD_isError(part.size) && part.room <= all - to;
    parts.push_back(part);
    from += part.size, to += part.room;
  }
  std::atomic<bool> isGood = isRead && !parts.empty() && parts.back().to + parts.back().room == all;
  // Each part writes its own stretch of `out`, and isGood only ever turns false, so the threads
  // need no lock between them.
  if (isGood)
    onAllCores(parts.size(), all, [&](std::size_t i) {
      auto& part = parts[i];
      if (!unpackers->unpack(out + part.to, part.room, packed.get() + part.from, part.size)) isGood = false;
    });
  // In BGRA this is 255, 0, 255, 255, an opaque magenta. It also covers what good parts had
  // already written.
  for (std::size_t i = 0; i < all && !isGood; i++) out[i] = char(i % 4 == 1 ? 0 : 255);  // a colour that nothing else has
  return isGood;
}

}  // namespace engine
