/*
 * Counts restarts of a level and turns relief on when there have been enough. A restart that
 * reaches the threshold sets the global flag, stores another flag under the level's key and fires
 * the event. A win or a new game resets the count and removes what was stored for that level. The
 * level in memory takes precedence over the one in the prefs, which is used when there is none.
 */
#include "game/opponents/rating/DifficultyReliefManager.h"

#include "game/core/NbGameManager.h"

namespace {

constexpr Pref<std::string> storedLevelKey{"currentLevelKey"};

std::string ReliefKey(const std::string& level) { return "DifficultyRelief_Active_" + level; }
std::string CountKey(const std::string& level) { return "DifficultyRelief_RetryCount_" + level; }

} // namespace

bool DifficultyReliefManager::IsEnabled() { return NbGameManager::GetExperimentValue("EnableDifficultyRelief") != 0; }

bool DifficultyReliefManager::IsThresholdReached() const {
    const int threshold = NbGameManager::settings.difficultyReliefThreshold;
    // A threshold of zero or less turns relief off. With a threshold of 3, the third restart is
    // the first to qualify, and later ones qualify too, so `OnGameRestarted` fires its event again
    // for each.
    return IsEnabled() && threshold > 0 && retryCount >= threshold;
}

bool DifficultyReliefManager::IsReliefActiveForCurrentLevel() {
    // Without active relief, the flag stored for the level in the prefs decides, and that level
    // becomes the current one.
    if (!isReliefActive && LoadReliefState(storedLevelKey)) {
        isReliefActive = true;
        currentLevelKey = storedLevelKey;
    }
    return isReliefActive;
}

// The key is replaced first, so this clears the relief of the new level and leaves that of the
// previous one stored.
void DifficultyReliefManager::OnNewGame(const std::string& levelKey) { StartOver(currentLevelKey = levelKey); }
void DifficultyReliefManager::OnGameWin() { StartOver(LevelKey()); }

bool DifficultyReliefManager::OnGameRestarted() {
    ++retryCount;
    if (!IsThresholdReached()) return false;
    isReliefActive = true;
    currentLevelKey = LevelKey();
    SaveReliefState(currentLevelKey, true);
    OnThresholdReached();
    return true;
}

void DifficultyReliefManager::SaveReliefState(const std::string& levelKey, bool isActive) {
    if (!levelKey.empty()) NbPrefs::SetBool(ReliefKey(levelKey), isActive);
}

bool DifficultyReliefManager::LoadReliefState(const std::string& levelKey) {
    return !levelKey.empty() && NbPrefs::GetBool(ReliefKey(levelKey));
}

void DifficultyReliefManager::ClearReliefState(const std::string& levelKey) {
    if (!levelKey.empty()) NbPrefs::DeleteKey(ReliefKey(levelKey));
}

void DifficultyReliefManager::SaveRetryCount(const std::string& levelKey) const {
    if (!levelKey.empty()) NbPrefs::SetInt(CountKey(levelKey), retryCount);
}

int DifficultyReliefManager::LoadRetryCount(const std::string& levelKey) {
    return levelKey.empty() ? 0 : NbPrefs::GetInt(CountKey(levelKey));
}

void DifficultyReliefManager::RestoreRetryCount(const std::string& levelKey) {
    if (levelKey.empty()) return;
    retryCount = LoadRetryCount(levelKey);
    currentLevelKey = levelKey;
    isReliefActive = LoadReliefState(levelKey);
}

std::string DifficultyReliefManager::LevelKey() const {
    return currentLevelKey.empty() ? storedLevelKey.Get() : currentLevelKey;
}

void DifficultyReliefManager::StartOver(const std::string& levelKey) {
    retryCount = 0;
    isReliefActive = false;
    ClearReliefState(levelKey);
    if (!levelKey.empty()) NbPrefs::DeleteKey(CountKey(levelKey));
}
