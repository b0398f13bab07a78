#pragma once

#include <filesystem>

namespace engine {

/// Claims a folder against other processes. The claim ends with this object or with the process, however that ends, and
/// leaves no file behind.
class FolderLock {
public:
    explicit FolderLock(const std::filesystem::path& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

    /// Somebody else was first. Never so on a disk that knows no locks.
    bool IsHeldElsewhere() const { return heldElsewhere; }

private:
    const int descriptor;
    const bool heldElsewhere;
};

} // namespace engine
