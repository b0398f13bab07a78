#pragma once

#include "engine/core/Event.h"
#include "game/persistence/files/FileType.h"

#include <cstdint>
#include <optional>
#include <string>

/// Stores the whole text of a file type, encrypted.
///
/// `Save` only queues: the newest text of each type is written once, at the end of the frame. A text that can't be
/// written stays queued and is tried again.
class FileSave {
public:
    static void Save(FileType file, std::string text);
    /// The owner of this file has changes that it won't store: not everything is safe until it saves again.
    static void NoteRefused(FileType file);

    // The file layer's share of what `PendingSaves` does.
    static bool IsSaveDue();
    static void FlushSaveQueue(); ///< Into the commit that is being gathered.
    static bool HasUnstoredTexts();

    /// Tells whoever mirrors the files that this one changed.
    static engine::Event<FileType> OnUploadRequested;
    static void RequestUploadOfAll();

    static void DeleteAllSavedPlayerFiles();
};

class FileLoad {
public:
    /// The newest text, be it on the disk or on its way there. None when there is none: the owner starts anew.
    /// Throws when there is one that the disk doesn't give out: then nobody may start anew.
    static std::optional<std::string> LoadString(FileType file);
    /// The text before that on the disk. None when it can't be had.
    static std::optional<std::string> LoadPreviousCopy(FileType file);
};
