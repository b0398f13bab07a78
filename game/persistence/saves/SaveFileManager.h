#pragma once

#include "game/core/singletons/StrictSingleton.h"
#include "game/persistence/saves/SaveBackend.h"
#include "game/persistence/saves/SaveFile.h"

#include <set>
#include <vector>

enum class LoadStatus { Loaded, LoadFailed, Loading, NotLoaded, NotInitialized };
enum class SaveMode { LocalOnly, Hybrid, ReadOnly };

struct SaveConfig {
    std::string saveEndpoint; ///< Address of the database that mirrors the saves; empty means none.
    SaveMode mode = SaveMode::LocalOnly;

    void Describe(engine::Fields& f);
};

/// Keeps the named save files: loads them through a backend, and stores what changed at the end of a frame, at most
/// once a second, and at once when anything else is stored, somebody asks, the game is paused or it ends.
///
/// Start-up places one, then calls `SetConfig` and `UseConfiguredBackend` and waits until `LoadedStatus` is `Loaded`
/// or `LoadFailed`, which it also is when the backend doesn't answer.
class SaveFileManager : public StrictSingleton<SaveFileManager> {
public:
    /// The manager's own file, and what it notes there.
    static constexpr const char* MetaFile = "meta";
    static constexpr const char* KeyToc = "tableOfContents"; ///< The names of all stored files.
    static constexpr const char* KeyLastSave = "lastSave";   ///< When each file was last stored, in UTC ticks.
    static constexpr const char* KeyLastSaveVersion = "lastSaveVersion";
    static constexpr const char* KeyMigrated = "migrated";

    static void SetConfig(const std::string& configJson, bool lockConfig = false);
    static const SaveConfig& Config();
    static bool LocalOnly() { return Config().mode == SaveMode::LocalOnly; }

    /// Loads through this backend from the next frame on.
    static void UseBackend(std::unique_ptr<SaveBackend> backend);
    static void UseConfiguredBackend();
    static bool IsReadOnly();

    static LoadStatus LoadedStatus();
    /// Calls back when the saves are loaded; at once when they already are.
    template <class T, class R> static void OnDataLoaded(T* owner, R (T::*method)()) {
        if (LoadedStatus() == LoadStatus::Loaded) (owner->*method)();
        else onDataLoaded.Subscribe(owner, method);
    }
    template <class T> static void ForgetOnDataLoaded(T* owner) { onDataLoaded.Unsubscribe(owner); }
    static engine::Event<> OnDataSaved;

    /// The file of that name, made when there is none yet. Never fails.
    static SaveFile& GetSaveFile(const std::string& fileName, bool cacheOnly = false);
    /// Names of files without progress: their owners enter them, and nobody is troubled when one is damaged.
    static std::set<std::string>& Bookkeeping();
    static bool HasSaveFile(const std::string& fileName);
    static const std::vector<std::unique_ptr<SaveFile>>& AllFiles();
    static void DeleteFile(SaveFile& file);
    static void DeleteAllFiles();

    // One value of a named file. Without a manager they log an error, answer the default and store nothing.
    template <class T> static T Get(const std::string& key, T defaultValue, const std::string& file) {
        return IsThere("load data", key) ? GetSaveFile(file).Get(key, std::move(defaultValue)) : defaultValue;
    }
    template <class T>
    static void Set(const std::string& key, const T& value, const std::string& file, bool forceSave = false) {
        if (IsThere("save data", key)) GetSaveFile(file).Set(key, value, forceSave);
    }
    static bool IsSet(const std::string& key, const std::string& file);
    static void Delete(const std::string& key, const std::string& file);

    /// Stores what changed at the end of this frame.
    static void SaveNow();
    static bool HasDirtyFiles();

    /// Whether data of older versions still has to be brought over.
    static bool IsMigrationRequired();
    static void SetMigrationRequired(bool required);

    /// While this runs, the file can be used although the saves are still loading.
    static void OverrideAllowOps(const std::string& fileName, const std::function<void()>& action);
    static bool AllowOps(const std::string& fileName);

    void OnUpdate() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;
    void OnDisable() override;

    // The manager's share of what `PendingSaves` does.
    static bool IsSaveDue();
    static void StartSaving();

private:
    static bool IsThere(const char* attempt, const std::string& key);
    static engine::Event<> onDataLoaded;

    void Save();
    void Loaded();
    void LoadFailed(LoadFailureReason reason, const std::string& extraInfo);
    void Saved();
    void SaveFailed(SaveFailureReason reason, const std::string& extraInfo);

    LoadStatus loadStatus = LoadStatus::NotInitialized;
    bool saving = false;
    bool saveRequested = false;
    double nextSaveAt = 0;
    double secondsLoading = 0;
};
