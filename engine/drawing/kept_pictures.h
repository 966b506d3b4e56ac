#pragma once
// Pictures that stay: painted once into pages of their own, and one quad from then on. Where the processor paints, that
// saves most of the work for figures. A texel is a pixel of the window.
#include "engine/drawing/pictures.h"

namespace engine {

class KeptPictures {
 public:
  struct Picture {
    Patch patch;
    Vec2 point;  // where the painter's origin lies in it
  };
  static constexpr std::uint8_t firstLayer = 255;  // of the first page; then downwards
  static constexpr int mostPages = 4;              // each takes 16 MB once it is needed
  static std::size_t pageOf(const Patch& patch) { return std::size_t(firstLayer - patch.layer); }

  void beginFrame();  // pages whose pictures were not seen for long make room
  const Picture* find(std::uint64_t key);
  // A place for a new one, to be painted in this frame. Nothing when there is no room left.
  const Picture* add(std::uint64_t key, const Rect& box);
  void painted() { areAllPainted_ = true; }  // call it with each frame that is: else the next one begins without any
  void clear();
  void clearUnseen();  // what this frame does not show

  int pages() const { return int(pages_.size()); }
  bool hasRoom() const { return pages_.size() <= 2; }  // for many more
  bool isUsed(std::size_t page) const { return page < pages_.size() && pages_[page].begun; }
  unsigned generation() const { return generation_; }  // counts up when texels may have gone to other pictures

 private:
  struct Page {
    Skyline places;
    unsigned begun = 0, shown = 0;  // frames; not begun: empty
  };
  void empty(std::size_t page);
  std::unordered_map<std::uint64_t, Picture> all_;
  std::vector<Page> pages_;
  unsigned frame_ = 0, generation_ = 0;
  bool areAllPainted_ = true, isFull_ = false;
};

}  // namespace engine
