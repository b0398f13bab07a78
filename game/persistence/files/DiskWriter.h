#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

/// Gathers texts and brings them to the disk as one commit, on a thread of its own: a disk that is slow to say "it is
/// safe" must not hold up a frame. One commit is on its way at a time. Main thread only.
class DiskWriter {
public:
    struct Job {
        std::filesystem::path path;
        std::string text;
        /// What the file gets for the text; without it, the text itself. Runs on the writer's thread.
        std::function<std::string(const std::string& text)> encode;
        /// Told at the end of a frame. `failure` is empty when the text is safe.
        std::function<void(Job& job, const std::string& failure)> done;
    };

    /// A part of the next commit. Its files are written in the order in which they came.
    static void Add(Job job);
    /// Stores what was added: all of it, or nothing. Only a text that can't be encoded stays out by itself. `done` is
    /// told after the owners, and not at all when there was nothing to store.
    static void Commit(std::function<void(bool allSafe)> done);
    static bool IsBusy();
    /// The text for this path that isn't known to be safe yet.
    static std::optional<std::string> FindPendingText(const std::filesystem::path& path);

    /// Tells the owners how the commit went, if it is over.
    static void NotifyOwners();
    /// Waits until it is, and tells them.
    static void Finish();

    /// Removes a file with its previous copy.
    static void Delete(const std::filesystem::path& path);
};
