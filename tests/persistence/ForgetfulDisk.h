#pragma once

#include <filesystem>

namespace engine {
class Random;
}

/// A disk that keeps over a power cut only what it was made to promise: the content of a file that was flushed, and the
/// names that its folder had when that was. Of the rest, anything may or may not have arrived.
///
/// It hears each `fsync` of this process and of its children, and notes the promises as links in a folder beside.
class ForgetfulDisk {
public:
    /// What the folder holds now is safe.
    explicit ForgetfulDisk(const std::filesystem::path& folder);
    ~ForgetfulDisk();

    /// Kills this process when it is about to flush for the n-th time from now.
    static void KillBeforeFlush(int n);
    /// How often this thread has waited for the disk.
    static int FlushesOfThisThread();
    /// Leaves the folder as a power cut might have. Whoever wrote to it has ended.
    void CutPower(engine::Random& random) const;
};
