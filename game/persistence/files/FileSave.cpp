/*
 * Keeps the newest text of each file type in memory until the disk writer takes it, and finds it
 * again when loading. A saved text moves from `queue` into a `DiskWriter` job and returns to the
 * queue if its commit fails. Loading asks the queue first, then the running commit and then the
 * disk, so a reader sees the latest save wherever it is. `untouchable` links both directions: a
 * file that couldn't be read is skipped by each later flush. The shared containers have no lock,
 * so only encoding may leave the calling thread.
 */
#include "game/persistence/files/FileSave.h"

#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/files/StoredText.h"
#include "game/persistence/legacy/Legacy.h"
#include "game/persistence/transfer/SaveGrabber.h"

#include <map>
#include <set>

namespace {

std::map<FileType, std::string> queue;
std::set<FileType> refused;     ///< Files whose newest text never got into the queue.
std::set<FileType> untouchable; ///< Not written in this run. An unreadable file may be the player's only copy.

// The cipher is created here and copied into the closure. A missing key therefore throws to
// `FlushSaveQueue` instead of on the writer's thread.
DiskWriter::Job JobFor(FileType file, const std::string& text) {
    const auto encode = [cipher = FileCipher(file)](const std::string& plain) { return cipher.Encrypt(plain); };
    SaveGrabber::RegisterSavePath(FileTypes::Path(file));
    const auto done = [file](DiskWriter::Job& job, const std::string& failure) {
        // Retries the text, unless there is a newer one.
        if (!failure.empty()) queue.try_emplace(file, std::move(job.text));
    };
    return {FileTypes::Path(file), text, encode, done};
}

/// Returns whether a text contains no data. Every player has some, so the owner of such a text must have lost its data.
bool IsEmpty(const std::string& text) { return text.empty() || text == "{}" || text == "[]"; }

} // namespace

engine::Event<FileType> FileSave::OnUploadRequested;

// An empty text leaves an earlier queued text in place, and is noted as refused so that the save
// doesn't count as complete.
void FileSave::Save(FileType file, std::string text) {
    if (IsEmpty(text)) {
        engine::Log::Error("Tried to save data, but data was empty! File: {}", FileTypes::FileName(file));
        return NoteRefused(file);
    }
    refused.erase(file);
    queue[file] = std::move(text);
}

void FileSave::NoteRefused(FileType file) { refused.insert(file); }

// Texts of untouchable files stay queued but don't count here, or a save would be due for the rest
// of the run.
bool FileSave::IsSaveDue() {
    return std::any_of(queue.begin(), queue.end(), [](const auto& each) { return !untouchable.contains(each.first); });
}

void FileSave::FlushSaveQueue() {
    // The predicate does the work: true drops the entry, because the job holds its own copy of the
    // text, and false keeps it.
    std::erase_if(queue, [](const auto& entry) {
        const auto& [file, text] = entry;
        if (untouchable.contains(file)) return false;
        try {
            DiskWriter::Add(JobFor(file, text));
            return true;
        } catch (const std::exception& failure) { // the other files are still written
            engine::Log::Error("{} can't be written: {}", FileTypes::FileName(file), failure.what());
            untouchable.insert(file);
            return false;
        }
    });
}

// Unlike `IsSaveDue`, this includes texts of untouchable files, so it can be true while nothing is
// due.
bool FileSave::HasUnstoredTexts() { return !queue.empty() || !refused.empty(); }

// ---------------------------------------------------------------- all files

void FileSave::RequestUploadOfAll() {
    for (const FileType file : FileTypes::all) OnUploadRequested(file);
}

void FileSave::DeleteAllSavedPlayerFiles() {
    for (const FileType file : FileTypes::all) DiskWriter::Delete(FileTypes::Path(file));
    Legacy::DeleteEarlyFiles();
    // Texts left in the queue would bring the deleted files back at the next flush.
    queue.clear();
    refused.clear();
}

static std::optional<std::string> NewestText(FileType file) {
    if (const auto queued = queue.find(file); queued != queue.end()) return queued->second;
    const auto path = FileTypes::Path(file);
    if (auto text = DiskWriter::FindPendingText(path)) return text;

    SaveGrabber::RegisterSavePath(path);
    // Must come before the read, because it may create the current file from an early one.
    Legacy::MigrateEarly2021(file);
    const FileCipher cipher(file);
    bool isOlder = false;
    // The decoder may run twice, for the file and its copy. `isOlder` is only set on success, so
    // it describes the text that is returned.
    StoredText stored = StoredText::Read(
        path, [&](const std::string& bytes) { return cipher.DecryptJson(bytes, &isOlder); }, FileTypes::Contents(file));
    if (stored.status == StoredText::Status::Unreadable) {
        untouchable.insert(file);
        throw std::runtime_error(std::string("the disk can't read ") + FileTypes::FileName(file));
    }
    if (stored.status != StoredText::Status::Read) return std::nullopt;
    if (isOlder) {
        engine::Log::Warning("Legacy March 2022 {} found", engine::NameOf(file));
        // Queued as JSON, so the next flush replaces the older format on the disk.
        queue[file] = stored.text;
    }
    return std::move(stored.text);
}

std::optional<std::string> FileLoad::LoadString(FileType file) {
    std::optional<std::string> text = NewestText(file);
    return text == "null" ? std::nullopt : text; // this text marks a deleted file
}

std::optional<std::string> FileLoad::LoadPreviousCopy(FileType file) {
    const engine::FileContent copy = engine::ReadFile(engine::PreviousPath(FileTypes::Path(file)));
    try {
        if (copy) return FileCipher(file).DecryptJson(copy.bytes);
    } catch (const std::exception& failure) {
        engine::Log::Warning("The copy of {} can't be decoded: {}", FileTypes::FileName(file), failure.what());
    }
    return std::nullopt;
}
