#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

/// Passes the description of a match to the match's scene, and says what kind of match it is.
class GameController {
public:
    using MatchType = ::MatchType;
    using MatchResult = ::MatchResult;

    /// The match that is being prepared or played. It stays afterwards, for the results screens.
    inline static MatchDescription match;

    static constexpr const char* matchScene = "Main";
    /// The match's scene without camera, screens and effects.
    static constexpr const char* unseenMatchScene = "MainUnseen";

    /// Starts a match at the end of this frame, with nothing at stake. `MatchEntry` starts the player's own matches.
    static void Play(MatchDescription description, const char* scene = matchScene);
    /// Returns whether this is the player's own match, entered through `MatchEntry`. Other matches must not change the
    /// player's record or recordings, or count for quests.
    static bool CountsForPlayer() { return countsForPlayer; }

    /// Logs an error and changes nothing if a special event has no id.
    static void SetMatchType(MatchType type, EventID eventId = EventID::NoEvent);
    /// Changes nothing while the decks are locked, as they are during a match.
    static void SetDeck(bool isPlayer, std::vector<MatchCard> deck);
    inline static bool MatchupsLocked = false;

    static constexpr bool MatchIsPvP(MatchType type) {
        return type == MatchType::New || type == MatchType::Multiplayer;
    }
    static constexpr bool MatchIsCoop(MatchType type) {
        return type == MatchType::Coop || type == MatchType::MultiplayerCoop || type == MatchType::CoopTutorial;
    }
    static constexpr bool IsMultiplayerMatchtype(MatchType type) {
        return type == MatchType::Multiplayer || type == MatchType::MultiplayerCoop;
    }
    static constexpr bool IsTutorialMatchtype(MatchType type) {
        return type == MatchType::Tutorial || type == MatchType::Tutorial2 || type == MatchType::CoopTutorial;
    }

    static bool IsPVPGame() { return MatchIsPvP(match.type); }
    static bool IsCoopGame() { return MatchIsCoop(match.type); }
    static bool IsMultiplayerGame() { return IsMultiplayerMatchtype(match.type); }
    static bool IsTutorialGame() { return IsTutorialMatchtype(match.type); }
    static bool IsBoostedGame() {
        return match.isBoosted && (match.type == MatchType::New || match.type == MatchType::Coop);
    }
    static bool IsInCustomMatch() { return match.isCustom; }
    /// Returns whether public matchmaking found the other player. Strangers may cheat or stall the match.
    static bool IsWithStranger() { return IsMultiplayerGame() && !IsInCustomMatch(); }

    static bool IsSpecialEventGame() { return match.type == MatchType::SpecialEvent; }
    static bool IsSpecialEvent(EventID event) { return IsSpecialEventGame() && match.eventId == event; }
    static bool IsSpecialEvent_MergeBonus() { return IsSpecialEvent(EventID::MergeBonus); }
    static bool IsSpecialEvent_MoveTowers() { return IsSpecialEvent(EventID::MoveTowers); }
    static bool IsSpecialEvent_TrapMatch() { return IsSpecialEvent(EventID::TrapMatch); }

    /// Returns whether this device runs the match. Without a second player it always does.
    static bool IsMasterClient();
    /// Returns whether the other player has lost the connection or left, and this one hasn't.
    static bool IsPartnerAway();
    /// Returns whether the player sees the boards from the usual side. A guest sees them from the other side, even
    /// after becoming the master.
    static bool IsPlayerHost() { return match.isHost; }

    /// Returns "PvP", "Coop" or the event's name. Recordings are filed under it.
    static std::string GetGameMode(const MatchDescription& of = match);

private:
    friend class MatchEntry;

    inline static bool countsForPlayer = false;
};
