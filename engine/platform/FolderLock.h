#pragma once

#include <filesystem>

namespace engine {

/// Locks a folder against other processes. The lock ends with this object or with the process, even if that crashes,
/// and leaves no file behind.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// Returns whether another process has locked the folder. Always false on disks that don't support locks.
    bool IsHeldElsewhere() const { return heldElsewhere; }

private:
    const int descriptor;
    const bool heldElsewhere;
};

} // namespace engine
