#include "game/opponents/rating/DifficultyReliefManager.h"

#include "game/core/NbGameManager.h"

namespace {

constexpr Pref<std::string> storedLevelKey{"currentLevelKey"};

std::string ReliefKey(const std::string& level) { return "DifficultyRelief_Active_" + level; }
std::string CountKey(const std::string& level) { return "DifficultyRelief_RetryCount_" + level; }
bool LoadReliefState(const std::string& level) { return !level.empty() && NbPrefs::GetBool(ReliefKey(level)); }

} // namespace

bool DifficultyReliefManager::IsEnabled() { return NbGameManager::GetExperimentValue("EnableDifficultyRelief") != 0; }

bool DifficultyReliefManager::IsThresholdReached() const {
    const int threshold = NbGameManager::settings.difficultyReliefThreshold;
    return IsEnabled() && threshold > 0 && retryCount >= threshold;
}

bool DifficultyReliefManager::IsReliefActiveForCurrentLevel() {
    if (!isReliefActive && LoadReliefState(storedLevelKey)) {
        isReliefActive = true;
        currentLevelKey = storedLevelKey;
    }
    return isReliefActive;
}

void DifficultyReliefManager::OnNewGame(const std::string& levelKey) { StartOver(currentLevelKey = levelKey); }
void DifficultyReliefManager::OnGameWin() { StartOver(LevelKey()); }

bool DifficultyReliefManager::OnGameRestarted() {
    ++retryCount;
    if (!IsThresholdReached()) return false;
    isReliefActive = true;
    currentLevelKey = LevelKey();
    if (!currentLevelKey.empty()) NbPrefs::SetBool(ReliefKey(currentLevelKey), true);
    OnThresholdReached();
    return true;
}

void DifficultyReliefManager::SaveRetryCount(const std::string& levelKey) const {
    if (!levelKey.empty()) NbPrefs::SetInt(CountKey(levelKey), retryCount);
}

void DifficultyReliefManager::RestoreRetryCount(const std::string& levelKey) {
    if (levelKey.empty()) return;
    retryCount = NbPrefs::GetInt(CountKey(levelKey));
    currentLevelKey = levelKey;
    isReliefActive = LoadReliefState(levelKey);
}

std::string DifficultyReliefManager::LevelKey() const {
    return currentLevelKey.empty() ? storedLevelKey.Get() : currentLevelKey;
}

void DifficultyReliefManager::StartOver(const std::string& levelKey) {
    retryCount = 0;
    isReliefActive = false;
    if (levelKey.empty()) return;
    NbPrefs::DeleteKey(ReliefKey(levelKey));
    NbPrefs::DeleteKey(CountKey(levelKey));
}
