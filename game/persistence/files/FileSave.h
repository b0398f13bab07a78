#pragma once

#include "engine/core/Event.h"
#include "game/persistence/files/FileType.h"

#include <cstdint>
#include <optional>
#include <string>

/// Stores the whole text of a file type, encrypted.
///
/// `Save` only queues the text. At the end of a frame, the newest text of each type is written. If that fails, the text
/// is queued again.
class FileSave {
public:
    static void Save(FileType file, std::string text);
    /// Call this if the owner of a file refuses to store its changes. Saves count as incomplete until it saves again.
    static void NoteRefused(FileType file);

    static bool IsSaveDue();
    static void FlushSaveQueue(); ///< Adds the queue to the next commit.
    static bool HasUnstoredTexts();

    /// Raised when a file should be uploaded.
    static engine::Event<FileType> OnUploadRequested;
    static void RequestUploadOfAll();

    static void DeleteAllSavedPlayerFiles();
};

class FileLoad {
public:
    /// Returns the newest text, even if it isn't on the disk yet. Returns nothing if there is no usable one. Throws if
    /// the disk can't read the file. The owner must not start from scratch then.
    static std::optional<std::string> LoadString(FileType file);
    /// Returns the previous text on the disk, or nothing if it can't be read.
    static std::optional<std::string> LoadPreviousCopy(FileType file);
};
