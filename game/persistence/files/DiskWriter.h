#pragma once

#include <filesystem>
#include <functional>
#include <optional>
#include <string>

/// Collects texts and writes them to the disk as one commit. This happens on a thread of its own, because a disk that
/// is slow to confirm a write must not hold up a frame. Only one commit runs at a time. For the main thread only.
class DiskWriter {
public:
    struct Job {
        std::filesystem::path path;
        std::string text;
        /// Converts the text to the file's content. If unset, the text itself is written. Runs on the writer's thread.
        std::function<std::string(const std::string& text)> encode;
        /// Called once the commit has ended. `failure` is empty if the text is safely on the disk.
        std::function<void(Job& job, const std::string& failure)> done;
    };

    /// Adds a file to the next commit. The files are written in the order in which they were added.
    static void Add(Job job);
    /// Stores everything that was added, or nothing. But if a text can't be encoded, only that text is left out. `done`
    /// is called after the jobs' own callbacks, or never if there was nothing to store.
    static void Commit(std::function<void(bool allSafe)> done);
    static bool IsBusy();
    /// Returns the text that the running commit writes to this path, or nothing.
    static std::optional<std::string> FindPendingText(const std::filesystem::path& path);

    /// If the commit has finished, calls the callbacks of its jobs.
    static void NotifyOwners();
    /// Waits for the commit to finish, and calls the callbacks of its jobs.
    static void Finish();

    /// Removes a file and its previous copy.
    static void Delete(const std::filesystem::path& path);
};
