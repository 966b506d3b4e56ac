/*
 * Hands out places on a few texture pages to pictures known by a key, and takes back whole pages,
 * never single pictures. beginFrame has to come first in each frame: it counts frames from 1,
 * since a page begun at 0 counts as empty. Then find or add gives the picture, and painted
 * confirms that the new ones really have pixels.
 */
#include "engine/drawing/kept_pictures.h"
#include <algorithm>

namespace engine {

void KeptPictures::beginFrame() {
  ++frame_;
  // Pictures added last frame but never painted have a place without pixels, so all go.
  if (!std::exchange(areAllPainted_, true)) clear();
  constexpr unsigned unseen = 60;  // frames after which a page makes room: its figures are gone
  for (std::size_t i = 0; i < pages_.size(); i++)
    if (pages_[i].begun && frame_ - pages_[i].shown > unseen) empty(i);
  while (!pages_.empty() && !pages_.back().begun) pages_.pop_back();
  // When all is full, the oldest page begins anew; not often, or more would be painted into pages than from them.
  constexpr unsigned atLeast = 120;
  if (!std::exchange(isFull_, false) || pages() < mostPages) return;
  auto [oldest, newest] = std::ranges::minmax_element(pages_, {}, &Page::begun);
  if (frame_ - newest->begun >= atLeast) empty(std::size_t(oldest - pages_.begin()));
}

const KeptPictures::Picture* KeptPictures::find(std::uint64_t key) {
  auto it = all_.find(key);
  if (it == all_.end()) return nullptr;
  // Being found keeps the whole page alive.
  pages_[pageOf(it->second.patch)].shown = frame_;
  return &it->second;
}

const KeptPictures::Picture* KeptPictures::add(std::uint64_t key, const Rect& box) {
  // With x 2.3 and width 5 this gives 1 to 9, a free texel on either side included.
  int left = int(std::floor(box.x)) - 1, right = int(std::ceil(box.x + box.w)) + 1;
  int top = int(std::floor(box.y)) - 1, bottom = int(std::ceil(box.y + box.h)) + 1;
  int width = right - left, height = bottom - top;
  if (width > textureSide / 2 || height > textureSide / 2) return nullptr;  // few would fit
  for (std::size_t i = 0; i < mostPages; i++) {
    if (i == pages_.size()) pages_.emplace_back();
    Page& page = pages_[i];
    if (!page.begun) page.begun = frame_;
    auto patch = page.places.add(width, height);
    if (!patch) continue;
    patch->layer = std::uint8_t(firstLayer - i);
    page.shown = frame_;
    areAllPainted_ = false;
    return &(all_[key] = {*patch, {float(-left), float(-top)}});
  }
  isFull_ = true;
  return nullptr;
}

void KeptPictures::clear() {
  all_.clear();
  pages_.clear();
  ++generation_;
}
void KeptPictures::clearUnseen() {
  for (std::size_t i = 0; i < pages_.size(); i++)
    if (pages_[i].begun && pages_[i].shown != frame_) empty(i);
}
void KeptPictures::empty(std::size_t page) {
  // Else find would still return places that now belong to others.
  std::erase_if(all_, [&](auto& one) { return pageOf(one.second.patch) == page; });
  pages_[page] = {};
  ++generation_;
}

}  // namespace engine
