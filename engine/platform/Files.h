#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

/// Reads and writes files. All functions are thread-safe.
namespace engine {

/// The result of reading a file. A missing file isn't an error, since new players have no files.
struct FileContent {
    enum class Status { Read, Missing, Unreadable };
    Status status = Status::Missing;
    std::string bytes;
    std::string error; ///< Why the file is unreadable.

    explicit operator bool() const { return status == Status::Read; }
};
FileContent ReadFile(const std::filesystem::path& path);

enum class PreviousCopy { Drop, Keep };

/// Writes a whole file, and creates missing folders. Whatever happens, the path contains either all of the old or all
/// of the new content, and once the call returns, the new content is on the disk. With `PreviousCopy::Keep`, the old
/// content is kept at `PreviousPath`. Throws `std::system_error`.
void WriteFile(const std::filesystem::path& path, std::string_view bytes, PreviousCopy previous = PreviousCopy::Drop);
/// Writes a file that can be recreated, without waiting for the disk. The file may be damaged after a power failure.
void WriteFileUnsynced(const std::filesystem::path& path, std::string_view bytes);
std::filesystem::path PreviousPath(const std::filesystem::path& path);

/// Moves an unreadable file out of the way, without losing it. Returns its new path, or an empty one if that failed or
/// there was no file.
std::filesystem::path MoveAside(const std::filesystem::path& path);
/// Copies the current content of a file that stays in use. Later calls of `WriteFile` don't change the copy, but
/// writing to the file in place may. Returns the copy's path, or an empty one if that failed.
std::filesystem::path CopyAside(const std::filesystem::path& path);

/// Removes a file, which is gone from the disk once the call returns. Does nothing if there is no such file, and throws
/// `std::system_error` on other failures.
void RemoveFile(const std::filesystem::path& path);

/// Returns whether files can be written in a folder. Tries it, since permissions and free space alone don't show that.
bool CanWriteIn(const std::filesystem::path& folder);

/// Returns when the file was last written, in `Clock` ticks (UTC), or 0 if there is no such file.
std::int64_t WrittenAtUtcTicks(const std::filesystem::path& path);

/// Returns how many bytes this user can still write to the folder's disk, or 0 if that is unknown.
std::int64_t FreeSpace(const std::filesystem::path& folder);

} // namespace engine
