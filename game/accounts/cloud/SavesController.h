#pragma once

#include "game/core/singletons/Singleton.h"
#include "services/database/Database.h"

/// Reads and writes below "saves" in the cloud's database, by keys such as "<account>/Save".
class SavesController : public Singleton<SavesController> {
public:
    using Changes = services::Database::Changes;
    using TextCallback = std::function<void(const std::string&)>;

    static std::string PathOf(const std::string& key) { return "saves/" + key; }
    /// Throws if the text can't be parsed, unless it is empty.
    static std::string SanitizeForUpload(const std::string& key, const std::string& json);

    // These send everything in one request, so that it stays consistent. They never repeat a request.
    static services::PendingAnswer<services::Nothing> SaveTogether(const std::string& key, const Changes& changes);
    static services::PendingAnswer<services::Database::Snapshot> LoadTogether(const std::vector<std::string>& keys,
                                                                              const std::vector<std::string>& files);
    /// Call this before a download. Stores the current time in the account.
    static services::PendingAnswer<services::Nothing> NoteDownload();

    /// Uploads the text. If that fails, retries with growing pauses. Each key has one upload at a time, and the newest
    /// text wins.
    void Save(const std::string& key, std::string json);
    /// These two try up to three times. `SaveObject` uploads the JSON as it is.
    void SaveObject(const std::string& key, const std::string& value) { StartRoutine(UploadWithRetry(key, value)); }
    void SaveWithRetry(const std::string& key, const std::string& json) {
        SaveObject(key, SanitizeForUpload(key, json));
    }
    /// These two fail if the key has no value. `LoadObject` returns the JSON as it is stored.
    void Load(const std::string& key, TextCallback done, TextCallback failed = {});
    void LoadObject(const std::string& key, TextCallback done, TextCallback failed = {});
    static void Delete(const std::string& key);

private:
    static void LogErrorToFirebase(const std::string& key, const std::string& error);
    engine::Routine Drain(std::string key);
    engine::Routine UploadWithRetry(std::string key, std::string value);
    engine::Routine Read(std::string key, TextCallback done, TextCallback failed);

    std::map<std::string, std::string> pendingSaves;
    std::set<std::string> ongoingSaves;
};
