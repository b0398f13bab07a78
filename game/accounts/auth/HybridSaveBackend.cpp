/*
 * Loads and saves through the local backend and copies files to and from the cloud in the
 * background. `FollowAccount` picks the account and listens to its meta, `OnRemoteMeta` turns what
 * it hears into `remote`, and `RequestSync` starts `Sync`, which runs `MoveFiles` until no request
 * is left or it has failed too often. `remote` belongs to the current account and can be unset
 * during a wait, so `CanSync` has to be checked again afterwards. Transfers that are still owed
 * are noted in the device's meta, not in fields.
 */
#include "game/accounts/auth/HybridSaveBackend.h"

#include "game/accounts/cloud/SavesController.h"
#include "game/accounts/cloud/StorageController.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/CallService.h"
#include "game/core/utilities/StringUtils.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/persistence/transfer/RTDBUtils.h"
#include "game/persistence/transfer/SavedProgress.h"
#include "services/signin/SignIn.h"

using engine::Routine;
using services::Database;

namespace {

using MetaJson = nlohmann::ordered_json;

constexpr const char *keyOverrideLocalSave = "overrideLocalSave", *keyDownloadOwed = "downloadOwed",
                     *keyUploadOwed = "uploadOwed";
constexpr float startTimeoutSeconds = 8, filesTimeoutSeconds = 15;
constexpr int attemptsToSync = 3;

// These access the device's "meta" file, even while the saves are still loading.
template <class T> T FromMeta(const char* key, T value) {
    const std::string meta = SaveFileManager::MetaFile;
    SaveFileManager::OverrideAllowOps(meta, [&] { value = SaveFileManager::Get(key, value, meta); });
    return value;
}
template <class T> void ToMeta(const char* key, const T& value) {
    const std::string meta = SaveFileManager::MetaFile;
    SaveFileManager::OverrideAllowOps(meta, [&] { SaveFileManager::Set(key, value, meta); });
}

HybridSaveBackend::Times LocalTimes() { return FromMeta(SaveFileManager::KeyLastSave, HybridSaveBackend::Times()); }

} // namespace

// The 15 random bytes give 20 Base64 characters without padding. The id tells this run apart from
// others, and the time shows which began later.
HybridSaveBackend::HybridSaveBackend()
    : sessionId(StringUtils::Base64(Crypto::RandomBytes(15))), sessionStartTime(NbGameManager::GetUtcNowTicks(false)) {
    local.OnLoadFail.Subscribe(this, [this](auto reason, const std::string& why) { OnLoadFail(reason, why); });
    local.OnSaveFail.Subscribe(this, [this](auto reason, const std::string& why) { OnSaveFail(reason, why); });
    local.OnLoadSuccess.Subscribe(
        this, [this] { loading = engine::RoutineRunner::Start(SaveFileManager::Instance(), FinishLoading()); });
    local.OnSaveSuccess.Subscribe(this, [this] {
        // The account also depends on `UserUID`, whose changes raise no event here, so it's
        // checked again after each save.
        FollowAccount();
        RequestSync();
        OnSaveSuccess();
    });
    services::SignIn::Instance().onStateChanged.Subscribe(this, &HybridSaveBackend::FollowAccount);
    StorageController::Instance()->onResult.Subscribe(this, [this](StorageController::Result result) {
        FollowAccount();
        if (result == StorageController::Result::Uploaded || result == StorageController::Result::Downloaded)
            RequestSync();
    });
    // After a download, replace the files on this device with the account's, even if the local ones are newer.
    SavedProgress::OnReplaced.Subscribe(this, [] {
        ToMeta(keyDownloadOwed, StorageController::Instance()->IsDownloading());
        ToMeta(keyUploadOwed, false);
    });
    // If the player keeps the local progress, replace the account's files, even if they are newer.
    StorageController::Instance()->onLocalChosen.Subscribe(this, [] { ToMeta(keyUploadOwed, true); });
}

HybridSaveBackend::~HybridSaveBackend() {
    // The routines were started on `SaveFileManager` but use `this`, so they mustn't outlive it.
    loading.Stop();
    syncing.Stop();
}

std::string HybridSaveBackend::PathOf(const std::string& name) const {
    return SavesController::PathOf(account + '/' + name);
}

void HybridSaveBackend::Load() { local.Load(); }

Routine HybridSaveBackend::FinishLoading() {
    FollowAccount();
    // Without an account, there is nothing to wait for. A failed meta request also sets
    // `hasReceivedMeta` but starts no sync, so it ends the wait early. After 8 seconds, loading
    // finishes anyway, while a running sync goes on.
    const auto isUpToDate = [this] { return account.empty() || (hasReceivedMeta && !syncing.IsRunning()); };
    co_await WaitAtMost(startTimeoutSeconds, isUpToDate);
    OnLoadSuccess();
}

void HybridSaveBackend::Delete(SaveFile& file) {
    if (CanSync()) Database::Instance().Delete(PathOf(file.FileName), {});
    local.Delete(file);
}

// ---------------------------------------------------------------- the account

void HybridSaveBackend::FollowAccount() {
    const std::string& user = services::SignIn::Instance().UserId();
    // If B is signed in while the progress belongs to A, the account is empty and nothing is
    // mirrored.
    const std::string ownAccount = user == AccountPrefs::UserUID.Get() ? user : "";
    if (std::exchange(account, ownAccount) == ownAccount) return;
    // The old sync has to stop first, because it reads `remote`, which is unset below. The
    // listener goes before `remote`, so that no answer for the old account can fill it in again.
    syncing.Stop();
    listener.reset();
    remote.reset();
    hasReceivedMeta = isSuperseded = false;
    if (account.empty()) return;
    listener = Database::Instance().Listen(PathOf(SaveFileManager::MetaFile),
                                           [this](const auto& heard) { OnRemoteMeta(heard); });
}

void HybridSaveBackend::OnRemoteMeta(const services::Answer<Database::Stored>& heard) {
    const bool isFirst = !std::exchange(hasReceivedMeta, true);
    // Stays unset if the request fails or the text can't be parsed, so `CanSync` is false until a
    // usable answer arrives.
    remote.reset();
    try {
        if (!heard) throw std::runtime_error(heard.error);
        remoteText = *heard.value;
        const MetaJson meta = MetaJson::parse(RTDBUtils::DictionaryToJson(MetaJson::parse(remoteText.value_or("{}"))));
        remote = RemoteMeta{meta.value(SaveFileManager::KeyLastSave, Times()), meta.value("sessionId", ""),
                            meta.value("sessionStartTime", std::int64_t{0})};
        if (meta.contains(keyOverrideLocalSave)) remote->overrideLocalSave = meta[keyOverrideLocalSave].get<int>();
    } catch (const std::exception& failure) {
        return engine::Log::Warning("Failed to load remote metadata: {}", failure.what());
    }
    // The first answer shows who mirrored before this run began to listen, so it's no conflict.
    // Later, if this run started at 100, another session from 150 supersedes it, and one from 50
    // doesn't. `isSuperseded` then lasts until the account changes.
    if (!isFirst && !isSuperseded && remote->sessionId != sessionId && remote->sessionStartTime > sessionStartTime) {
        isSuperseded = true;
        OnSignInConflict();
    }
    RequestSync(); // files that the support team has repaired are downloaded before the next upload
}

// ---------------------------------------------------------------- mirroring

HybridSaveBackend::Transfers HybridSaveBackend::CompareFiles(const Times& localTimes, const Times& remoteTimes,
                                                             bool forceDownload) {
    // Local times {a: 5, b: 9, d: 2} and remote times {a: 7, b: 8, c: 1} give the downloads a and
    // c and the uploads b and d. Equal times move nothing. With `forceDownload`, a, b and c are
    // downloaded and d is left alone.
    Transfers transfers;
    for (const auto& [name, time] : remoteTimes)
        if (forceDownload || !localTimes.contains(name) || localTimes.at(name) < time)
            transfers.downloads.push_back(name);
    for (const auto& [name, time] : localTimes)
        if (!forceDownload && (!remoteTimes.contains(name) || remoteTimes.at(name) < time))
            transfers.uploads.push_back(name);
    return transfers;
}

void HybridSaveBackend::RequestSync() {
    // If a sync is running, its loop sees this and goes round again, so a second one isn't
    // started.
    isSyncRequested = true;
    if (CanSync() && !syncing.IsRunning()) syncing = engine::RoutineRunner::Start(SaveFileManager::Instance(), Sync());
}

Routine HybridSaveBackend::Sync() {
    co_await engine::NextFrame(); // don't run inside a commit
    // The flag is cleared before the work, so a request made during `MoveFiles` brings another
    // round. Failures add up over the whole run. After the third, the loop ends, and a later
    // `RequestSync` has to start a new one.
    for (int failures = 0; failures < attemptsToSync && CanSync() && std::exchange(isSyncRequested, false);) {
        bool hasWorked = true;
        co_await MoveFiles(&hasWorked);
        if (hasWorked) continue;
        ++failures;
        isSyncRequested = true;
        co_await engine::RealSeconds(1);
    }
}

Routine HybridSaveBackend::MoveFiles(bool* hasWorked) {
    bool isOurs = remote->sessionId == sessionId || FromMeta(keyDownloadOwed, false);
    if (!isOurs) co_await CheckRecordOwner(&isOurs, hasWorked);
    if (!isOurs || !CanSync()) co_return;

    const std::optional<int> wantedOverride = remote->overrideLocalSave;
    // The wanted number is also the fallback, so a device that has none isn't overridden: 3 in the
    // cloud and none here gives 3 != 3. With 2 here, the download is forced.
    const bool isOverridden = wantedOverride && FromMeta(keyOverrideLocalSave, *wantedOverride) != *wantedOverride;
    const bool isForced = isOverridden || FromMeta(keyDownloadOwed, false);
    // A forced download beats an owed upload. Otherwise, comparing with no remote times makes each
    // local file an upload.
    const bool replacesAll = !isForced && FromMeta(keyUploadOwed, false);
    Transfers transfers = CompareFiles(LocalTimes(), replacesAll ? Times() : remote->lastSave, isForced);
    for (auto* names : {&transfers.downloads, &transfers.uploads})
        std::erase_if(*names, std::not_fn(&SavedProgress::IsSaveFileName));

    if (!transfers.downloads.empty()) co_await Download(transfers.downloads, hasWorked);
    if (!*hasWorked) co_return; // nothing is uploaded until the download has succeeded
    ToMeta(keyDownloadOwed, false);
    // Remembered so that the same number doesn't force another download.
    if (wantedOverride) ToMeta(keyOverrideLocalSave, *wantedOverride);
    if (!transfers.uploads.empty() && !StorageController::Instance()->IsRecordSent()) {
        // The files say which rewards were claimed, and the record contains the rewards. So upload the record first.
        StorageController::Instance()->FlagAllUploads();
        // This isn't a failure, so `Sync` doesn't retry. Once the record is uploaded, the
        // `onResult` handler requests the next sync.
        co_return;
    }
    if (CanSync()) co_await Upload(transfers.uploads, hasWorked);
    if (*hasWorked && replacesAll && CanSync()) ToMeta(keyUploadOwed, false);
}

Routine HybridSaveBackend::CheckRecordOwner(bool* isOurs, bool* hasWorked) {
    const auto reading = CloudCopy::Read(account, CloudCopy::Extent::Metadata);
    const auto read = co_await WaitAtMost(filesTimeoutSeconds, reading);
    *hasWorked = static_cast<bool>(read);
    if (!read) co_return engine::Log::Warning("Failed to look at the account's record: {}", read.error);
    // An empty `kcid` counts as ours too, so an account that no device has claimed can be mirrored
    // into.
    const FileMetadata copy = CloudCopy(account, *read.value).Metadata().value_or(FileMetadata());
    *isOurs = copy.kcid.empty() || copy.kcid == CloudCopy::ThisDevice();
}

Routine HybridSaveBackend::Download(std::vector<std::string> names, bool* hasWorked) {
    // Copied, because `OnRemoteMeta` can replace or unset `remote` during the wait.
    const Times remoteTimes = remote->lastSave;
    std::vector<std::string> paths;
    for (const std::string& name : names) paths.push_back(PathOf(name));
    const std::vector<std::string> noFiles;
    const auto read = co_await CallService(filesTimeoutSeconds, &Database::ReadAll, paths, noFiles);
    *hasWorked = static_cast<bool>(read);
    if (!read) co_return engine::Log::Warning("Failed to download the save files: {}", read.error);

    Times times = LocalTimes();
    for (std::size_t i = 0; i < names.size(); ++i) {
        const MetaJson node = MetaJson::parse(read.value->nodes[i].value_or("null"));
        // Takes the cloud's time, not the current one, so the next comparison finds both equal.
        // It's taken even if the cloud has no such file; otherwise, the file would be requested
        // again in each sync.
        times[names[i]] = remoteTimes.at(names[i]);
        if (!node.is_object()) continue;
        SaveFileManager::OverrideAllowOps(names[i], [&] {
            SaveFileManager::GetSaveFile(names[i]).ReplaceWithJson(RTDBUtils::DictionaryToJson(node));
        });
    }
    ToMeta(SaveFileManager::KeyLastSave, times);
}

/// Uploads the files and their times in one write, so that they always match.
Routine HybridSaveBackend::Upload(std::vector<std::string> names, bool* hasWorked) {
    // Each upload is heard by `OnRemoteMeta`, which requests a sync, and this ends that circle. If
    // the meta names another session, the write goes ahead even without files, which tells an
    // older run elsewhere that it's superseded.
    if (names.empty() && remote->sessionId == sessionId) co_return;
    // Starts from the account's times, so files that aren't uploaded keep theirs.
    RemoteMeta next{remote->lastSave, sessionId, sessionStartTime, remote->overrideLocalSave.value_or(0)};
    const Times times = LocalTimes();
    Database::Changes changes;
    for (const std::string& name : names) {
        if (!SaveFileManager::HasSaveFile(name)) continue;
        changes.Set(PathOf(name),
                    SavesController::SanitizeForUpload(name, SaveFileManager::GetSaveFile(name).ToJson()));
        next.lastSave[name] = times.at(name);
    }
    const MetaJson meta{{SaveFileManager::KeyLastSave, next.lastSave},
                        {"sessionId", sessionId},
                        {"sessionStartTime", sessionStartTime},
                        {keyOverrideLocalSave, *next.overrideLocalSave}};
    const std::string path = PathOf(SaveFileManager::MetaFile), text = RTDBUtils::SanitizeJson(meta.dump()).json;
    const Database::Stored before = remoteText;
    // The write depends on the meta still being the text last heard, so it can't silently undo
    // another device's entry.
    changes.Expect(path, before).Set(path, text);

    const auto written = co_await CallService(filesTimeoutSeconds, &Database::WriteAll, changes);
    *hasWorked = static_cast<bool>(written);
    if (!written) co_return engine::Log::Warning("Failed to upload the save files: {}", written.error);
    if (!remote || remoteText != before) co_return; // `OnRemoteMeta` was called in the meantime
    // Without this, a sync that runs before the listener answers would upload the same files
    // again.
    remote = next;
    remoteText = text;
}
