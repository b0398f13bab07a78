#pragma once

#include <filesystem>
#include <functional>
#include <string>

/// A text that was read from a file with a previous copy beside it.
struct StoredText {
    enum class Status {
        Read,
        Missing,    ///< There is none, or nothing was left of it: the owner starts anew.
        Unreadable, ///< It is there, but the disk doesn't give it out. Nobody may write over it.
    };
    Status status = Status::Missing;
    std::string text;

    /// Turns the bytes of a file into its text; throws when they are damaged.
    using Decode = std::function<std::string(const std::string& bytes)>;

    /// Whether the player is told about damage.
    enum class Contents { Progress, Bookkeeping };

    /// Takes the previous copy when the file is damaged, gone or unreadable. What nobody can read is set aside under
    /// another name, never deleted. Tells the player what matters. Main thread only.
    static StoredText Read(const std::filesystem::path& path, const Decode& decode,
                           Contents contents = Contents::Progress);
};
