#pragma once

#include "game/battle/match/MatchDescription.h"

#include <functional>

class LocText;

/// Starts matches with another player or a bot.
class MatchStart {
public:
    /// Starts a match with the other player in the room, or with a bot.
    static void StartMatchmaking(MatchType type, EventID eventId = EventID::NoEvent);
    /// Opens the window in which the player waits for a match.
    static void StartFindingOpponent(MatchType type, bool isCustom = false, EventID eventId = EventID::NoEvent);
    /// Called when a match with a stranger can't start or continue, for example because they broke the rules. Starts a
    /// new match with a bot. The player loses nothing, however far the old match has come.
    static void ReplaceStranger();
    /// Called by the co-op button.
    static void StartCoopGame();
    /// Starts the tutorial match that a lesson has queued for the co-op button or the play button, or opens a window
    /// that starts it. Returns false if there is none.
    static bool StartQueuedTutorial(bool isCoop);
    /// Lets the player choose between a quick match, for which `onQuickMatch` runs, and a match with a friend.
    static void OpenQuickMatchPopup(MatchType type, const LocText& title, std::function<void()> onQuickMatch);
};
