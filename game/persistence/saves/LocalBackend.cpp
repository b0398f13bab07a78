/*
 * Stores each save file as compressed, encrypted JSON in one folder. Loading starts with the meta
 * file, whose list of names registers the other files with the manager, and then reads those that
 * aren't cache-only. Saving queues a `DiskWriter` job for each dirty file, and a batch shared by
 * the jobs reports one result for all of them. Files that the disk couldn't read are remembered
 * while loading, and saving leaves them out.
 */
#include "game/persistence/saves/LocalBackend.h"

#include "engine/core/Log.h"
#include "engine/platform/Folders.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/Gzip.h"
#include "game/persistence/files/StoredText.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/SaveGrabber.h"

namespace {

std::string Key() {
    const std::string phrase = Deployment::Text("saves/phrase");
    // Without a key, all files would seem damaged.
    if (phrase.empty()) throw std::logic_error("the deployment has no keys for the saves");
    return Crypto::KeyFromPassword(phrase);
}

/// Each file begins with an initialisation vector of its own.
std::string Pack(const std::string& text, const std::string& key) {
    // Stored unencrypted in front of the content, because `Unpack` needs it to decrypt the rest.
    const std::string start = Crypto::RandomBytes(Crypto::blockSize);
    return start + Crypto::Encrypt(Gzip::Compress(text), key, start);
}

std::string Unpack(const std::string& bytes, const std::string& key) {
    const std::string_view all = bytes;
    // At least one byte must follow the initialisation vector.
    if (all.size() <= Crypto::blockSize) throw std::runtime_error("the content is cut off");
    return Gzip::Decompress(Crypto::Decrypt(all.substr(Crypto::blockSize), key, all.substr(0, Crypto::blockSize)));
}

} // namespace

/// The files of one save. The result is reported when the last of them is done.
struct LocalBackend::Batch {
    // The jobs report through this reference, so the backend must outlive them.
    LocalBackend& backend;
    int open = 0;
    std::string failure;

    void Done(const std::string& fileName, const std::string& why) {
        if (!why.empty()) {
            // A later failure replaces an earlier one, so the report names only the last file that
            // failed.
            failure = "(" + fileName + ") - " + why;
            // `Save` marked the file clean when it queued the job. Marking it dirty again makes
            // the next save retry it.
            if (SaveFileManager::HasSaveFile(fileName)) SaveFileManager::GetSaveFile(fileName).MarkDirty();
        }
        if (--open > 0) return;
        if (failure.empty()) backend.OnSaveSuccess();
        else backend.OnSaveFail(SaveFailureReason::WriteErr, failure);
    }
};

LocalBackend::LocalBackend() : LocalBackend(engine::Folders::Data()) {}
LocalBackend::LocalBackend(std::filesystem::path folder) : folder(std::move(folder)) {}
std::filesystem::path LocalBackend::PathOf(const SaveFile& file) const { return folder / file.FileName; }

void LocalBackend::Load() {
    // Follows the loop below, so that the failure report can name the file that stopped the
    // loading.
    std::string attempted = SaveFileManager::MetaFile;
    try {
        SaveFileManager::OverrideAllowOps(SaveFileManager::MetaFile, [&] {
            SaveFile& meta = SaveFileManager::GetSaveFile(SaveFileManager::MetaFile);
            LoadFile(meta);
            for (const auto& name : meta.Get(SaveFileManager::KeyToc, std::vector<std::string>()))
                SaveFileManager::GetSaveFile(name);
        });
        for (const auto& file : SaveFileManager::AllFiles()) {
            attempted = file->FileName;
            if (attempted != SaveFileManager::MetaFile && !file->CacheOnly) LoadFile(*file);
        }
    } catch (const std::exception& failure) {
        OnLoadFail(LoadFailureReason::ReadErr, "(" + attempted + ") - " + failure.what());
        return;
    }
    OnLoadSuccess();
}

std::string LocalBackend::Encode(const std::string& json) { return Pack(json, Key()); }
std::string LocalBackend::Decode(const std::string& bytes) { return Unpack(bytes, Key()); }

void LocalBackend::LoadFile(SaveFile& file) {
    SaveGrabber::RegisterSavePath(PathOf(file));
    // The meta file isn't essential: without it, the manager finds each of the other files when it is first requested.
    const bool isMeta = file.FileName == SaveFileManager::MetaFile;
    const StoredText stored = StoredText::Read(
        PathOf(file), [key = Key()](const std::string& bytes) { return Unpack(bytes, key); },
        SaveFileManager::Bookkeeping().contains(file.FileName) ? StoredText::Contents::Bookkeeping
                                                               : StoredText::Contents::Progress);
    if (stored.status == StoredText::Status::Unreadable && !isMeta) {
        // `Save` skips the files in this set. Otherwise it could replace content that is still on
        // the disk with a state that was never loaded from it.
        unreadable.insert(file.FileName);
        throw std::runtime_error("the disk can't read it");
    }
    // Any other status leaves the file's content as it is and doesn't count as a failure.
    if (stored.status != StoredText::Status::Read) return;
    file.OverwriteWithJson(stored.text);
    file.MarkClean();
}

void LocalBackend::Save() {
    // Derived once for all jobs. If there is no key, this throws before anything is queued.
    const std::string key = Key();
    const auto batch = std::make_shared<Batch>(Batch{*this});
    const auto add = [&](SaveFile& file) {
        if (!file.IsDirty() || file.CacheOnly || unreadable.contains(file.FileName)) return;
        ++batch->open;
        DiskWriter::Add({PathOf(file), file.ToJson(), [key](const std::string& text) { return Pack(text, key); },
                         [batch, name = file.FileName](DiskWriter::Job&, const std::string& failure) {
                             batch->Done(name, failure);
                         }});
        // The job already has its own JSON text. A change made while it waits marks the file dirty
        // again, and the next save picks it up.
        file.MarkClean();
    };
    SaveFile& meta = SaveFileManager::GetSaveFile(SaveFileManager::MetaFile);
    for (const auto& file : SaveFileManager::AllFiles())
        if (file.get() != &meta) add(*file);
    add(meta); // last, because it says when the others were saved
    // Without a job, no callback would report the result.
    if (batch->open == 0) OnSaveSuccess();
}

void LocalBackend::Delete(SaveFile& file) { DiskWriter::Delete(PathOf(file)); }
