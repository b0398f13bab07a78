#include "game/persistence/files/FileSave.h"

#include "engine/core/Log.h"
#include "engine/core/Time.h"
#include "engine/platform/Files.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/SaveProblems.h"
#include "game/persistence/files/StoredText.h"

#include <map>
#include <nlohmann/json.hpp>
#include <set>

using engine::Clock;

namespace {

constexpr double secondsUntilRetry = 5;

struct Queued {
    std::string text;
    double notBefore = 0; ///< After a failure the disk gets some time.
};
/// The record is written last, and only after the others: it remembers what was claimed and paid, and they hold what
/// the player got. For the same reason changes wait here until those before them are written.
std::map<FileType, Queued, std::greater<>> queue;
int beingWritten = 0;
std::map<FileType, std::string> heldBack; ///< Until a download has ended.
std::optional<double> downloadLimit;
std::set<FileType> unreadable; ///< Their files are the player's only ones: nothing may replace them.

/// What a file type is encrypted with, from the deployment's settings.
struct Secret {
    explicit Secret(FileType file)
        : key(Crypto::FromBase64(Deployment::Text(FileTypes::KeySetting(file)))),
          initialisation(Crypto::FromBase64(Deployment::Text("saves/initialisation"))) {
        // Without a key every file would look damaged.
        if (key.empty() || initialisation.empty()) throw std::logic_error("the deployment has no keys for the saves");
        key.resize(Crypto::keySize); // shorter ones are filled up with zeros
    }
    std::string key, initialisation;
};

/// A text may come out of damaged bytes. That it is JSON, to the last bracket, is proof enough that they are whole.
std::string DecryptJson(const Secret& secret, const std::string& bytes) {
    std::string text = Crypto::Decrypt(bytes, secret.key, secret.initialisation);
    if (!nlohmann::json::accept(text)) throw std::runtime_error("the content is damaged");
    return text;
}

/// The text of a failed write waits for the next try.
void Written(FileType file, std::string& text, const std::string& failure) {
    if (failure.empty()) return;
    queue.try_emplace(file, Queued{std::move(text), Clock::SteadySeconds() + secondsUntilRetry});
    SaveProblems::Report(SaveProblem::Kind::NotSaved, FileTypes::FileName(file));
}

void Write(FileType file, std::string text, const std::shared_ptr<bool>& anyFailed) {
    try {
        const auto encode = [secret = Secret(file)](const std::string& plain) {
            return Crypto::Encrypt(plain, secret.key, secret.initialisation);
        };
        DiskWriter::Write({FileTypes::Path(file), std::move(text), encode,
                           [file](DiskWriter::Job& job, const std::string& failure) {
                               --beingWritten;
                               Written(file, job.text, failure);
                           },
                           anyFailed});
        ++beingWritten;
    } catch (const std::exception& failure) { // the other files are written all the same
        engine::Log::Error("{} can't be written: {}", FileTypes::FileName(file), failure.what());
        Written(file, text, failure.what());
    }
}

void HandOver(bool alsoFailed) {
    const auto anyFailed = std::make_shared<bool>(false);
    bool later = false; // with one file also those after it
    for (auto& [file, entry] : std::exchange(queue, {})) {
        later = later || (entry.notBefore > Clock::SteadySeconds() && !alsoFailed);
        if (later || unreadable.contains(file)) queue.emplace(file, std::move(entry));
        else Write(file, std::move(entry.text), anyFailed);
    }
}

} // namespace

engine::Event<FileType> FileSave::OnUploadWanted;

void FileSave::Save(FileType file, std::string text, bool saveEvenIfDownloadingFromCloud) {
    if (text.empty() || text == "{}" || text == "[]") { // nobody owns nothing: its owner has lost its data
        engine::Log::Error("Tried to save data, but data was empty! File: {}", FileTypes::FileName(file));
        return;
    }
    if (IsDownloading() && !saveEvenIfDownloadingFromCloud) heldBack[file] = std::move(text);
    else queue[file] = {std::move(text)};
}

void FileSave::FlushSaveQueue() {
    DiskWriter::TellOwners();
    if (downloadLimit && !IsDownloading()) EndDownload(false);
    if (!queue.empty() && beingWritten == 0) HandOver(false);
}

void FileSave::Finish() {
    DiskWriter::Finish();
    HandOver(true);
    DiskWriter::Finish();
}

void FileSave::BeginDownload(double limitSeconds) { downloadLimit = Clock::SteadySeconds() + limitSeconds; }

void FileSave::EndDownload(bool succeeded) {
    downloadLimit.reset();
    if (!succeeded)
        for (auto& [file, text] : heldBack) queue.try_emplace(file, Queued{std::move(text)});
    heldBack.clear();
}

bool FileSave::IsDownloading() { return downloadLimit && Clock::SteadySeconds() < *downloadLimit; }

void FileSave::RequestUploadOfAll() {
    for (const FileType file : FileTypes::all) OnUploadWanted(file);
}

void FileSave::DeleteAllSavedPlayerFiles() {
    DiskWriter::Finish();
    queue.clear();
    heldBack.clear();
    for (const FileType file : FileTypes::all)
        for (const auto& path : {FileTypes::Path(file), engine::PreviousPath(FileTypes::Path(file))}) {
            std::error_code missing;
            std::filesystem::remove(path, missing);
        }
}

std::optional<std::string> FileLoad::LoadString(FileType file) {
    if (const auto queued = queue.find(file); queued != queue.end()) return queued->second.text;
    const auto path = FileTypes::Path(file);
    if (auto text = DiskWriter::OnItsWay(path)) return text;

    const Secret secret(file);
    StoredText stored = StoredText::Read(path, [&](const std::string& bytes) { return DecryptJson(secret, bytes); });
    if (stored.status == StoredText::Status::Unreadable) {
        unreadable.insert(file);
        throw std::runtime_error(std::string("the disk doesn't give out ") + FileTypes::FileName(file));
    }
    if (stored.status != StoredText::Status::Read) return std::nullopt;
    return std::move(stored.text);
}
