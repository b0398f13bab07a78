#pragma once

#include <optional>

/// What a tutorial, which stands higher, asks of a match.
namespace TutorialHooks {

/// The last heart doesn't end the match: the script does.
inline bool preventGameEnd = false;

/// The result screen praises the player in the place of naming the best tower.
struct SimplifiedResult {
    int cards = 0; ///< Card backs that promise what the chest holds.
    bool showCharacters = false;
};
inline std::optional<SimplifiedResult> simplifiedResult;

/// A lesson has chosen the opponent's recording. Nobody takes it over, and the cloud doesn't hear how it fared.
inline bool recordingFromQueue = false;

/// What the player's match pays in the place of the arena's amounts. Set before it begins, and held until the next.
struct Economy {
    std::optional<int> trophyWin, trophyLose, coins, tickets;
};
inline Economy economy;

} // namespace TutorialHooks
