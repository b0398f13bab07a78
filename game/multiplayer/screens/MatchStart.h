#pragma once

#include "game/battle/match/MatchDescription.h"

#include <functional>

class LocText;

/// Turns a choice in the menu, or on the screen after a match, into a match.
class MatchStart {
public:
    /// The opponent is settled, or a bot: shows him and starts the match.
    static void StartMatchmaking(MatchType type, EventID eventId = EventID::NoEvent);
    /// Waits for another player. A custom match waits for the one who knows its code.
    static void StartFindingOpponent(MatchType type, bool isCustom = false, EventID eventId = EventID::NoEvent);
    /// Whom a public search has found doesn't play, or not by the rules: a bot does, in a match that begins at once.
    /// The player loses nothing, however far this one has come.
    static void ReplaceStranger();
    /// The co-op button.
    static void StartCoopGame();
    /// What its button does while a lesson has a tutorial match waiting. False when none waits.
    static bool StartQueuedTutorial(bool isCoop);
    /// Lets the player choose between a stranger, for whom the action runs, and a friend.
    static void OpenQuickMatchPopup(MatchType type, const LocText& title, std::function<void()> onQuickMatch);
};
