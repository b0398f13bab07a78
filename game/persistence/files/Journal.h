#pragma once

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

/// Stores several of the player's files as one: after a crash or a power cut all of them are new, or none.
///
/// Their bytes go into one file first, the journal; from then on they count. Then each file is written, and the journal
/// goes. One that the next start finds is played to its end. May be called from any thread.
namespace Journal {

struct File {
    std::filesystem::path path;
    std::string bytes;
};

/// Writes the files in this order. Throws when they aren't safe. A file that can't be written once they are waits in
/// the journal for the next try.
void Store(const std::vector<File>& files);

/// Finishes what the last run began; comes before any of the files is read. Throws when there is a journal that the
/// disk doesn't give out.
void Replay();

/// The bytes of a file that are in the journal only. They are newer than the file's own.
std::optional<std::string> Unwritten(const std::filesystem::path& path);
/// Keeps a file that is being deleted from coming back.
void Forget(const std::filesystem::path& path);

} // namespace Journal
