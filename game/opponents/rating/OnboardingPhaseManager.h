#pragma once

#include "game/opponents/rating/EloConfig.h"
#include "game/persistence/prefs/Pref.h"

/// Decides how hard the next game should be: in fixed phases for a new player, later mostly by a weighted draw.
namespace DynamicDifficulty::OnboardingPhaseManager {

inline constexpr Pref<int> GamesPlayedInCurrentPhase{"GamesPlayedInCurrentPhase"};
inline constexpr Pref<int> GamesWinInCurrentPhase{"GamesWinInCurrentPhase"};
inline constexpr Pref<int> OnboardingGamesPlayedTotal{"OnboardingGamesPlayedTotal"};
inline constexpr Pref<int> OnboardingGamesWinTotal{"OnboardingGamesWonTotal"};
/// At first the current phase's index, later the number of its category. By default, both are the same.
inline constexpr Pref<int> CurrentOnboardingPhase{"CurrentOnboardingPhase"};
inline constexpr Pref<bool> OnboardingDone{"OnboardingDone"};

void LoadConfig();
/// Returns a name such as "WARMUP_3".
std::string OnboardingEvent();

/// Counts the last game, unless it was a new player's daily challenge. Returns the phase of the next game, if any.
std::optional<OnBoardingGameMode> ProgressOnboardingPhase(bool lastGameWon, bool isLastGameDailyChallenge);
/// Returns nothing if the configuration has no categories.
std::optional<MainGameMode> GetNextMainGameDeck(GamePhase lastGamePhase, bool lastGameWon, float winRate);

} // namespace DynamicDifficulty::OnboardingPhaseManager
