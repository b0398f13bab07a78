#pragma once

#include "engine/core/Event.h"
#include "game/core/singletons/AbstractSingleton.h"
#include "game/persistence/prefs/Pref.h"

/// Counts how often the player restarts a level without winning. If the experiment "EnableDifficultyRelief" is on, also
/// decides when the level should become easier. For a level without a key, only `isReliefActive` is stored.
class DifficultyReliefManager : public AbstractSingleton<DifficultyReliefManager> {
public:
    static constexpr Pref<bool> isReliefActive{"isReliefActive"};

    int retryCount = 0;
    std::string currentLevelKey;
    engine::Event<> OnThresholdReached;

    static bool IsEnabled();
    bool IsThresholdReached() const;
    bool IsReliefActiveForCurrentLevel();

    void OnNewGame(const std::string& levelKey = {});
    /// Returns whether the level should become easier.
    bool OnGameRestarted();
    void OnGameWin();

    static void SaveReliefState(const std::string& levelKey, bool isActive);
    static bool LoadReliefState(const std::string& levelKey);
    static void ClearReliefState(const std::string& levelKey);

    // The number of restarts is only stored and loaded by these functions.
    void SaveRetryCount(const std::string& levelKey) const;
    static int LoadRetryCount(const std::string& levelKey);
    void RestoreRetryCount(const std::string& levelKey);

private:
    std::string LevelKey() const;
    void StartOver(const std::string& levelKey);
};
