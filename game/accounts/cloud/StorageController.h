#pragma once

#include "game/accounts/cloud/CloudCopy.h"
#include "game/core/singletons/Singleton.h"

/// Keeps the copy in the player's account up to date, one transfer at a time and none during a match. Where both sides
/// may hold progress that the other lacks, it stops until the player has chosen.
class StorageController : public Singleton<StorageController> {
public:
    /// From now on, beginning with a look at its copy.
    void Follow(const std::string& account);
    /// Whatever is under way is forgotten.
    void Stop();
    /// For testers. A write that has left may still arrive.
    void CancelOperation();
    bool IsFollowing() const { return !account.empty(); }

    void FlagAllUploads() { isUploadFlagged = true; }
    /// Without the usual rest between two.
    void UploadAtOnce() {
        FlagAllUploads();
        pausedUntil = 0;
    }
    /// Looks whether another machine has played on meanwhile.
    void Recheck() { isRecheckFlagged = true; }
    /// Nothing is under way or waiting to be.
    bool IsIdle() const { return !work.IsRunning() && (conflict || (!isUploadFlagged && !isRecheckFlagged)); }
    bool IsDownloading() const { return isDownloading; }
    /// It knows whether the account's copy is a newer one.
    bool HasCheckedCloud() const { return hasCheckedCloud; }
    /// The account has the record as it is now. Never during a match, when nothing of it moves.
    bool IsRecordSent() const;

    struct Conflict {
        enum class Kind {
            OtherPlayer,  ///< The account holds another player's progress.
            OtherAccount, ///< It holds none, and the progress here belonged to another account.
            NewerCopy,    ///< Another machine has played on.
            OtherDevice,  ///< Another machine has taken the copy.
        };
        Kind kind;
        FileMetadata copy;
        bool isPostponed = false; ///< Until the menu opens again.
    };
    const std::optional<Conflict>& OpenConflict() const { return conflict; }
    // The player's answers.
    void KeepLocal();
    void KeepCloud();
    void Postpone();
    void ResumeConflict();
    engine::Event<> onLocalChosen; ///< Over a copy that he was shown.

    enum class Result { Uploaded, Downloaded, Unchanged, Conflict, Postponed, Failed, DownloadFailed, Damaged };
    engine::Event<Result> onResult;
    /// For testers: what the last copy that came down held.
    const std::string& LastDownload() const { return lastDownload; }

    /// Their backend brings them to the account by itself then, also between two copies.
    static bool AreSaveFilesMirrored();

    /// The menu has opened.
    void OnMenu();
    static void ReloadMenu();

    float idleRecheckTime = 1800, idleRecheckTimer = idleRecheckTime; ///< Seconds without a touch.
    std::int64_t recheckTimeTicks = 3'058'254'273;                    ///< Away from the screen.

    void OnCreate() override;
    void OnUpdate() override;
    void OnAppPause(bool paused) override;

private:
    void UpdateIdleTimer();
    std::optional<Conflict::Kind> FindConflict(const CloudCopy& copy) const;
    bool IsUnchangedSinceTransfer() const;

    engine::Routine Synchronize();
    /// Only onto the copy that was checked, if there is one.
    engine::Routine Upload(std::optional<CloudCopy> checked, std::int64_t laterThanTicks);
    engine::Routine Download();
    Result ApplyCopy(const CloudCopy& copy);
    void RetryLater(const char* task, services::Failure failure, const std::string& error);

    std::string account, lastDownload;
    std::optional<Conflict> conflict;
    engine::RoutineHandle work;
    bool isUploadFlagged = false, isRecheckFlagged = false, hasCheckedCloud = false;
    bool isDownloading = false, isMenuFromDownload = false;
    double beganAt = 0, pausedUntil = 0, pauseSeconds = 0;
    std::optional<std::int64_t> pauseTimestamp;
};
