#pragma once
// Work that several cores do at once, while the caller waits.
#include <cstddef>
#include <functional>

namespace engine {

// Calls work(0) to work(things - 1), in any order and on any thread. `bytes`: how much comes out of it all. A few small
// things are done by the caller alone, since a thread takes its time to begin.
void onAllCores(std::size_t things, std::size_t bytes, const std::function<void(std::size_t thing)>& work);

}  // namespace engine
