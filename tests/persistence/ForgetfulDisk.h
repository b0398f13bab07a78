#pragma once

#include <filesystem>

namespace engine {
class Random;
}

/// Simulates a disk that may lose everything in a power cut except for what was flushed: the content of flushed files,
/// and the names that the folder contained when it was last flushed itself. Whatever else was written may or may not
/// have arrived.
///
/// It replaces `fsync` in this process and its children, and remembers what was flushed as links in a folder beside the
/// watched one.
class ForgetfulDisk {
public:
    /// Treats the folder's current content as flushed.
    explicit ForgetfulDisk(const std::filesystem::path& folder);
    ~ForgetfulDisk();

    /// Kills this process right before the `n`th `fsync` from now.
    static void KillBeforeFlush(int n);
    /// Returns how often this thread has called `fsync` or `fdatasync`.
    static int FlushesOfThisThread();
    /// Changes the folder as a power cut might have. All processes that write to it must have ended.
    void CutPower(engine::Random& random) const;
};
