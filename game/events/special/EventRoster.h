#pragma once

#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <vector>

class PlayerInfoStatic;
struct SpecialEventInfo;

/// The cards that an event deals for a run.
struct EventRoster {
    std::vector<RosterCard> cards;
    std::vector<bool> featured; ///< For each card, whether the event has fixed it.

    /// A preset, filled up to five from the player's deck or from the event's cards. Unknown and doubled cards are
    /// passed over. Without presets the number doesn't count.
    static EventRoster Deal(const SpecialEventInfo& event, int preset);
    static bool CanBeDealt(const SpecialEventInfo& event);
    /// Five different known cards.
    static bool IsDeck(const std::vector<int>& ids);

    /// What the player may swap in.
    static std::vector<const PlayerInfoStatic*> Choices(const SpecialEventInfo& event);
    /// A preset of the event holds the card, so it can't be swapped out.
    static bool IsPlayerEventLocked(const SpecialEventInfo& event, int cardId);
    /// With the event's level, as far as the card has such a level.
    static RosterCard AsDealt(const SpecialEventInfo& event, const PlayerInfoStatic& card);
    /// The level that the player reads on it.
    static int EventDisplayLevel(const RosterCard& card);
};
