#pragma once

#include <cstdint>
#include <filesystem>
#include <string>
#include <string_view>

/// Files that must survive a crash, a full disk and a lost battery. All of it may be called from any thread.
namespace engine {

/// What came of reading a file. "There is none" is no failure: a new player has no files.
struct FileContent {
    enum class Status { Read, Missing, Unreadable };
    Status status = Status::Missing;
    std::string bytes;
    std::string error; ///< Why it is unreadable.

    explicit operator bool() const { return status == Status::Read; }
};
FileContent ReadFile(const std::filesystem::path& path);

enum class PreviousCopy { Drop, Keep };

/// Writes a whole file. Whatever happens meanwhile, the path holds either all of the old or all of the new content,
/// and once the call returns the new one is on the disk. Makes missing folders. With `PreviousCopy::Keep` the old
/// content stays at `PreviousPath`. Throws `std::system_error`; the old file is then untouched.
void WriteFile(const std::filesystem::path& path, std::string_view bytes, PreviousCopy previous = PreviousCopy::Drop);
/// For what can be had again: it waits for no disk. When the power fails, the file may be damaged.
void WriteFileUnsynced(const std::filesystem::path& path, std::string_view bytes);
std::filesystem::path PreviousPath(const std::filesystem::path& path);

/// Moves a file that nobody understands out of the way, without losing it. Answers where it went; an empty path when
/// that failed or there was no file.
std::filesystem::path MoveAside(const std::filesystem::path& path);
/// The same for a file that stays in use: what it holds now outlasts all later writes.
std::filesystem::path CopyAside(const std::filesystem::path& path);

/// Once the call returns, the file is gone from the disk. One that isn't there is no failure. Throws
/// `std::system_error`.
void RemoveFile(const std::filesystem::path& path);

/// Tries it: neither rights nor free space tell the whole story.
bool CanWriteIn(const std::filesystem::path& folder);

/// When the file was last written, in the ticks of `Clock` (UTC). 0 when there is no such file.
std::int64_t WrittenAtUtcTicks(const std::filesystem::path& path);

/// Bytes that this player may still write on the disk that holds the folder. 0 when that can't be found out.
std::int64_t FreeSpace(const std::filesystem::path& folder);

} // namespace engine
