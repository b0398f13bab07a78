#pragma once

#include <string>

/// Tells the quests what the player did. There are no quests yet, so nobody listens.
namespace GameStatTracker {
inline void PlayerUnlocked(const std::string& /*rarity*/) {}
inline void PlayerUpgraded(int /*card*/) {}
inline void CriticalUpdated() {}
inline void TrophiesGained(int /*count*/) {}
inline void AdRewarded() {}
inline void UnlockChest(int /*chestType*/) {}
inline void OpenChest(int /*chestType*/) {}
inline void GoalChestOpened(int /*count*/) {}
inline void PerkEquipped(int /*card*/, int /*skill*/) {}
inline void TrophyRoadEarned(int /*rewardId*/) {}
inline void DailyCheckInClaimed(int /*id*/) {}
inline void UseMagicalExchange() {}
} // namespace GameStatTracker
