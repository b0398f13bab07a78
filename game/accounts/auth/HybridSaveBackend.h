#pragma once

#include "game/persistence/saves/LocalBackend.h"
#include "services/database/Database.h"

/// Keeps the save files on the device, and mirrors them in the player's account. Usually, the version that was saved
/// later wins.
///
/// It only mirrors into the account that the progress on this device belongs to, and only on the device whose record
/// the account contains: the files say which rewards were claimed, and the record contains the rewards. If the device
/// and the account have different progress, `StorageController` settles which to keep. The files are never uploaded
/// before the record. Without a connection to the cloud, the device's files are used.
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

    /// Raised when a later run on another device begins to mirror. This run then stops mirroring.
    inline static engine::Event<> OnSignInConflict;

private:
    /// The content of "meta" in the cloud. The rest of the device's "meta" stays on the device.
    struct RemoteMeta {
        Times lastSave;
        std::string sessionId;
        std::int64_t sessionStartTime = 0;
        /// The support team changes this to make a device download the cloud's files.
        std::optional<int> overrideLocalSave;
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
    std::optional<RemoteMeta> remote; ///< Unset until it is known.
    services::Database::Stored remoteText;
    const std::string sessionId;
    const std::int64_t sessionStartTime;
    bool hasReceivedMeta = false, isSuperseded = false, isSyncRequested = false;
    engine::RoutineHandle loading, syncing;
};
