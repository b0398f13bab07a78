#pragma once

#include <functional>

/// What is asked about the player and his last match before something is offered to him. Nothing of it is stored.
namespace StandardUIConditions {

bool IsPayer();
/// By its place in the catalog, from 0.
bool ReachedArena(int arena);
inline bool ReachedArena1() { return ReachedArena(1); }
inline bool ReachedArena2() { return ReachedArena(2); }
inline bool ReachedArena3() { return ReachedArena(3); }
bool HasClaimedAnyQuest();

bool TutorialActive();
/// The menu's tutorial, which stands higher, puts its answer here.
inline std::function<bool()> tutorialActive;

// Of the match that runs, or that ended last.
bool IsSpecialEventGame();
bool IsCoopGame();
bool EarnedCoinsLastMatch();

bool RewardedAdAvailable();

} // namespace StandardUIConditions
