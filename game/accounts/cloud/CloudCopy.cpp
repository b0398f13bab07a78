#include "game/accounts/cloud/CloudCopy.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "game/accounts/cloud/SavesController.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/record/UserDataInfo.h"
#include "game/persistence/record/fields/IdentityFields.h"
#include "game/persistence/transfer/RTDBUtils.h"
#include "services/device/Device.h"

#include <charconv>

using services::CloudFile;

namespace {

using CloudJson = nlohmann::ordered_json;

// Positions in `Snapshot::nodes`. `Snapshot::files` contains two entries for each file that is read: the one in the
// account's folder, and the one with the oldest kind of name.
enum ReadNode { metadataNode, nicknameNode, accountNode };

std::string NodeOf(const std::string& account, std::string_view name) {
    return SavesController::PathOf(fmt::format("{}/{}", account, name));
}

/// Returns the number at the beginning of the text, or 0 if there is none from 0 to `most`.
template <class T> T NumberIn(const std::string& text, T most) {
    T number = 0;
    std::from_chars(text.data(), text.data() + text.size(), number);
    return number >= 0 && number <= most ? number : 0;
}

CloudFile::Facts FactsIn(const services::Database::Stored& node) {
    CloudFile::Facts facts;
    const CloudJson all = CloudJson::parse(node.value_or("{}"), nullptr, false);
    if (!all.is_object()) return facts;
    for (const auto& [name, value] : all.items())
        if (value.is_string()) facts[name] = value;
    const CloudJson::json_pointer time("/Timestamps/Save");
    if (all.contains(time) && all[time].is_string()) facts["updated"] = all[time];
    return facts;
}

FileMetadata MetadataIn(CloudFile::Facts facts) {
    FileMetadata metadata{NumberIn(facts["updated"], engine::DateTime::Of(9999, 1, 1).ticks),
                          facts["kcid"],
                          facts["model"],
                          facts["machine"],
                          facts["player"],
                          NumberIn(facts["trophies"], std::numeric_limits<int>::max())};
    for (const std::string_view name : engine::text::Split(facts["saveFiles"], ','))
        if (!name.empty()) metadata.saveFiles.emplace_back(name);
    return metadata;
}

} // namespace

std::string CloudCopy::ThisDevice() { return services::Device::InstallationId(); }

std::string CloudCopy::PathOfFile(const std::string& account, FileType file) {
    return account + '/' + FileTypes::FileName(file);
}

// ---------------------------------------------------------------- reading

services::PendingAnswer<CloudCopy::Snapshot> CloudCopy::Read(const std::string& account, Extent extent) {
    std::vector<std::string> keys{account + "/Metadata", account + "/Save/nickname"}, files;
    if (extent == Extent::Whole) keys.push_back(account);
    for (const FileType file : SavedProgress::types) {
        if (extent != Extent::Whole && file != FileType::Save) continue;
        files.push_back(PathOfFile(account, file));
        files.push_back(account + '_' + FileTypes::FileName(file));
    }
    return SavesController::LoadTogether(keys, files);
}

const std::optional<CloudFile>& CloudCopy::File(FileType file, Source from) const {
    const auto place = std::ranges::find(SavedProgress::types, file) - std::begin(SavedProgress::types);
    return read.files.at(2 * place + (from == Source::OldestFiles ? 1 : 0));
}

CloudCopy::CloudCopy(std::string accountId, Snapshot snapshot)
    : account(std::move(accountId)), read(std::move(snapshot)) {
    if (!NbGameManager::settings.useStorageForSaves && (read.nodes.at(metadataNode) || read.nodes.at(nicknameNode))) {
        source = Source::Database;
        metadata = MetadataIn(FactsIn(read.nodes[metadataNode]));
        return;
    }
    for (const Source place : {Source::Folder, Source::OldestFiles}) {
        const std::optional<CloudFile>& record = File(FileType::Save, place);
        if (!record) continue;
        source = place;
        metadata = MetadataIn(record->facts);
        if (metadata->updatedTicks == 0)
            metadata->updatedTicks = engine::DateTime::FromUnix(static_cast<double>(record->updatedMs) / 1000).ticks;
        return;
    }
}

SavedProgress CloudCopy::Progress() const {
    const CloudJson nodes = CloudJson::parse(read.nodes.at(accountNode).value_or("{}"));
    SavedProgress progress;
    for (const FileType file : SavedProgress::types) {
        const std::string name(engine::NameOf(file));
        if (source == Source::Database) {
            if (nodes.contains(name)) progress.files[file] = RTDBUtils::DictionaryToJson(nodes[name]);
        } else if (const auto& stored = File(file, source)) {
            progress.files[file] = FileCipher(file).DecryptJson(stored->bytes);
        }
    }
    std::vector<std::string> names = metadata.value().saveFiles;
    // In hybrid mode, older versions left the save files out of this list. Then use the list of the mirrored files.
    const CloudJson::json_pointer mirrored("/meta/lastSave");
    if (names.empty() && nodes.contains(mirrored))
        for (const auto& [name, time] : nodes[mirrored].items()) names.push_back(name);
    std::map<std::string, std::string> saveFiles;
    for (const std::string& name : names)
        if (nodes.contains(name)) saveFiles[name] = RTDBUtils::DictionaryToJson(nodes[name]);
    if (!saveFiles.empty()) progress.saveFiles = std::move(saveFiles); // otherwise the player keeps the current ones
    progress.Check();
    return progress;
}

// ---------------------------------------------------------------- writing

CloudCopy::Changes CloudCopy::Replacement(const std::string& account, const SavedProgress& progress,
                                          const SavedProgress& present, std::int64_t updatedTicks) {
    // If the database isn't used, remove its copy, or it would reappear when the setting is turned off.
    const bool usesDatabase = !NbGameManager::settings.useStorageForSaves;
    const auto record = engine::FromJson<UserDataInfo>(progress.files.at(FileType::Save));
    const std::string time = std::to_string(updatedTicks);
    CloudFile::Facts facts{{"trophies", std::to_string(record.TotalTrophies())},
                           {"kcid", ThisDevice()},
                           {"model", services::Device::Model()},
                           {"machine", services::Device::Name()},
                           {"player", record.identity.photonId}};
    Changes changes;
    if (progress.saveFiles) {
        for (const auto& [name, json] : *progress.saveFiles) {
            if (json == "{}") continue;
            changes.Set(NodeOf(account, name), SavesController::SanitizeForUpload(name, json));
            facts["saveFiles"] += name + ',';
        }
    }
    CloudJson metadata(facts);
    facts["updated"] = time;
    for (const FileType file : SavedProgress::types) {
        const std::string name(engine::NameOf(file));
        const auto text = progress.files.find(file);
        if (text == progress.files.end()) {
            changes.Remove(NodeOf(account, name)).RemoveFile(PathOfFile(account, file));
            continue;
        }
        metadata["Timestamps"][name] = time;
        const auto there = present.files.find(file);
        const bool isThere = there != present.files.end() && there->second == text->second;
        if (isThere && file != FileType::Save) continue; // the record's file also contains the new facts
        changes.Upload(PathOfFile(account, file), FileCipher(file).Encrypt(text->second),
                       file == FileType::Save ? facts : CloudFile::Facts());
        changes.Set(NodeOf(account, name),
                    usesDatabase ? SavesController::SanitizeForUpload(name, text->second) : "null");
    }
    const std::string text = metadata.dump(-1, ' ', false, CloudJson::error_handler_t::replace);
    return changes.Set(NodeOf(account, "Metadata"), usesDatabase ? text : "null");
}

void CloudCopy::MakeCondition(Changes& changes) const {
    const std::optional<CloudFile>& record = File(FileType::Save, Source::Folder);
    changes.Expect(NodeOf(account, "Metadata"), read.nodes.at(metadataNode));
    changes.ExpectFacts(PathOfFile(account, FileType::Save), record ? std::optional(record->facts) : std::nullopt);
}

CloudCopy::Changes CloudCopy::Stamp() const {
    const CloudFile::Facts device{
        {"kcid", ThisDevice()}, {"model", services::Device::Model()}, {"machine", services::Device::Name()}};
    Changes changes;
    MakeCondition(changes);
    if (source == Source::Database || read.nodes.at(metadataNode))
        for (const auto& [name, value] : device)
            changes.Set(NodeOf(account, "Metadata/" + name), engine::ToJson(value));
    if (File(FileType::Save, Source::Folder)) changes.AddFacts(PathOfFile(account, FileType::Save), device);
    if (source == Source::OldestFiles) changes.AddFacts(account + '_' + FileTypes::FileName(FileType::Save), device);
    return changes;
}
