#pragma once

#include "game/accounts/cloud/CloudCopy.h"
#include "game/core/singletons/Singleton.h"

/// Keeps the copy in the player's account up to date between matches. If both the device and the account may contain
/// progress that the other lacks, it waits until the player has chosen.
class StorageController : public Singleton<StorageController> {
public:
    /// Starts to keep the account's copy up to date, beginning with a check of the copy.
    void Follow(const std::string& account);
    /// Cancels all transfers and stops.
    void Stop();
    /// For testers: cancels the running transfer. A write that has already been sent may still arrive.
    void CancelOperation();
    bool IsFollowing() const { return !account.empty(); }

    void FlagAllUploads() { isUploadFlagged = true; }
    /// Uploads without the usual pause between two uploads.
    void UploadAtOnce() {
        FlagAllUploads();
        pausedUntil = 0;
    }
    /// Checks whether another device has uploaded newer progress.
    void Recheck() { isRecheckFlagged = true; }
    /// Returns whether no transfer is running or due. While a conflict is open, none is due until the player answers.
    bool IsIdle() const { return !work.IsRunning() && (conflict || (!isUploadFlagged && !isRecheckFlagged)); }
    /// Returns whether transfers are paused, for example after the server has refused one.
    bool IsPaused() const { return engine::Time::Real() < pausedUntil; }
    bool IsDownloading() const { return isDownloading; }
    /// Returns whether the account's copy has been checked since the sign-in.
    bool HasCheckedCloud() const { return hasCheckedCloud; }
    /// Returns whether the progress is unchanged since its last transfer. Always false during a match.
    bool IsRecordSent() const;

    struct Conflict {
        enum class Kind {
            OtherPlayer, ///< The account contains another player's progress.
            /// The account is empty, and the progress on this device belonged to another account.
            OtherAccount,
            NewerCopy,   ///< The account's copy may be newer than the progress on this device.
            OtherDevice, ///< Another device was the last to upload or download the copy.
        };
        Kind kind;
        FileMetadata copy;
        bool isPostponed = false; ///< If true, the player isn't asked before `ResumeConflict`.
    };
    const std::optional<Conflict>& OpenConflict() const { return conflict; }
    // The player's answers:
    void KeepLocal();
    void KeepCloud();
    void Postpone();
    /// Lets the player be asked again after `Postpone`.
    void ResumeConflict();
    /// Raised when the player keeps the local progress instead of a copy that they were shown.
    engine::Event<> onLocalChosen;

    enum class Result { Uploaded, Downloaded, Unchanged, Conflict, Postponed, Failed, DownloadFailed, Damaged };
    engine::Event<Result> onResult;
    /// For testers: describes the last download.
    const std::string& LastDownload() const { return lastDownload; }

    /// Returns whether the save files have their own backend, which mirrors them in the account.
    static bool AreSaveFilesMirrored();

    /// Called when the menu has opened.
    void OnMenu();
    static void ReloadMenu();

    /// The copy is checked again at the first touch after `idleRecheckTime` seconds without any, and after
    /// `recheckTimeTicks` in the background.
    float idleRecheckTime = 1800, idleRecheckTimer = idleRecheckTime;
    std::int64_t recheckTimeTicks = 3'058'254'273;

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppPause(bool paused) override;

private:
    void UpdateIdleTimer();
    std::optional<Conflict::Kind> FindConflict(const CloudCopy& copy) const;
    bool IsUnchangedSinceTransfer() const;

    engine::Routine Synchronize();
    /// Only replaces exactly the copy that was checked.
    engine::Routine Upload(CloudCopy checked, std::int64_t laterThanTicks);
    engine::Routine Download(bool mayRepeat = true);
    Result ApplyCopy(const CloudCopy& copy);
    void RetryLater(const char* task, services::Failure failure, const std::string& error);

    std::string account, lastDownload;
    std::optional<Conflict> conflict;
    SavedProgress sent; ///< The last upload.
    std::string sentId; ///< `FileMetadata::Id` of the copy that contains `sent`.
    engine::RoutineHandle work;
    bool isUploadFlagged = false, isRecheckFlagged = false, hasCheckedCloud = false;
    bool isDownloading = false, isMenuFromDownload = false;
    double beganAt = 0, pausedUntil = 0, pauseSeconds = 0;
    std::optional<std::int64_t> pauseTimestamp;
};
