#pragma once

#include "game/persistence/transfer/SavedProgress.h"
#include "services/database/Database.h"

/// What is known about a copy of a player's progress in the cloud.
struct FileMetadata {
    std::int64_t updatedTicks = 0;
    std::string kcid;           ///< The device that last uploaded or downloaded it.
    std::string model, machine; ///< The device's model and name.
    std::string player;         ///< The player's id in the record. Empty in copies from older versions.
    int trophies = 0;
    std::vector<std::string> saveFiles;

    /// Returns an id that changes after each upload, and after another device has downloaded the copy.
    std::string Id() const { return fmt::format("{} {}", updatedTicks, kcid); }
};

/// An account's progress in the cloud, as found by a single read. It is stored in these places:
///
///     saves/<account>/Save, Inventory, ..., Metadata    in the database, as JSON; not with `UseStorageForSaves`
///     <account>/gde.save, players.save, ...             in the file storage, encrypted; formerly "<account>_gde.save"
///     saves/<account>/PrefData, ...                     the save files, in the database only
///
/// Everything except the save files is read from the first of these places that contains a record.
class CloudCopy {
public:
    using Changes = services::Database::Changes;
    using Snapshot = services::Database::Snapshot;

    enum class Extent { Metadata, Whole };
    static services::PendingAnswer<Snapshot> Read(const std::string& account, Extent extent);
    CloudCopy(std::string account, Snapshot read);

    /// Returns nothing if the account has no copy.
    const std::optional<FileMetadata>& Metadata() const { return metadata; }
    bool IsInDatabase() const { return source == Source::Database; }
    /// Returns the progress in the copy. Requires a read with `Extent::Whole`. Throws if the copy is damaged.
    SavedProgress Progress() const;

    /// Returns the write that replaces the account's copy with this progress, and names this device as its source.
    /// Leaves out `files` that are the same in `present`, the progress that the copy already contains.
    static Changes Replacement(const std::string& account, const SavedProgress& progress, const SavedProgress& present,
                               std::int64_t updatedTicks);
    /// Returns the write that marks the copy as downloaded by this device, if it is still the one that was read.
    Changes Stamp() const;
    /// Makes the write fail if another device has changed or downloaded the copy since it was read.
    void MakeCondition(Changes& changes) const;

    static std::string ThisDevice();
    static std::string PathOfFile(const std::string& account, FileType file);

private:
    enum class Source { None, Database, Folder, OldestFiles };
    const std::optional<services::CloudFile>& File(FileType file, Source from) const;

    std::string account;
    Snapshot read;
    Source source = Source::None;
    std::optional<FileMetadata> metadata;
};
