#include "game/accounts/cloud/SavesController.h"

#include "game/core/NbGameManager.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/diagnostics/FirebaseLog.h"
#include "game/core/utilities/CallService.h"
#include "game/persistence/transfer/RTDBUtils.h"
#include "services/signin/SignIn.h"

using engine::Routine;
using services::PendingAnswer;
using services::Database;
using services::Nothing;

namespace {

constexpr float keyTimeoutSeconds = 15;
constexpr double retryDelaySeconds = 0.1, longestRetryDelaySeconds = 60;

bool IsSaveBlocked(const std::string& key) {
    if (AssetManager::BlockAllSaves)
        engine::Log::Warning("Save blocked for key {} due to critical asset failure.", key);
    return AssetManager::BlockAllSaves;
}

} // namespace

std::string SavesController::SanitizeForUpload(const std::string& key, const std::string& json) {
    if (json.empty()) return json;
    RTDBUtils::Sanitized sanitized = RTDBUtils::SanitizeJson(json);
    for (const std::string& name : sanitized.replacedKeys)
        engine::Log::Warning("Save file {} had RTDB-unsafe key '{}'. Fuzzed reversibly before upload.", key, name);
    return std::move(sanitized.json);
}

void SavesController::LogErrorToFirebase(const std::string& key, const std::string& error) {
    if (!NbGameManager::settings.saveErrorLogKillswitch)
        FirebaseLog::Warn(fmt::format("Upload error for key {}: {}", key, error));
}

// ---------------------------------------------------------------- several keys in one request

PendingAnswer<Nothing> SavesController::SaveTogether(const std::string& key, const Changes& changes) {
    return services::Ask<Nothing>([&](services::Callback<Nothing> done) {
        if (IsSaveBlocked(key)) return done({std::nullopt, "Saves are blocked", services::Failure::Refused});
        Database::Instance().WriteAll(changes, [key, done](const services::Answer<Nothing>& answer) {
            if (!answer && answer.failure == services::Failure::Refused) LogErrorToFirebase(key, answer.error);
            done(answer);
        });
    });
}

PendingAnswer<Database::Snapshot> SavesController::LoadTogether(const std::vector<std::string>& keys,
                                                                const std::vector<std::string>& files) {
    std::vector<std::string> paths;
    std::ranges::transform(keys, std::back_inserter(paths), &PathOf);
    return services::Ask<Database::Snapshot>([&](auto done) { Database::Instance().ReadAll(paths, files, done); });
}

// ---------------------------------------------------------------- single keys

PendingAnswer<Nothing> SavesController::NoteDownload() {
    const std::string path = PathOf(services::SignIn::Instance().UserId() + "/lastDownloadQuery");
    const std::string nowMs = std::to_string(NbGameManager::GetUtcNowUnixTimestamp(false) * 1000);
    return services::Ask<Nothing>([&](auto done) { Database::Instance().Write(path, nowMs, done); });
}

void SavesController::Save(const std::string& key, std::string json) {
    if (IsSaveBlocked(key)) return;
    pendingSaves[key] = SanitizeForUpload(key, json);
    if (ongoingSaves.insert(key).second) StartRoutine(Drain(key));
}

Routine SavesController::Drain(std::string key) {
    co_await engine::NextFrame(); // if a key is saved several times in a frame, only the last text is uploaded
    double pause = 0;
    while (pendingSaves.contains(key) && !IsSaveBlocked(key)) {
        const std::string json = std::move(pendingSaves.extract(key).mapped()), path = PathOf(key);
        const auto saved = co_await CallService(keyTimeoutSeconds, &Database::Write, path, json);
        if (saved) {
            pause = 0;
            continue;
        }
        if (pause == 0) LogErrorToFirebase(key, saved.error);
        pendingSaves.try_emplace(key, json);
        pause = std::clamp(pause * 2, retryDelaySeconds, longestRetryDelaySeconds);
        co_await engine::RealSeconds(pause);
    }
    ongoingSaves.erase(key);
}

Routine SavesController::UploadWithRetry(std::string key, std::string value) {
    constexpr int attempts = 3;
    const std::string path = PathOf(key);
    for (int attempt = 1; attempt <= attempts; ++attempt) {
        if (attempt > 1) co_await engine::RealSeconds(retryDelaySeconds);
        const auto saved = co_await CallService(keyTimeoutSeconds, &Database::Write, path, value);
        if (saved) co_return;
        LogErrorToFirebase(key, saved.error);
    }
    engine::Log::Error("Giving up on saving {} after {} attempts.", key, attempts);
}

void SavesController::Load(const std::string& key, TextCallback done, TextCallback failed) {
    const auto decode = [done = std::move(done)](const std::string& json) {
        const auto node = nlohmann::ordered_json::parse(json);
        done(node.is_object() ? RTDBUtils::DictionaryToJson(node) : json);
    };
    LoadObject(key, decode, std::move(failed));
}

void SavesController::LoadObject(const std::string& key, TextCallback done, TextCallback failed) {
    if (!failed) failed = [](const std::string& why) { engine::Log::Warning("{}", why); };
    StartRoutine(Read(key, std::move(done), std::move(failed)));
}

Routine SavesController::Read(std::string key, TextCallback done, TextCallback failed) {
    const PendingAnswer<Nothing> noting = NoteDownload();
    const auto noted = co_await WaitAtMost(keyTimeoutSeconds, noting);
    if (!noted) co_return failed(fmt::format("Failed to upload lastDownloadQuery for {}: {}", key, noted.error));
    const std::string path = PathOf(key);
    const auto read = co_await CallService(keyTimeoutSeconds, &Database::Read, path);
    if (!read) failed(read.error);
    else if (!*read.value) failed(key + " Snapshot does not exist");
    else done(**read.value);
}

void SavesController::Delete(const std::string& key) {
    if (NbGameManager::settings.useStorageForSaves) return;
    Database::Instance().Delete(PathOf(key), [key](const services::Answer<Nothing>& answer) {
        if (!answer) engine::Log::Error("Failed to delete {}: {}", key, answer.error);
    });
}
