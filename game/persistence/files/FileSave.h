#pragma once

#include "engine/core/Event.h"
#include "game/persistence/files/FileType.h"

#include <cstdint>
#include <optional>
#include <string>

/// Stores the whole text of a file type, encrypted.
///
/// `Save` only queues the text. The newest text of each type is written once, at the end of the frame. A text that
/// can't be written stays in the queue and is retried.
class FileSave {
public:
    static void Save(FileType file, std::string text);
    /// Call this if the owner of a file refuses to store its changes. Saves count as incomplete until it saves again.
    static void NoteRefused(FileType file);

    // `PendingSaves` uses these.
    static bool IsSaveDue();
    static void FlushSaveQueue(); ///< Adds the queue to the next commit.
    static bool HasUnstoredTexts();

    /// Raised when a file has changed and should be uploaded.
    static engine::Event<FileType> OnUploadRequested;
    static void RequestUploadOfAll();

    static void DeleteAllSavedPlayerFiles();
};

class FileLoad {
public:
    /// Returns the newest text, even if it isn't on the disk yet. Returns nothing if there is none: the owner then
    /// starts from scratch. Throws if the file exists but can't be read. The owner must not start from scratch then, or
    /// the file would be lost.
    static std::optional<std::string> LoadString(FileType file);
    /// Returns the previous text on the disk, or nothing if it can't be read.
    static std::optional<std::string> LoadPreviousCopy(FileType file);
};
