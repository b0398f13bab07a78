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
    /// The owner of this file has changes that it won't store: not everything is safe until it saves again.
    static void NoteRefused(FileType file);

    // The file layer's share of what `PendingSaves` does.
    static bool IsSaveDue();
    static void FlushSaveQueue(); ///< Into the commit that is being gathered.
    static bool HasUnstoredTexts();
    static bool IsHoldingBack();
    static void WatchDownload();

    /// From now on texts wait, each until its file has come. When that fails, or takes longer than this, they are
    /// written after all. Answers the number that the answers of this download bring along.
    static int BeginDownload(double limitSeconds = 60);
    /// One file has come, or with no text has failed to. True when the text is the file's from now on, and its owner is
    /// to take it. One that comes too late is refused: the player has played on.
    [[nodiscard]] static bool EndDownload(int download, FileType file, std::optional<std::string> text);
    static void AbandonDownload();
    static bool IsDownloading();
    static bool IsDownloading(FileType file);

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
    /// The text before that on the disk. None when it can't be had.
    static std::optional<std::string> LoadPreviousCopy(FileType file);
};
