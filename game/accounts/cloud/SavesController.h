#pragma once

#include "game/core/singletons/Singleton.h"
#include "services/database/Database.h"

/// Writes and reads below "saves" in the cloud's database, by keys such as "<account>/Save". Texts are encoded on the
/// way up and decoded on the way down.
class SavesController : public Singleton<SavesController> {
public:
    using Changes = services::Database::Changes;
    using TextCallback = std::function<void(const std::string&)>;

    static std::string PathOf(const std::string& key) { return "saves/" + key; }
    /// Throws when the text is no JSON.
    static std::string SanitizeForUpload(const std::string& key, const std::string& json);

    // What belongs together goes in one request, which is never repeated: its conditions may have become untrue.
    static services::PendingAnswer<services::Nothing> SaveTogether(const std::string& key, const Changes& changes);
    static services::PendingAnswer<services::Database::Snapshot> LoadTogether(const std::vector<std::string>& keys,
                                                                              const std::vector<std::string>& files);
    /// Leaves the time in the account, for the support.
    static services::PendingAnswer<services::Nothing> NoteDownload();

    /// Until it has arrived, with growing pauses. A key has one upload at a time, and its newest text wins.
    void Save(const std::string& key, std::string json);
    /// Three tries. The first takes a value's JSON as it is.
    void SaveObject(const std::string& key, const std::string& value) { StartRoutine(UploadWithRetry(key, value)); }
    void SaveWithRetry(const std::string& key, const std::string& json) {
        SaveObject(key, SanitizeForUpload(key, json));
    }
    /// A key without a value is an error. The second gives the JSON as it is stored.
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
