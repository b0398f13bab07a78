#pragma once

#include <cstddef>
#include <functional>

namespace engine {

/// Calls the work once for each number below the count, on this thread and on some of the pool, and returns when all is
/// done. A helper that is late is not waited for: who is there takes its share. The work must not throw.
void InParallel(std::size_t count, std::size_t maxThreads, const std::function<void(std::size_t)>& work);

} // namespace engine
