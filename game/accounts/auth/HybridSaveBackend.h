#pragma once

#include "game/persistence/saves/LocalBackend.h"
#include "services/database/Database.h"

/// Keeps the save files on the device, and mirrors each in the player's account: the one that was stored later wins.
///
/// It mirrors only into the account that the progress here belongs to, and only on the machine whose record the account
/// holds: the files say what was claimed, and the record has the goods. Both are settled by `StorageController` with
/// the player, and the record always goes up first. Without the cloud the device's files count.
class HybridSaveBackend : public SaveBackend, public engine::Subscriber {
public:
    HybridSaveBackend();
    ~HybridSaveBackend() override;

    void Load() override;
    void LoadFile(SaveFile& file) override { local.LoadFile(file); }
    void Save() override { local.Save(); }
    void Delete(SaveFile& file) override;

    using Times = std::map<std::string, std::int64_t>;
    struct Transfers {
        std::vector<std::string> downloads, uploads;
    };
    static Transfers CompareFiles(const Times& localTimes, const Times& remoteTimes, bool forceDownload);

    /// The game was started later on another machine. This run mirrors nothing more.
    inline static engine::Event<> OnSignInConflict;

private:
    /// What the cloud's "meta" holds. The rest of the device's is nobody else's business.
    struct RemoteMeta {
        Times lastSave;
        std::string sessionId;
        std::int64_t sessionStartTime = 0;
        std::optional<int> overrideLocalSave; ///< The support changes it to make a device take the cloud's files.
    };

    void FollowAccount();
    void OnRemoteMeta(const services::Answer<services::Database::Stored>& heard);
    bool CanSync() const { return remote && !isSuperseded; }
    void RequestSync();
    engine::Routine FinishLoading();
    engine::Routine Sync();
    engine::Routine MoveFiles(bool* hasWorked);
    engine::Routine CheckRecordOwner(bool* isOurs, bool* hasWorked);
    engine::Routine Download(std::vector<std::string> names, bool* hasWorked);
    engine::Routine Upload(std::vector<std::string> names, bool* hasWorked);
    std::string PathOf(const std::string& name) const;

    LocalBackend local;
    std::string account;
    services::Database::Listener listener;
    std::optional<RemoteMeta> remote; ///< None while it isn't known.
    services::Database::Stored remoteText;
    const std::string sessionId;
    const std::int64_t sessionStartTime;
    bool hasReceivedMeta = false, isSuperseded = false, isSyncRequested = false;
    engine::RoutineHandle loading, syncing;
};
