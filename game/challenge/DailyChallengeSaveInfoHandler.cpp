/*
 * Stores the daily challenge record as one entry of a save file, and moves records from older
 * encrypted files into it. Saving and loading go through `SaveFileManager`, and only log an error
 * until the saves are loaded. An import decrypts the old file, reads its record, saves that and
 * waits for the write before it deletes anything. Files without a readable record are set aside
 * instead.
 */
#include "game/challenge/DailyChallengeSaveInfoHandler.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/platform/Files.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/FileCipher.h"
#include "game/persistence/files/StoredText.h"
#include "game/persistence/saves/SaveFileManager.h"

namespace {

// The save file holds the record under `Key`, so `Load` reads this wrapper and returns only its
// member.
struct ChallengeSaveFile {
    std::optional<DailyChallengeUserInfo> record;

    void Describe(engine::Fields& f) { f(DailyChallengeSaveInfoHandler::Key, record); }
};

/// Skips values that can't be read, and reports them together. Throws if the whole text has the wrong type.
template <class T> T LoadPlayerDataUsingJson(const std::string& json) {
    std::string errors;
    T read = engine::FromJsonLeniently<T>(json, [&](const std::string& path, const char* why) {
        // An empty path means the text as a whole. Throwing here keeps a default record from
        // passing for a loaded one, while a single bad value only costs that value.
        if (path.empty()) throw std::invalid_argument(why);
        errors += fmt::format("_{} for: {}", why, path);
    });
    if (!errors.empty()) FirebaseLog::Error("error while loading player data : " + errors);
    return read;
}

bool AreSavesLoadedTo(const char* action) {
    if (SaveFileManager::LoadedStatus() == LoadStatus::Loaded) return true;
    engine::Log::Error("Trying to {} daily challenge data way too early!", action);
    return false;
}

} // namespace

void DailyChallengeSaveInfoHandler::Save(const DailyChallengeUserInfo& record) {
    if (AreSavesLoadedTo("save")) SaveFileManager::Set(Key, record, FileName);
}

std::optional<DailyChallengeUserInfo> DailyChallengeSaveInfoHandler::Load() {
    // The order matters: the file is only looked up once the saves are known to be loaded.
    if (!AreSavesLoadedTo("load") || !SaveFileManager::HasSaveFile(FileName)) return std::nullopt;
    return LoadPlayerDataUsingJson<ChallengeSaveFile>(SaveFileManager::GetSaveFile(FileName).ToJson()).record;
}

std::filesystem::path DailyChallengeSaveInfoHandler::GetModifiedFilePath() {
    // `+=` extends the last part of the path without a separator, so a save path ending in "a/b"
    // becomes "a/bDailyChallengeUserInfonew".
    return FileTypes::Path(FileType::Save) += "DailyChallengeUserInfonew";
}

std::filesystem::path DailyChallengeSaveInfoHandler::GetOldModifiedFilePath() {
    return FileTypes::Path(FileType::Save) += "new";
}

bool DailyChallengeSaveInfoHandler::MoveIntoSaves(const std::filesystem::path& path) {
    if (!AreSavesLoadedTo("save")) return false;
    try {
        // No record means that the files were missing or have been set aside. Nothing is saved
        // then, and the import counts as done.
        if (const auto record = LoadOldFile(path)) {
            Save(*record);
            // As long as the write isn't confirmed, the old file may be the only copy on disk, so
            // it stays for the next attempt.
            if (!PendingSaves::Finish()) return false;
        }
        // Deletes the previous copy first. If a crash left only that copy, it would be read instead of the file.
        engine::RemoveFile(engine::PreviousPath(path));
        engine::RemoveFile(path);
        return true;
    } catch (const std::exception& failure) {
        engine::Log::Error("The old file of the daily challenge stays where it is: {}", failure.what());
        return false;
    }
}

std::optional<DailyChallengeUserInfo> DailyChallengeSaveInfoHandler::LoadOldFile(const std::filesystem::path& path) {
    std::optional<DailyChallengeUserInfo> record;
    // Assigns `record` as its last fallible step, so a text that can't be decrypted or parsed
    // leaves it as it was.
    const auto decode = [&record, cipher = FileCipher(FileType::Save)](const std::string& bytes) {
        std::string json = cipher.DecryptJson(bytes);
        engine::Log::Warning("Setting User data from JSON starting with {}", json.substr(0, 100));
        record = LoadPlayerDataUsingJson<std::optional<DailyChallengeUserInfo>>(json);
        return json;
    };
    if (StoredText::Read(path, decode, StoredText::Contents::Bookkeeping).status == StoredText::Status::Missing)
        engine::Log::Info("DailyChallengeUserInfo saved data not found.");
    // A missing file gets past this line too. The loop below then finds nothing to move, and the
    // result is empty. If it throws, `MoveIntoSaves` catches that and returns false.
    if (record) return record;

    // None of the files that still exist contained a readable record. Sets them aside instead of deleting them.
    for (const std::filesystem::path& file : {path, engine::PreviousPath(path)})
        if (std::filesystem::exists(file) && engine::MoveAside(file).empty())
            throw std::runtime_error("it can neither be read nor moved aside");
    return std::nullopt;
}
