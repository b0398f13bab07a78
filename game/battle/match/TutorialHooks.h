#pragma once

#include <optional>

/// How tutorials, which belong to a higher layer, change a match.
namespace TutorialHooks {

/// If set, losing the last heart doesn't end the match. The tutorial's script ends it instead.
inline bool preventGameEnd = false;

/// Makes the results screen praise the player instead of naming the best tower.
struct SimplifiedResult {
    int cards = 0; ///< The number of card backs shown.
    bool showCharacters = false;
};
inline std::optional<SimplifiedResult> simplifiedResult;

/// Whether a lesson chose the opponent's recording. If so, no bot takes over from it.
inline bool recordingFromQueue = false;

/// Amounts that a lesson has set for the player's match. Valid until the next match.
struct Economy {
    std::optional<int> trophyWin, trophyLose, coins, tickets;
};
inline Economy economy;

} // namespace TutorialHooks
