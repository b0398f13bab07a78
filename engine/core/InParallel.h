#pragma once

#include <cstddef>
#include <functional>

namespace engine {

/// Calls `work` once for each index below `count`, on this thread and on pool threads (at most `maxThreads` in all),
/// and returns when every call has finished. It doesn't wait for busy pool threads: the threads that are available do
/// all the work. `work` must not throw.
void InParallel(std::size_t count, std::size_t maxThreads, const std::function<void(std::size_t)>& work);

} // namespace engine
