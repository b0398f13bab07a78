#pragma once

#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>

/// Brings texts to the disk on a thread of its own: a disk that is slow to say "it is safe" must not hold up a frame.
/// Main thread only.
class DiskWriter {
public:
    struct Job {
        std::filesystem::path path;
        std::string text;
        /// What the file gets for the text. Runs on the writer's thread.
        std::function<std::string(const std::string& text)> encode;
        /// Told at the end of a frame. `failure` is empty when the text is safe.
        std::function<void(Job& job, const std::string& failure)> done;
        /// Shared by files that must not get ahead of each other: once one has failed, those after it aren't tried.
        std::shared_ptr<bool> anyFailed = nullptr;
    };

    /// Files are written one after the other, in the order in which they came.
    static void Write(Job job);
    /// The newest text for this path that isn't known to be safe yet.
    static std::optional<std::string> OnItsWay(const std::filesystem::path& path);

    /// Tells the owners of finished jobs how it went.
    static void TellOwners();
    /// Waits until every job was tried, then tells the owners.
    static void Finish();
};
