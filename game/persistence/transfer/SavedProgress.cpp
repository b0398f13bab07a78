/*
 * Collects, checks, replaces and erases everything that a player has. Adopt checks the new
 * progress, finishes waiting saves, writes a backup of the old progress and only then calls
 * Install, so a failure before that leaves the player as they were. Install writes every typed
 * file, replaces the save files and lets ReloadOwners bring the memory in line with the new texts.
 * Erase uses the same path with a fresh record, and afterwards deletes the older copies. The
 * owners register themselves in a shared map, which both Check and ReloadOwners go through.
 */
#include "game/persistence/transfer/SavedProgress.h"

#include "engine/core/Json.h"
#include "engine/platform/Files.h"
#include "engine/platform/Folders.h"
#include "engine/platform/Prefs.h"
#include "game/core/NbGameManager.h"
#include "game/core/utilities/StringUtils.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/Crypto.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/legacy/Legacy.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/saves/LocalBackend.h"
#include "game/persistence/saves/SaveFileManager.h"

#include <nlohmann/json.hpp>
#include <set>

namespace fs = std::filesystem;

namespace {

/// Files can't be deleted in a commit. They get this text instead, which the file layer treats as a missing file.
constexpr const char* noContent = "null";

// `read` tests a text before anything is replaced, and `reload` runs after everything has been.
struct EnrolledOwner {
    std::function<void(std::string_view)> read;
    void (*reload)();
};
std::map<FileType, EnrolledOwner>& Owners() {
    // Created on first use, because owners are registered by static objects in other source files,
    // whose order of construction isn't fixed.
    static std::map<FileType, EnrolledOwner> owners;
    return owners;
}

// Returns the save files that belong to the player and not to the device. The pointers still
// belong to SaveFileManager.
std::vector<SaveFile*> TravellingFiles() {
    std::vector<SaveFile*> travelling;
    for (const auto& file : SaveFileManager::AllFiles())
        if (!file->CacheOnly && file->FileName != SaveFileManager::MetaFile) travelling.push_back(file.get());
    return travelling;
}

// A missing file and an empty object give the same text, so they are stored alike and have the
// same fingerprint.
std::string TextOrNoContent(const SavedProgress& progress, FileType file) {
    const auto text = progress.files.find(file);
    return text == progress.files.end() || text->second == "{}" ? noContent : text->second;
}

/// Returns the quests in which the player has made progress. New quests and running timers don't count, because they
/// change without the player.
std::string QuestsBegun(const std::string& quests) {
    std::string begun;
    const auto all = nlohmann::json::parse(quests, nullptr, false);
    if (!all.is_object() || !all.contains("activeQuests")) return begun;
    // A quest with id 7, progress 3 and no reward taken adds " 7 3 false". Taking the reward
    // changes the text too, and with progress 0 the quest adds nothing.
    for (const auto& quest : all["activeQuests"])
        if (const int progress = quest.value("questProgress", 0); progress > 0)
            begun += fmt::format(" {} {} {}", quest.value("questID", 0), progress, quest.value("redeemed", false));
    return begun;
}

void DemandRecord(const std::string& name, const std::string& json) {
    // Text that can't be parsed isn't an object either, so this one test also catches it, along
    // with "null" and lists.
    if (!nlohmann::json::parse(json, nullptr, false).is_object()) throw std::runtime_error(name + " is damaged");
}

/// The folders are named after dates, so the oldest comes first.
void RemoveOldestReplaced() {
    constexpr std::size_t maxKept = 10;
    std::error_code ignored; // the next call tries again
    std::set<fs::path> folders;
    // The set sorts by name, and since the names begin with the year, its first entry is the
    // oldest.
    for (const auto& entry : fs::directory_iterator(SavedProgress::ReplacedFolder())) folders.insert(entry.path());
    for (; folders.size() > maxKept; folders.erase(folders.begin())) fs::remove_all(*folders.begin(), ignored);
}

/// Stores the current progress as files that only have to be copied back.
void BackUpCurrentFiles() {
    const std::string time = NbGameManager::GetUtcNow(false).Format("%Y-%m-%d_%H-%M-%S");
    fs::path folder = SavedProgress::ReplacedFolder() / time;
    // A second backup within the same second gets "_2" behind the time, the next one "_3", so none
    // is overwritten.
    for (int number = 2; fs::exists(folder); ++number) folder.replace_filename(fmt::format("{}_{}", time, number));

    SavedProgress current = SavedProgress::Take();
    // The record comes from memory, and replaces the text that Take may have read from the disk.
    current.files[FileType::Save] = UserData::Instance()->GetUserDataJson(); // a new player has no file yet
    for (const FileType file : SavedProgress::types)
        engine::WriteFile(folder / FileTypes::FileName(file), FileCipher(file).Encrypt(TextOrNoContent(current, file)));
    // `saveFiles` can be used without a test, because Take always sets it. Older backups are
    // removed only once this one is complete, since a failed write throws first.
    for (const auto& [name, json] : *current.saveFiles) engine::WriteFile(folder / name, LocalBackend::Encode(json));
    RemoveOldestReplaced();
}

} // namespace

// ---------------------------------------------------------------- current progress

bool SavedProgress::IsStored() {
    return !DiskWriter::IsBusy() && !FileSave::HasUnstoredTexts() && !SaveFileManager::HasDirtyFiles() &&
           !engine::Prefs::HasChanges();
}

SavedProgress SavedProgress::Take() {
    SavedProgress progress;
    // A file that doesn't exist gets no entry, which later counts as empty. Typed files are read
    // through FileLoad, but the save files give their current state in memory.
    for (const FileType file : types)
        if (auto text = FileLoad::LoadString(file)) progress.files[file] = std::move(*text);
    progress.saveFiles.emplace();
    for (const SaveFile* file : TravellingFiles()) (*progress.saveFiles)[file->FileName] = file->ToJson();
    return progress;
}

std::string SavedProgress::Fingerprint() const {
    // Without a record this is null and not an object, hence the test before erasing. The parsed
    // form sorts its names, so their order in the file doesn't affect the result.
    auto record = nlohmann::json::parse(TextOrNoContent(*this, FileType::Save));
    for (const char* ofTheDay : {"lastGameOpenInTicks", "easyMatchupsRemaining", "churnTracker", "versionPlayed",
                                 "lastConnectedRegion", "chestUnlocksToday", "nextDailyChestResetTicks"})
        if (record.is_object()) record.erase(ofTheDay);
    // Deals, sales, emote deals and save files aren't part of the value, so a change in them alone
    // doesn't count as progress.
    return StringUtils::Base64(Crypto::KeyFromPassword(record.dump() + TextOrNoContent(*this, FileType::Inventory) +
                                                       TextOrNoContent(*this, FileType::Chests) +
                                                       QuestsBegun(TextOrNoContent(*this, FileType::Quests))));
}

// ---------------------------------------------------------------- progress from outside

bool SavedProgress::IsSaveFileName(const std::string& name) {
    constexpr std::size_t longest = 64;
    // Takes an unsigned char, because std::isalnum is undefined for negative values. Dots and
    // slashes fail, so a name can't lead to another folder.
    const auto isPlain = [](unsigned char letter) { return std::isalnum(letter) != 0 || letter == '_'; };
    if (name.empty() || name.size() > longest || !std::ranges::all_of(name, isPlain)) return false;
    if (name == SaveFileManager::MetaFile || name == "journal" || name == ReplacedFolder().filename()) return false;
    // A name that is already in use here is valid unless its file is only a cache.
    if (SaveFileManager::HasSaveFile(name)) return !SaveFileManager::GetSaveFile(name).CacheOnly;
    // An unknown name must not match any other file in the data folder, which the save file would
    // otherwise overwrite.
    return !fs::exists(engine::Folders::Data() / name);
}

void SavedProgress::Check() const {
    if (!files.contains(FileType::Save)) throw std::runtime_error("the player's record is missing");
    for (const auto& [file, json] : files) {
        DemandRecord(FileTypes::FileName(file), json);
        // The owner's own reader tests the text. A type without an owner is only known to be an
        // object.
        if (const auto owner = Owners().find(file); owner != Owners().end()) owner->second.read(json);
    }
    const std::string& record = files.at(FileType::Save);
    if (!nlohmann::json::parse(record).contains("nickname")) throw std::runtime_error("the record has no nickname");
    // The result is dropped; only the attempt to read the record matters.
    engine::FromJson<UserDataInfo>(record);
    if (!saveFiles) return;
    for (const auto& [name, json] : *saveFiles) {
        if (!IsSaveFileName(name)) throw std::runtime_error("a save file has an invalid name");
        DemandRecord(name, json);
    }
}

void SavedProgress::Adopt() const {
    // Comes first, so that invalid progress is refused before a file or a backup is touched.
    Check();
    PendingSaves::Finish(); // so that the backup contains the latest changes
    BackUpCurrentFiles();
    Install();
}

void SavedProgress::Install() const {
    // Goes through all types and not just the entries in `files`, so that a missing one overwrites
    // what the old player had.
    for (const FileType file : types) FileSave::Save(file, TextOrNoContent(*this, file));
    if (saveFiles) {
        // Emptied first, because a save file that the new progress doesn't mention would otherwise
        // keep the old player's data.
        for (SaveFile* file : TravellingFiles()) file->ReplaceWithJson("{}");
        for (const auto& [name, json] : *saveFiles) SaveFileManager::GetSaveFile(name).ReplaceWithJson(json);
    }
    // Last, because the owners read the new texts, and a mix of old and new files would give them
    // goods without the matching claims.
    ReloadOwners();
}

void SavedProgress::Erase() {
    PendingSaves::Finish();
    SavedProgress newcomer{{{FileType::Save, engine::ToJson(UserDataInfo::ForNewPlayer())}}};
    // Set but empty, so that Install clears the save files; unset, it would leave them alone.
    newcomer.saveFiles.emplace();
    newcomer.Install();
    // The older copies below are deleted only after the new player is on the disk. If that fails,
    // they are still there.
    if (!PendingSaves::Finish()) throw std::runtime_error("the disk can't be written");

    // Each file can have a previous copy beside it. If it stayed, a damaged new file could bring
    // the old player back.
    for (const FileType file : types) engine::RemoveFile(engine::PreviousPath(FileTypes::Path(file)));
    for (const SaveFile* file : TravellingFiles())
        engine::RemoveFile(engine::PreviousPath(engine::Folders::Data() / file->FileName));
    // The match history isn't among the travelling types, so Install hasn't touched it.
    DiskWriter::Delete(FileTypes::Path(FileType::History));
    Legacy::DeleteEarlyFiles();
    fs::remove_all(ReplacedFolder());
}

fs::path SavedProgress::ReplacedFolder() { return engine::Folders::Data() / "replaced"; }

// ---------------------------------------------------------------- the owners

void SavedProgress::Owner::Register(FileType file, std::function<void(std::string_view)> read, void (*reload)()) {
    // A second registration for the same file replaces the first.
    Owners()[file] = {std::move(read), reload};
}

void SavedProgress::ReloadOwners() {
    // Outside the try block, so if the record can't be loaded, no owner is reloaded and the event
    // isn't raised. A failing owner, by contrast, is logged and the rest go on.
    UserData::Instance()->LoadUserData();
    for (const auto& [file, owner] : Owners()) {
        try {
            owner.reload();
        } catch (...) { // the other owners must not keep the old player's data
            engine::Log::CurrentException(FileTypes::FileName(file));
        }
    }
    OnReplaced();
}
