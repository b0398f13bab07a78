#pragma once

#include <functional>

/// Conditions about the player, their matches and ads.
namespace StandardUIConditions {

bool IsPayer();
/// `arena` is the position in the catalog, from 0.
bool ReachedArena(int arena);
inline bool ReachedArena1() { return ReachedArena(1); }
inline bool ReachedArena2() { return ReachedArena(2); }
inline bool ReachedArena3() { return ReachedArena(3); }
bool HasClaimedAnyQuest();

bool TutorialActive();
/// Set by the menu's tutorial, which is in a higher layer.
inline std::function<bool()> tutorialActive;

// The first two are about the current match or, if there is none, about the last one.
bool IsSpecialEventGame();
bool IsCoopGame();
bool EarnedCoinsLastMatch();

bool RewardedAdAvailable();

} // namespace StandardUIConditions
