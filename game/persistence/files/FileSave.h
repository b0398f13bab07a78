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
    /// While a download replaces the player's files, the text is held back unless it is part of the download.
    static void Save(FileType file, std::string text, bool saveEvenIfDownloadingFromCloud = false);
    /// Hands the queue to the disk. The frame does it.
    static void FlushSaveQueue();
    /// Returns once the queue is on the disk, or was refused by it.
    static void Finish();

    /// From now on other texts wait. When the download fails, or takes longer than this, they are written after all.
    static void BeginDownload(double limitSeconds = 60);
    static void EndDownload(bool succeeded);
    static bool IsDownloading();

    /// Tells whoever mirrors the files that this one changed.
    static engine::Event<FileType> OnUploadWanted;
    static void RequestUploadOfAll();

    static void DeleteAllSavedPlayerFiles();
};

class FileLoad {
public:
    /// The newest text, be it on the disk or on its way there. None when there is none: the owner starts anew.
    /// Throws when there is one that the disk doesn't give out: then nobody may start anew.
    static std::optional<std::string> LoadString(FileType file);
};
