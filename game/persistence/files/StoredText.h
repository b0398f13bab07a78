#pragma once

#include <filesystem>
#include <functional>
#include <string>

/// A text that was read from a file or, if that failed, from its previous copy.
struct StoredText {
    enum class Status {
        Read,
        Missing,    ///< There is no file, or none that could be used.
        Unreadable, ///< The disk can't read the file or its copy. Nothing may overwrite them.
    };
    Status status = Status::Missing;
    std::string text;

    /// Returns the text for the bytes of a file. Throws if they are damaged.
    using Decode = std::function<std::string(const std::string& bytes)>;

    /// Damage is only reported to the player if the file contains progress.
    enum class Contents { Progress, Bookkeeping };

    /// Uses the previous copy if the file is damaged, missing or unreadable. Usually keeps damaged files under other
    /// names. Reports what the player has to know. Call this from the main thread only.
    static StoredText Read(const std::filesystem::path& path, const Decode& decode,
                           Contents contents = Contents::Progress);
};
