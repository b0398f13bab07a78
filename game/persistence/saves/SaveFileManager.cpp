/*
 * Loads the save files through a backend and stores their changes, one save at a time.
 * `UseBackend` resets the state to `NotLoaded`, the next update starts loading, and an event of
 * the backend or the time limit ends it. `StartSaving` leads to `Save`, which updates the meta
 * file, packs the subfiles and calls the backend; `saving` then blocks further saves until `Saved`
 * or `SaveFailed` runs. The files, the backend and the configuration are static, whereas the
 * progress of loading and saving belongs to the manager instance.
 */
#include "game/persistence/saves/SaveFileManager.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"
#include "game/core/settings/RemoteConfig.h"
#include "game/persistence/PendingSaves.h"
#include "game/persistence/files/DiskWriter.h"
#include "game/persistence/saves/LocalBackend.h"
#include "services/attribution/Attribution.h"
#include "services/signin/SignIn.h"

#include <cerrno>
#include <cstring>

using engine::Clock;

namespace {

const engine::Registered<SaveFileManager> registeredSaveFileManager;

constexpr double secondsBetweenSaves = 1; // a value that changes in every frame must not keep the disk busy
constexpr double secondsUntilRetry = 5;
constexpr double longestLoadSeconds = 30;

// These two outlive the manager.
auto& files = *new std::vector<std::unique_ptr<SaveFile>>;
auto& backend = *new std::unique_ptr<SaveBackend>;
std::map<std::string, int> allowedOps; ///< The files that can be used during loading.
SaveConfig config;
bool configLocked = false;
bool hasAlertedOfSave = false; ///< A failed save is retried many times, and a single alert is enough.

void AlertOfFailure(const char* attempt, std::string_view reason, const std::string& extraInfo) {
    const std::string what = fmt::format("User failed to {} just now, reason: {}\n{}", attempt, reason, extraInfo);
    // The callback owns a copy of the text, because the device ID may arrive after this function
    // has returned.
    services::Attribution::Instance().GetDeviceId([what](const services::Answer<std::string>& device) {
        NbNetworkUtils::YeetMessageToAlertsChannel(
            fmt::format("{}\nKCID:{}\nUID:{}", what, device.value.value_or(""), services::SignIn::Instance().UserId()));
    });
}

SaveFile* Find(const std::string& fileName) {
    for (const auto& file : files)
        if (file->FileName == fileName) return file.get();
    return nullptr;
}

SaveFile& Meta() { return SaveFileManager::GetSaveFile(SaveFileManager::MetaFile); }

void TakePublishedConfig() {
    const std::string& published = NbGameManager::settings.saveConfig;
    if (!published.empty()) SaveFileManager::SetConfig(published);
}
const engine::PermanentSubscription followsPublishedConfig(RemoteConfig::onApplied, &TakePublishedConfig);

} // namespace

engine::Event<> SaveFileManager::OnDataSaved;
engine::Event<> SaveFileManager::onDataLoaded;

void SaveConfig::Describe(engine::Fields& f) { f("saveEndpoint", saveEndpoint)("mode", mode); }

// ---------------------------------------------------------------- configuration and loading

const SaveConfig& SaveFileManager::Config() { return config; }

void SaveFileManager::SetConfig(const std::string& configJson, bool lockConfig) {
    // Once locked, the configuration ignores later calls, including those for published settings.
    // Only a configuration that could be parsed sets the lock.
    if (configLocked) return;
    try {
        auto parsed = engine::FromJson<SaveConfig>(configJson);
        std::string_view endpoint = engine::text::Trim(parsed.saveEndpoint);
        while (endpoint.starts_with('/')) endpoint.remove_prefix(1);
        while (endpoint.ends_with('/')) endpoint.remove_suffix(1);
        // `endpoint` points into the string that is replaced here, so the copy has to be made
        // first. For example, "//saves/" becomes "saves".
        parsed.saveEndpoint = std::string(endpoint);
        // This doesn't replace the backend in use. A new mode takes effect with the next
        // `UseConfiguredBackend`.
        config = std::move(parsed);
        configLocked = lockConfig;
        // The configuration itself isn't logged, because it contains an address.
        engine::Log::Info("The saves have a new configuration.");
    } catch (const std::exception& failure) {
        engine::Log::Error("Error deserializing save config: {}", failure.what());
    }
}

void SaveFileManager::UseConfiguredBackend() {
    if (config.mode == SaveMode::ReadOnly) UseBackend(std::make_unique<ReadOnlyBackend>());
    else UseBackend(std::make_unique<LocalBackend>());
}

void SaveFileManager::UseBackend(std::unique_ptr<SaveBackend> newBackend) {
    SaveFileManager* manager = Instance();
    DiskWriter::Finish(); // so that the old backend gets the result of its last save
    backend = std::move(newBackend);
    backend->OnLoadSuccess.Subscribe(manager, &SaveFileManager::Loaded);
    backend->OnLoadFail.Subscribe(manager, &SaveFileManager::LoadFailed);
    backend->OnSaveSuccess.Subscribe(manager, &SaveFileManager::Saved);
    backend->OnSaveFail.Subscribe(manager, &SaveFileManager::SaveFailed);
    // The old backend can no longer report the end of a save, and a flag left set would block all
    // saves through the new one.
    manager->saving = false;
    manager->loadStatus = LoadStatus::NotLoaded;
}

bool SaveFileManager::IsReadOnly() { return backend && backend->IsReadOnly(); }

LoadStatus SaveFileManager::LoadedStatus() { return Available() ? Instance()->loadStatus : LoadStatus::NotInitialized; }

void SaveFileManager::OnUpdate() {
    if (loadStatus == LoadStatus::Loading) {
        // Each update adds at most half a second, so a suspension of 20 seconds counts as 0.5. The
        // limit of 30 is therefore exceeded after 61 updates at the earliest.
        secondsLoading += std::min(engine::Time::UnscaledDelta(), 0.5f); // the device may have been suspended
        if (secondsLoading > longestLoadSeconds) LoadFailed(LoadFailureReason::Other, "no answer");
    }
    // Before `UseBackend` the status is `NotInitialized`, so this also keeps `Load` from being
    // called without a backend.
    if (loadStatus != LoadStatus::NotLoaded) return;
    secondsLoading = 0;
    // Set before the call, because the backend may raise its event at once. Set afterwards, it
    // would overwrite `Loaded`.
    loadStatus = LoadStatus::Loading;
    backend->Load();
}

void SaveFileManager::Loaded() {
    if (loadStatus == LoadStatus::LoadFailed) return; // too late: the failure has already been reported
    // Comes first because unpacking reads through `Get`, which returns defaults until the status
    // allows access. The subscribers come last, so that they find the subfiles complete.
    loadStatus = LoadStatus::Loaded;
    for (const auto& file : files) file->UnpackSubfiles();
    onDataLoaded();
}

void SaveFileManager::LoadFailed(LoadFailureReason reason, const std::string& extraInfo) {
    // A player without a save isn't an error: the game goes on as loaded, with the files that are
    // in memory.
    if (reason == LoadFailureReason::NoSave) return Loaded();
    loadStatus = LoadStatus::LoadFailed;
    engine::Log::Error("Load failed - {}", extraInfo);
    AlertOfFailure("LOAD", engine::NameOf(reason), extraInfo);
}

// ---------------------------------------------------------------- files

std::set<std::string>& SaveFileManager::Bookkeeping() {
    static std::set<std::string> names{MetaFile};
    return names;
}

// `cacheOnly` matters only when the file is created here; a known file keeps its own setting. The
// returned reference stays valid while the list grows, because the list holds pointers, but it
// ends with `DeleteFile`.
SaveFile& SaveFileManager::GetSaveFile(const std::string& fileName, bool cacheOnly) {
    if (SaveFile* file = Find(fileName)) return *file;
    SaveFile& file = *files.emplace_back(std::make_unique<SaveFile>(fileName, cacheOnly));
    if (cacheOnly || LoadedStatus() != LoadStatus::Loaded) return file;
    // The list of files may have been lost, or never written. So the file may be stored even though it wasn't listed.
    try {
        backend->LoadFile(file);
        file.UnpackSubfiles();
    } catch (const std::exception& failure) {
        // The caller still gets the file, which is already in the list, so the next call returns
        // it without trying the disk again.
        engine::Log::Error("{} can't be loaded: {}", fileName, failure.what());
    }
    return file;
}

bool SaveFileManager::HasSaveFile(const std::string& fileName) { return Find(fileName) != nullptr; }
const std::vector<std::unique_ptr<SaveFile>>& SaveFileManager::AllFiles() { return files; }

void SaveFileManager::DeleteFile(SaveFile& file) {
    // The backend goes first, because the next line destroys the file, and `file` is then a
    // dangling reference.
    if (backend) backend->Delete(file);
    std::erase_if(files, [&](const auto& each) { return each.get() == &file; });
}

// Takes the last file each time, because `DeleteFile` shortens the list and would break a loop
// over its elements.
void SaveFileManager::DeleteAllFiles() {
    while (!files.empty()) DeleteFile(*files.back());
}

bool SaveFileManager::IsThere(const char* attempt, const std::string& key) {
    if (Available()) return true;
    engine::Log::Error("Tried to {} before SaveManager initialized - {}", attempt, key);
    return false;
}

bool SaveFileManager::IsSet(const std::string& key, const std::string& file) {
    // Even this query creates the file if it isn't known yet, because it goes through
    // `GetSaveFile`.
    return IsThere("check if data is set", key) && GetSaveFile(file).IsSet(key);
}

void SaveFileManager::Delete(const std::string& key, const std::string& file) {
    if (IsThere("delete data", key)) GetSaveFile(file).Delete(key);
}

// A missing, unusable or false value all mean that migration is required. The stored key has the
// opposite sense: `SetMigrationRequired(false)` stores true.
bool SaveFileManager::IsMigrationRequired() { return !Meta().IsSet(KeyMigrated) || !Meta().Get(KeyMigrated, false); }
void SaveFileManager::SetMigrationRequired(bool required) { Meta().Set(KeyMigrated, !required); }

bool SaveFileManager::AllowOps(const std::string& fileName) { return allowedOps.contains(fileName); }

void SaveFileManager::OverrideAllowOps(const std::string& fileName, const std::function<void()>& action) {
    /// Counts the callers, so that an inner call doesn't end the access of an outer one.
    struct Opened {
        explicit Opened(std::string name) : name(std::move(name)) { ++allowedOps[this->name]; }
        ~Opened() {
            if (--allowedOps[name] == 0) allowedOps.erase(name);
        }
        const std::string name;
    };
    // Opens the meta file as well as the requested one. If a call for "a" is nested in another for
    // "a", both counts rise to 2 and fall back to 1 when the inner one ends. The destructors also
    // run if `action` throws.
    const Opened meta(MetaFile), file(fileName);
    action();
}

// ---------------------------------------------------------------- saving

bool SaveFileManager::HasDirtyFiles() {
    // A file that is only in memory can be dirty too, but must not cause a save.
    return std::any_of(files.begin(), files.end(),
                       [](const auto& file) { return file->IsDirty() && !file->CacheOnly; });
}

void SaveFileManager::SaveNow() {
    if (Available()) Instance()->saveRequested = true;
    else engine::Log::Error("Tried to save data before SaveManager initialized");
}

bool SaveFileManager::IsSaveDue() {
    if (!Available() || !HasDirtyFiles()) return false;
    // After a save that starts at second 100, a change at 100.2 waits until 101. After a failure
    // at 100 the wait lasts until 105. A request skips either wait.
    return Instance()->saveRequested || Clock::SteadySeconds() >= Instance()->nextSaveAt;
}

void SaveFileManager::StartSaving() {
    if (Available() && HasDirtyFiles()) Instance()->Save();
}

void SaveFileManager::Save() {
    saveRequested = false;
    // Until loading has succeeded, the files in memory may lack stored values, so they must not be
    // written. Changes that are skipped here stay dirty for a later save.
    if (saving || loadStatus != LoadStatus::Loaded) return;
    // Set before the backend is called, because its event may arrive during the call and clear the
    // flag.
    saving = true;
    nextSaveAt = Clock::SteadySeconds() + secondsBetweenSaves;

    // Fetched before the loop, because creating the meta file inside it would add to `files`
    // during the iteration.
    SaveFile& meta = Meta();
    auto lastSave = meta.Get(KeyLastSave, std::map<std::string, std::int64_t>());
    std::vector<std::string> stored;
    for (const auto& file : files) {
        if (file->CacheOnly) continue;
        stored.push_back(file->FileName);
        // Unchanged files keep the time of their earlier save.
        if (file->IsDirty()) lastSave[file->FileName] = NbGameManager::GetUtcNowTicks();
        // Has to happen before the backend stores the file, whose content would otherwise hold
        // outdated texts of the subfiles.
        file->PackSubfiles();
    }
    lastSave[MetaFile] = NbGameManager::GetUtcNowTicks();
    meta.Set(KeyLastSave, lastSave);
    meta.Set(KeyLastSaveVersion, NbGameManager::AppVersion);
    meta.Set(KeyToc, stored);
    try {
        backend->Save();
    } catch (const std::exception& failure) {
        // An exception takes the same path as a reported failure. Otherwise `saving` would stay
        // set and no later save could start.
        SaveFailed(SaveFailureReason::Other, failure.what());
    }
}

void SaveFileManager::Saved() {
    // After a success, the next failure raises an alert again.
    saving = hasAlertedOfSave = false;
    OnDataSaved();
}

void SaveFileManager::SaveFailed(SaveFailureReason reason, const std::string& extraInfo) {
    saving = false;
    nextSaveAt = Clock::SteadySeconds() + secondsUntilRetry;
    // A full disk is also recognised by the system's message inside the text, for failures
    // reported with another reason. It raises no alert.
    if (reason == SaveFailureReason::DiskFull || extraInfo.find(std::strerror(ENOSPC)) != std::string::npos)
        return engine::Log::Warning("Save failed because disk is full!"); // only the player can free space
    engine::Log::Error("Save failed - {}", extraInfo);
    // `exchange` returns the old value, so only the first failure since the last success raises an
    // alert.
    if (!std::exchange(hasAlertedOfSave, true)) AlertOfFailure("SAVE", engine::NameOf(reason), extraInfo);
}

void SaveFileManager::OnAppPause(bool paused) {
    // A paused app may be ended by the system without another call, so the changes can't wait for
    // a later frame.
    if (paused) PendingSaves::Finish();
}
void SaveFileManager::OnAppFocus(bool focused) {
    if (!focused) SaveNow(); // switching to another window must not wait for the disk
}
// Has to happen while the manager is available, because `StartSaving` does nothing without it.
void SaveFileManager::OnDisable() { PendingSaves::Finish(); }
