#include "game/accounts/cloud/StorageController.h"

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/platform/Prefs.h"
#include "engine/scene/Scene.h"
#include "game/accounts/AccountReports.h"
#include "game/accounts/cloud/SavesController.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Calendar.h"
#include "game/core/utilities/WaitAtMost.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/AccountPrefs.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/saves/SaveFileManager.h"
#include "game/shop/purchases/PaidOrders.h"
#include "services/cloud/CloudApp.h"
#include "services/signin/SignIn.h"

using engine::Routine;
using engine::SceneManager;
using services::Failure;
using services::SignIn;

namespace {

constexpr float transferTimeoutSeconds = 15, diskTimeoutSeconds = 2;
constexpr double secondsBetweenUploads = 2, shortestPause = 5, longestPause = 300;

bool IsCloudAuthoritative() { return NbGameManager::settings.cloudSaveSourceOfTruth; }
bool IsInMenu() { return SceneManager::ActiveName().find("StandardMenu") != std::string::npos; }
bool IsOutsideMatch() { return IsInMenu() || SceneManager::ActiveName() == "_preload"; }

/// How often a copy has replaced the progress on this device, whichever server it came from.
constexpr const char* copiesTakenKey = "CopiesTaken";

std::string FilesIn(const SavedProgress& progress) {
    constexpr std::pair<FileType, const char*> names[] = {{FileType::Save, "Save"},
                                                          {FileType::Inventory, "Inventory"},
                                                          {FileType::Quests, "Quest"},
                                                          {FileType::Chests, "Chests"},
                                                          {FileType::Deals, "Deals"}};
    std::string lines;
    for (const auto& [file, name] : names)
        lines += fmt::format("{}{} {}", lines.empty() ? "" : ", ", name,
                             progress.files.contains(file) ? "Success" : "Faulted");
    return lines;
}

/// Records the account that the progress on this device belongs to. The e-mail address must be that account's, not the
/// one of the last sign-in, because it also decides who owns orders that were paid without a server.
void NoteAccount(const std::string& account) {
    const std::optional<SignIn::User>& user = SignIn::Instance().CurrentUser();
    AccountPrefs::UserEmail.Set(user && user->id == account ? user->email : "");
    PaidOrders::BindTo(account); // before the last account is forgotten, since its orders may follow the progress
    AccountPrefs::UserUID.Set(account);
    AccountPrefs::CopiesTaken.Set(engine::Prefs::GetInt(copiesTakenKey));
}

void BindRecordTo(const std::string& account) {
    UserData& user = *UserData::Instance();
    user.PhotonUserID(); // creates the id if needed, since cloud copies contain it
    user.userDataInfo.identity.firebaseUniqueId = account;
    user.SaveUserData(false);
    NoteAccount(account);
    AccountPrefs::UserPlayer.Set(user.PhotonUserID());
}

/// Returns whether this device still has the progress that it last bound to the account. The player may have replaced
/// it since, with another server's copy or with a new player.
bool IsStillBoundTo(const std::string& account) {
    const std::string player = AccountPrefs::UserPlayer.Get(); // older versions didn't store it
    return AccountPrefs::UserUID.Get() == account &&
           (player.empty() || player == UserData::Instance()->PhotonUserID()) &&
           AccountPrefs::CopiesTaken.Get() == engine::Prefs::GetInt(copiesTakenKey);
}

void UploadWhenMenuOpens() {
    if (StorageController::Available()) StorageController::Instance()->OnMenu();
}
const StartupCheck cloudUploadCheck{StartupCheck::Step::CloudUpload, &UploadWhenMenuOpens};

} // namespace

void StorageController::OnCreate() {
    Singleton::OnCreate();
    FileSave::OnUploadRequested.Subscribe(this, [this](FileType) { FlagAllUploads(); });
    services::CloudApp::Instance().onConnected.Subscribe(this, [this] { pausedUntil = 0; });
    // A new day changes everybody's progress. If all games uploaded it at once, the server would be overloaded.
    Calendar::onNewDay.Subscribe(
        this, [this] { pausedUntil = engine::Time::Real() + engine::Random::Decoration().Range(0.0f, 60.0f); });
}

bool StorageController::AreSaveFilesMirrored() {
    return SaveFileManager::Config().mode == SaveMode::Hybrid && !SaveFileManager::Config().saveEndpoint.empty();
}

void StorageController::Follow(const std::string& accountId) {
    Stop();
    account = accountId;
    FlagAllUploads();
}

void StorageController::Stop() {
    work.Stop();
    account.clear();
    conflict.reset();
    sent = {};
    isUploadFlagged = isRecheckFlagged = hasCheckedCloud = isDownloading = false;
    pausedUntil = pauseSeconds = 0;
}

void StorageController::CancelOperation() {
    if (!work.IsRunning()) return;
    work.Stop();
    isDownloading = false;
    onResult(Result::Failed);
}

// ---------------------------------------------------------------- when to synchronise

void StorageController::ResumeConflict() {
    if (conflict) conflict->isPostponed = false;
}

void StorageController::OnMenu() {
    ResumeConflict();
    if (!std::exchange(isMenuFromDownload, false)) FlagAllUploads();
}

void StorageController::ReloadMenu() {
    if (IsInMenu()) SceneManager::Load(SceneManager::ActiveName());
}

void StorageController::OnAppPause(bool paused) {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    if (paused) pauseTimestamp = now;
    else if (now - std::exchange(pauseTimestamp, std::nullopt).value_or(now) >= recheckTimeTicks) Recheck();
}

void StorageController::UpdateIdleTimer() {
    const bool isTouched = engine::Input::IsPointerHeld() || engine::Input::WasPointerPressed();
    if (isTouched && idleRecheckTimer <= 0) Recheck();
    if (isTouched || !IsFollowing()) idleRecheckTimer = idleRecheckTime;
    else idleRecheckTimer -= engine::Time::UnscaledDelta();
}

void StorageController::OnUpdate() {
    UpdateIdleTimer();
    // Players who return may have newer progress on another device, so a recheck doesn't wait.
    if (!IsFollowing() || IsIdle() || work.IsRunning() || (IsPaused() && !isRecheckFlagged)) return;
    if (!IsOutsideMatch()) return;
    beganAt = engine::Time::Real();
    work = StartRoutine(Synchronize());
}

void StorageController::RetryLater(const char* task, Failure failure, const std::string& error) {
    engine::Log::Warning("[StorageController] {} failed: {}", task, error);
    if (failure != Failure::Unreachable && pauseSeconds == 0)
        Report::StorageFailEvent(std::string(engine::NameOf(failure)), error,
                                 CloudCopy::PathOfFile(account, FileType::Save), task);
    pauseSeconds = std::clamp(pauseSeconds * 2, shortestPause, longestPause);
    pausedUntil = engine::Time::Real() + pauseSeconds;
    FlagAllUploads();
    onResult(Result::Failed);
}

// ---------------------------------------------------------------- choosing between upload and download

std::optional<StorageController::Conflict::Kind> StorageController::FindConflict(const CloudCopy& found) const {
    using enum Conflict::Kind;
    const std::string lastAccount = AccountPrefs::UserUID.Get();
    const std::optional<FileMetadata>& copy = found.Metadata();
    if (!copy) return lastAccount.empty() || lastAccount == account ? std::nullopt : std::optional(OtherAccount);
    const bool isSameProgress = IsStillBoundTo(account);
    if (isSameProgress && copy->Id() == AccountPrefs::CopyAnswered.Get()) return std::nullopt;

    UserData& user = *UserData::Instance();
    if (copy->player.empty() ? user.userDataInfo.identity.firebaseUniqueId != account
                             : copy->player != user.PhotonUserID())
        return OtherPlayer;
    if (!isSameProgress || copy->updatedTicks > AccountPrefs::SaveUpdated.Get()) return NewerCopy;
    // At start-up, it doesn't matter that another device has downloaded the copy, as long as it is still the one that
    // this device last uploaded or downloaded.
    const bool isAsSent = copy->updatedTicks == AccountPrefs::SaveUpdated.Get();
    if (!copy->kcid.empty() && copy->kcid != CloudCopy::ThisDevice() &&
        (!isAsSent || (IsInMenu() && !IsCloudAuthoritative())))
        return OtherDevice;
    return std::nullopt;
}

bool StorageController::IsUnchangedSinceTransfer() const {
    try {
        return AccountPrefs::UserUID.Get() == account && PendingSaves::Finish() &&
               SavedProgress::Take().Fingerprint() == AccountPrefs::SaveFingerprint.Get();
    } catch (const std::exception&) { // a file can't be read
        return false;
    }
}

bool StorageController::IsRecordSent() const { return IsOutsideMatch() && IsUnchangedSinceTransfer(); }

Routine StorageController::Synchronize() {
    const bool isUploadWanted = std::exchange(isUploadFlagged, false);
    isRecheckFlagged = false;
    const auto reading = CloudCopy::Read(account, CloudCopy::Extent::Metadata);
    const auto read = co_await WaitAtMost(transferTimeoutSeconds, reading);
    if (!read) co_return RetryLater("getDeviceMetadata", read.failure, read.error);

    const CloudCopy copy(account, *read.value);
    const FileMetadata metadata = copy.Metadata().value_or(FileMetadata());
    const std::optional<Conflict::Kind> kind = FindConflict(copy);
    hasCheckedCloud = true;
    if (kind == Conflict::Kind::NewerCopy && IsUnchangedSinceTransfer()) {
        co_await Download(); // nothing is lost, because the local progress hasn't changed
    } else if (kind && (isUploadWanted || kind != Conflict::Kind::OtherDevice)) {
        conflict = Conflict{*kind, metadata};
        onResult(Result::Conflict);
    } else if (isUploadWanted) {
        AccountPrefs::CopyAnswered.Set(metadata.Id()); // don't ask about this copy if the upload has to be repeated
        co_await Upload(copy, metadata.updatedTicks);
    } else {
        onResult(Result::Unchanged);
    }
}

void StorageController::KeepLocal() {
    if (!conflict || work.IsRunning()) return;
    const Conflict answered = *std::exchange(conflict, std::nullopt);
    BindRecordTo(account);
    AccountPrefs::CopyAnswered.Set(answered.copy.Id()); // don't ask again about this copy, but about any later one
    AccountPrefs::SaveUpdated.Set(answered.copy.updatedTicks);
    AccountPrefs::SaveFingerprint.Set(""); // or a later copy would replace the chosen progress without a question
    if (answered.kind != Conflict::Kind::OtherAccount) onLocalChosen();
    UploadAtOnce();
}

void StorageController::KeepCloud() {
    if (conflict && !work.IsRunning()) work = StartRoutine(Download());
}

void StorageController::Postpone() {
    if (!conflict) return;
    conflict->isPostponed = true;
    onResult(Result::Postponed);
}

// ---------------------------------------------------------------- uploading

Routine StorageController::Upload(CloudCopy checked, std::int64_t laterThanTicks) {
    // Clocks differ, but each copy must be later than the one that it replaces, and no two copies may have the same
    // time. Save the time before the upload: if the answer gets lost, this device still recognises its own copy.
    const std::int64_t time =
        std::max({NbGameManager::GetUtcNowTicks(false), laterThanTicks, AccountPrefs::SaveUpdated.Get()}) +
        engine::Random::Decoration().Range(1, 10'000'000);
    AccountPrefs::SaveUpdated.Set(time);
    BindRecordTo(account);
    co_await engine::NextFrame();
    co_await WaitAtMost(diskTimeoutSeconds, &SavedProgress::IsStored);

    CloudCopy::Changes changes;
    SavedProgress progress;
    std::string fingerprint;
    try {
        if (!SavedProgress::IsStored() && !PendingSaves::Finish())
            throw std::runtime_error("some files aren't saved yet");
        progress = SavedProgress::Take();
        progress.Check();
        // Uploading everything after each tap would be expensive on a phone. So only send what has changed, if the
        // account still contains this device's last upload. An upload without the database removes its files, so
        // everything is sent again after one.
        if (!checked.IsInDatabase() || checked.Metadata()->Id() != sentId) sent = {};
        changes = CloudCopy::Replacement(account, progress, sent, time);
        fingerprint = progress.Fingerprint();
    } catch (const std::exception& failure) {
        co_return RetryLater("upload", Failure::Refused, failure.what());
    }
    checked.MakeCondition(changes);

    const auto writing = SavesController::SaveTogether(account, changes);
    const auto written = co_await WaitAtMost(transferTimeoutSeconds, writing);
    // The next check finds out who has changed the copy.
    if (!written && written.failure == Failure::Conflict) co_return FlagAllUploads();
    if (!written) co_return RetryLater("upload", written.failure, written.error);
    AccountPrefs::SaveFingerprint.Set(fingerprint);
    sent = std::move(progress);
    sentId = FileMetadata{time, CloudCopy::ThisDevice()}.Id();
    pauseSeconds = 0;
    pausedUntil = beganAt + secondsBetweenUploads;
    onResult(Result::Uploaded);
}

// ---------------------------------------------------------------- downloading

Routine StorageController::Download(bool mayRepeat) {
    isDownloading = true;
    SavesController::NoteDownload();
    const auto reading = CloudCopy::Read(account, CloudCopy::Extent::Whole);
    const auto read = co_await WaitAtMost(transferTimeoutSeconds, reading);
    if (!read && mayRepeat && !services::CloudApp::IsConnected()) { // phones often reconnect within seconds
        co_await WaitAtMost(shortestPause, &services::CloudApp::IsConnected);
        if (services::CloudApp::IsConnected()) co_return co_await Download(false);
    }
    isDownloading = false;
    if (!read) {
        engine::Log::Warning("[StorageController] download failed: {}", read.error);
        co_return onResult(Result::DownloadFailed);
    }
    const CloudCopy copy(account, *read.value);
    const auto mayReplaceLocal = [&] { // the player has only agreed to get the copy that they were shown
        return conflict ? conflict->copy.Id() == copy.Metadata()->Id() : IsUnchangedSinceTransfer();
    };
    if (!IsOutsideMatch() || !copy.Metadata() || !mayReplaceLocal()) {
        conflict.reset(); // something has changed since the download began
        FlagAllUploads();
        co_return;
    }
    const Result result = ApplyCopy(copy);
    onResult(result);
    if (result != Result::Downloaded || !SavedProgress::IsStored()) co_return;

    // Tell the other devices that this one has the copy.
    const CloudCopy::Changes stamp = copy.Stamp();
    for (int attempt = 0; attempt < 3; ++attempt) {
        const auto stamping = SavesController::SaveTogether(account, stamp);
        const auto stamped = co_await WaitAtMost(transferTimeoutSeconds, stamping);
        if (stamped) AccountPrefs::CopyAnswered.Set("");
        if (stamped || stamped.failure != Failure::Unreachable) break;
        co_await engine::RealSeconds(shortestPause);
    }
}

StorageController::Result StorageController::ApplyCopy(const CloudCopy& copy) {
    Result ifItFails = Result::Damaged;
    try {
        const SavedProgress progress = copy.Progress();
        ifItFails = Result::DownloadFailed;
        lastDownload = FilesIn(progress);
        isDownloading = true;
        progress.Adopt();
        isDownloading = false;
    } catch (const std::exception& failure) {
        isDownloading = false;
        engine::Log::Warning("[StorageController] Can't use the copy: {}", failure.what());
        Report::StorageFailEvent(std::string(engine::NameOf(ifItFails)), failure.what(),
                                 CloudCopy::PathOfFile(account, FileType::Save), "download");
        if (!conflict) conflict = Conflict{Conflict::Kind::NewerCopy, *copy.Metadata()};
        return ifItFails;
    }
    conflict.reset();
    engine::Prefs::SetInt(copiesTakenKey, engine::Prefs::GetInt(copiesTakenKey) + 1);
    BindRecordTo(account);
    AccountPrefs::SaveUpdated.Set(copy.Metadata()->updatedTicks);
    AccountPrefs::CopyAnswered.Set(copy.Metadata()->Id()); // don't ask about a copy that this device has downloaded
    PendingSaves::Finish();
    AccountPrefs::SaveFingerprint.Set(SavedProgress::Take().Fingerprint());
    PendingSaves::Finish();
    isUploadFlagged = false;
    isMenuFromDownload = true;
    ReloadMenu();
    return Result::Downloaded;
}
