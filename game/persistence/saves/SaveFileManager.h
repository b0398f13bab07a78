#pragma once

#include "game/core/singletons/StrictSingleton.h"
#include "game/persistence/saves/SaveBackend.h"
#include "game/persistence/saves/SaveFile.h"

#include <set>
#include <vector>

enum class LoadStatus { Loaded, LoadFailed, Loading, NotLoaded, NotInitialized };
enum class SaveMode { LocalOnly, Hybrid, ReadOnly };

struct SaveConfig {
    std::string saveEndpoint; ///< If empty, the save files aren't mirrored in the cloud.
    SaveMode mode = SaveMode::LocalOnly;

    void Describe(engine::Fields& f);
};

/// Manages the named save files. It loads them through a backend, and stores changes at the end of a frame, at most
/// once a second. It doesn't wait for that second if other data is stored, if `SaveNow` was called, or when the game is
/// paused or ends.
///
/// During start-up, `UseBackend` or `UseConfiguredBackend` chooses where the files are loaded from, and the game waits
/// until `LoadedStatus` is `Loaded` or `LoadFailed`. Loading also fails if the backend doesn't answer.
class SaveFileManager : public StrictSingleton<SaveFileManager> {
public:
    /// The file with the table of contents, and the manager's keys in it.
    static constexpr const char* MetaFile = "meta";
    static constexpr const char* KeyToc = "tableOfContents"; ///< The names of all stored files.
    static constexpr const char* KeyLastSave = "lastSave";   ///< When each file was last stored, in UTC ticks.
    static constexpr const char* KeyLastSaveVersion = "lastSaveVersion";
    static constexpr const char* KeyMigrated = "migrated";

    static void SetConfig(const std::string& configJson, bool lockConfig = false);
    static const SaveConfig& Config();
    static bool LocalOnly() { return Config().mode == SaveMode::LocalOnly; }

    /// Loads the saves through this backend, starting with the manager's next update.
    static void UseBackend(std::unique_ptr<SaveBackend> backend);
    static void UseConfiguredBackend();
    static bool IsReadOnly();

    static LoadStatus LoadedStatus();
    /// Calls the method when the saves are loaded, or at once if they already are.
    template <class T, class R> static void OnDataLoaded(T* owner, R (T::*method)()) {
        if (LoadedStatus() == LoadStatus::Loaded) (owner->*method)();
        else onDataLoaded.Subscribe(owner, method);
    }
    template <class T> static void ForgetOnDataLoaded(T* owner) { onDataLoaded.Unsubscribe(owner); }
    static engine::Event<> OnDataSaved;

    /// Returns the file with this name, and creates it if necessary. Never fails.
    static SaveFile& GetSaveFile(const std::string& fileName, bool cacheOnly = false);
    /// Names of files without progress. Their owners add them, so that players aren't told if one is damaged.
    static std::set<std::string>& Bookkeeping();
    static bool HasSaveFile(const std::string& fileName);
    static const std::vector<std::unique_ptr<SaveFile>>& AllFiles();
    static void DeleteFile(SaveFile& file);
    static void DeleteAllFiles();

    // These access a value of a file. Without a manager, they log an error and return the default or store nothing.
    template <class T> static T Get(const std::string& key, T defaultValue, const std::string& file) {
        return IsThere("load data", key) ? GetSaveFile(file).Get(key, std::move(defaultValue)) : defaultValue;
    }
    template <class T>
    static void Set(const std::string& key, const T& value, const std::string& file, bool forceSave = false) {
        if (IsThere("save data", key)) GetSaveFile(file).Set(key, value, forceSave);
    }
    static bool IsSet(const std::string& key, const std::string& file);
    static void Delete(const std::string& key, const std::string& file);

    /// Stores changes as soon as possible, usually at the end of this frame.
    static void SaveNow();
    static bool HasDirtyFiles();

    /// Returns whether data from older versions may still have to be converted.
    static bool IsMigrationRequired();
    static void SetMigrationRequired(bool required);

    /// Lets `action` use this file even while the saves are loading.
    static void OverrideAllowOps(const std::string& fileName, const std::function<void()>& action);
    static bool AllowOps(const std::string& fileName);

    void OnUpdate() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;
    void OnDisable() override;

    // `PendingSaves` uses these.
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
