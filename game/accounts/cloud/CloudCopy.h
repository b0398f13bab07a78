#pragma once

#include "game/persistence/transfer/SavedProgress.h"
#include "services/database/Database.h"

/// What a copy in the cloud says about itself.
struct FileMetadata {
    std::int64_t updatedTicks = 0;
    std::string kcid;           ///< The device that wrote or took it last.
    std::string model, machine; ///< What it is, and its name.
    std::string player;         ///< The id in its record. Empty in the copies of older versions.
    int trophies = 0;
    std::vector<std::string> saveFiles;

    /// Another one after each upload, and after another device has taken the copy.
    std::string Id() const { return fmt::format("{} {}", updatedTicks, kcid); }
};

/// An account's progress in the cloud, as one read has found it. It lies there twice:
///
///     saves/<account>/Save, Inventory, ..., Metadata    in the database, as JSON; not with `UseStorageForSaves`
///     <account>/gde.save, players.save, ...             in the file storage, encrypted; once "<account>_gde.save"
///     saves/<account>/PrefData, ...                     the save files, in the database only
///
/// All of it is read from the first of these places that has a record, never partly from another.
class CloudCopy {
public:
    using Changes = services::Database::Changes;
    using Snapshot = services::Database::Snapshot;

    enum class Extent { Metadata, Whole };
    static services::PendingAnswer<Snapshot> Read(const std::string& account, Extent extent);
    CloudCopy(std::string account, Snapshot read);

    /// None: the account has no copy.
    const std::optional<FileMetadata>& Metadata() const { return metadata; }
    /// Of a whole read. Throws when it is damaged.
    SavedProgress Progress() const;

    /// The write that replaces the account's copy by this progress, in this device's name.
    static Changes Replacement(const std::string& account, const SavedProgress& progress, std::int64_t updatedTicks);
    /// The write that puts this device's name on the copy, if it still is the one that was read.
    Changes Stamp() const;
    /// The write happens only if nobody has written or taken the copy since it was read.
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
