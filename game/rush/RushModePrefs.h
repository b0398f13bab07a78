#pragma once

#include "engine/core/DateTime.h"
#include "game/persistence/prefs/Pref.h"

/// The stored state of rush mode, so that a rush survives a restart. Reading a missing value stores its default.
namespace RushModePrefs {

/// Defaults to a date in the past, so that the first window opens immediately.
struct Moment {
    const char* key;

    engine::DateTime Get() const { return {NbPrefs::GetDate(key, engine::DateTime::Of(2024, 4, 1).ticks)}; }
    void operator=(engine::DateTime time) const { NbPrefs::SetDate(key, time.ticks); }
};

inline constexpr Moment RushModeStartTime{"RushModeStartTime"};
inline constexpr Pref<bool> HasRushModeStarted{"HasStartedRush"};
inline constexpr Moment TimeWindowCountdownStartTime{"TimeWindowCountdownStartTime"};
inline constexpr Pref<bool> HasTimeWindowCountdownStarted{"HasTimeWindowCountdownStarted"};
inline constexpr Pref<std::string> CurrentRushConfig{"CurrentPlayingRushMode"};
inline constexpr Pref<int> RushGameScore{"rush_score"};
inline constexpr Pref<int> RushGameCount{"RUSH_GAME_COUNT"};
inline constexpr Pref<int> PlayerFinalRank{"RUSH_FINAL_RANK"}; ///< -1 during a rush.
inline constexpr Pref<std::string> PlayerReward{"RUSH_REWARDS"};
inline constexpr Pref<int> PausedSeconds{"PAUSED_TIME"};
inline constexpr Pref<int> CurrentGameLevel{"CURRENT_LEVEL"};
inline constexpr Pref<bool> NotificationScheduled{"RUSH_NOTIFICATION"};
inline constexpr Pref<std::string> BotState{"RUSH_BOT_STATE"};
inline constexpr Pref<int> BotGoalScore{"RUSH_BOT_GOAL_SCORE"};

} // namespace RushModePrefs
