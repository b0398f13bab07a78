#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/battle/match/MatchResult.h"

/// Carries a match from whoever describes it into the match's scene, and says what kind of match it is.
class GameController {
public:
    using MatchType = ::MatchType;
    using MatchResult = ::MatchResult;

    /// The match that is being prepared or played. Afterwards it stays, for the screens that tell about it.
    inline static MatchDescription match;

    static constexpr const char* matchScene = "Main";
    /// The same rules without camera, screens and effects.
    static constexpr const char* unseenMatchScene = "MainUnseen";

    /// Plays a match from the end of this frame on, with nothing at stake. The player's own go through `MatchEntry`.
    static void Play(MatchDescription description, const char* scene = matchScene);
    /// The player has entered this match from the menu. No other may touch his record, his quests or his recordings.
    static bool CountsForPlayer() { return countsForPlayer; }

    /// A special event without its id is refused.
    static void SetMatchType(MatchType type, EventID eventId = EventID::NoEvent);
    /// Refused while the decks are locked: from when both players know them to the end of the match's scene.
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
    /// With somebody whom a public search has found, and who may not care how the match goes.
    static bool IsWithStranger() { return IsMultiplayerGame() && !IsInCustomMatch(); }

    static bool IsSpecialEventGame() { return match.type == MatchType::SpecialEvent; }
    static bool IsSpecialEvent(EventID event) { return IsSpecialEventGame() && match.eventId == event; }
    static bool IsSpecialEvent_MergeBonus() { return IsSpecialEvent(EventID::MergeBonus); }
    static bool IsSpecialEvent_MoveTowers() { return IsSpecialEvent(EventID::MoveTowers); }
    static bool IsSpecialEvent_TrapMatch() { return IsSpecialEvent(EventID::TrapMatch); }

    /// In a match over the network one device decides hit points, deaths and rewards. Alone, this one does.
    static bool IsMasterClient();
    /// The guest sees the boards from the other side, also after he has become the master.
    static bool IsPlayerHost() { return match.isHost; }

    /// "PvP", "Coop" or the event's name: what recordings are filed under.
    static std::string GetGameMode(const MatchDescription& of = match);

private:
    friend class MatchEntry;

    inline static bool countsForPlayer = false;
};
