#pragma once

#include "game/persistence/record/fields/SpecialEventRecords.h"

#include <vector>

class PlayerInfoStatic;
struct SpecialEventInfo;

/// The cards that an event deals for a run.
struct EventRoster {
    std::vector<RosterCard> cards;
    std::vector<bool> featured; ///< For each card, whether it comes from the event's preset.

    /// Deals a preset, filled up to five cards from the player's deck or from the event's cards. Skips unknown and
    /// duplicate cards. For events without presets, `preset` has no effect, and no cards are dealt unless
    /// `useEventRoster` is set.
    static EventRoster Deal(const SpecialEventInfo& event, int preset);
    static bool CanBeDealt(const SpecialEventInfo& event);
    /// Returns whether `ids` are five different known cards.
    static bool IsDeck(const std::vector<int>& ids);

    /// Returns the cards that the player can choose from.
    static std::vector<const PlayerInfoStatic*> Choices(const SpecialEventInfo& event);
    /// Returns whether one of the event's presets contains the card, so that it can't be swapped out.
    static bool IsPlayerEventLocked(const SpecialEventInfo& event, int cardId);
    /// Returns the card at the level that it has in this event.
    static RosterCard AsDealt(const SpecialEventInfo& event, const PlayerInfoStatic& card);
    /// Returns the level that is shown to the player.
    static int EventDisplayLevel(const RosterCard& card);
};
