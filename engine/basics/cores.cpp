/*
 * Hands out indices from one shared counter to the caller and its helper threads, so that a slow
 * piece does not hold up the others.
 */
#include "engine/basics/cores.h"
#include <algorithm>
#include <atomic>
#include <thread>
#include <vector>

namespace engine {

void onAllCores(std::size_t things, std::size_t bytes, const std::function<void(std::size_t thing)>& work) {
  static const std::size_t cores = std::clamp(std::thread::hardware_concurrency(), 1u, 8u);
  // 3 things of 2 MB together give 0 + 2, so the caller gets one helper.
  std::size_t threads = std::min({cores, things, things / 8 + bytes / (1 << 20)});
  std::atomic<std::size_t> next = 0;
  auto each = [&] {
    for (std::size_t i; (i = next++) < things;) work(i);
  };
  // Declared last, so it is destroyed first: that joins the threads while `next` and `each` still
  // exist.
  std::vector<std::jthread> others;
  for (std::size_t i = 1; i < threads; i++) others.emplace_back(each);
  each();
}

}  // namespace engine
