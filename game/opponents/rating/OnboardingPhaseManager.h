#pragma once

#include "game/opponents/rating/EloConfig.h"
#include "game/persistence/prefs/Pref.h"

/// Decides how hard the next game should be: by fixed phases for a new player, by a weighted draw afterwards.
namespace DynamicDifficulty::OnboardingPhaseManager {

inline constexpr Pref<int> GamesPlayedInCurrentPhase{"GamesPlayedInCurrentPhase"};
inline constexpr Pref<int> GamesWinInCurrentPhase{"GamesWinInCurrentPhase"};
inline constexpr Pref<int> OnboardingGamesPlayedTotal{"OnboardingGamesPlayedTotal"};
inline constexpr Pref<int> OnboardingGamesWinTotal{"OnboardingGamesWonTotal"};
/// Both the place in the list of phases and the category of the phase that was served there.
inline constexpr Pref<int> CurrentOnboardingPhase{"CurrentOnboardingPhase"};
inline constexpr Pref<bool> OnboardingDone{"OnboardingDone"};

void LoadConfig();
/// Such as "WARMUP_3".
std::string OnboardingEvent();

/// Counts the game before, and answers the phase of the next. None when onboarding is over.
std::optional<OnBoardingGameMode> ProgressOnboardingPhase(bool lastGameWon, bool isLastGameDailyChallenge);
/// None when there are no buckets.
std::optional<MainGameMode> GetNextMainGameDeck(GamePhase lastGamePhase, bool lastGameWon, float winRate);

} // namespace DynamicDifficulty::OnboardingPhaseManager
