#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// Stores several of the player's files as one: after a crash or a power cut, either all of them are new or none is.
///
/// Their contents are first written to a single file, the journal, and are valid from then on. Then each file is
/// written, and the journal is deleted. If the next start finds a journal, it finishes this work. Thread-safe.
namespace Journal {

struct File {
    std::filesystem::path path;
    std::string bytes;
};

/// Writes the files in this order. Throws if they can't be stored safely. A file that can only be stored in the journal
/// is written at the next attempt.
void Store(const std::vector<File>& files);

/// If the last run ended while it was writing files, writes the remaining ones. Call this before reading any of the
/// files. Throws if there is a journal that the disk can't read.
void Replay();

/// Returns the content of a file if it is only in the journal. It is newer than the file itself.
std::optional<std::string> Unwritten(const std::filesystem::path& path);
/// Keeps a file that is being deleted from coming back.
void Forget(const std::filesystem::path& path);

} // namespace Journal
