#pragma once

#include <vector>

/// Numbers of the game's rules.
namespace Constants {

// How long chests take to open, and how many gems open them at once. For free and goal chests, this is the time until
// the next one.
inline constexpr int hoursToOpenFree = 4;
inline constexpr int hoursToOpenGoal = 24; ///< Used if the catalog has no goal chest.
inline constexpr int hoursToOpenSilver = 3, costToOpenSilver = 18;
inline constexpr int hoursToOpenGold = 8, costToOpenGold = 48;
inline constexpr int hoursToOpenPlatinum = 12, costToOpenPlatinum = 52;
inline constexpr int hoursToOpenMagical = 12, costToOpenMagical = 72;
inline constexpr int hoursToOpenGiant = 12, costToOpenGiant = 72;
inline constexpr int hoursToOpenLegendary = 24, costToOpenLegendary = 144;
inline constexpr int secondsToOpenTutorial = 5;
inline constexpr int goalChestTarget = 24; ///< In tickets. Used if the catalog has no goal chest.

inline constexpr int rewardedVideoPayout = 50;    ///< Unused. See `RewardedButton::coins`.
inline constexpr int trophyResetThreshold = 4000; ///< Unused. See `SeasonRollover::trophyResetLevel`.

// Numbers of special match types. No code uses them at the moment.
inline constexpr int matchTypeTutorial1 = -1, matchTypeTutorial2 = -2, matchTypeDraftingEvent = -3;

// The emotes and avatars that players start with.
inline const std::vector<int> defaultEmotes = {0, 1, 2, 3, 4, 5};
inline const std::vector<int> defaultCurrentEmotes = {0, 1, 2, 3, 4, 5, -1, -1}; ///< -1 is an empty slot.
inline const std::vector<int> defaultAvatars = {0, 1};

} // namespace Constants
