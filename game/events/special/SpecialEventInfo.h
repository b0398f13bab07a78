#pragma once

#include "game/core/Enums.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What a run costs, how long it is and which cards it is played with: all that a template hands to its events.
struct SpecialEventRules {
    std::string eventName;     ///< Shown when the texts have no title for it.
    int eventGraphicIndex = 0; ///< Its place on the page, and its picture.
    std::string eventType;     ///< The name of an `EventID`.

    int totalMatches = 0, maxWins = 0, maxLoses = 0;
    int maxEntry = -1; ///< For each edition. Below 0: any number.
    int eventCostGems = 0;
    bool allowUseTickets = false;
    int eventCostTickets = 0;
    bool firstEntryFree = false;
    bool allowRetryEvent = false;
    int retryEventCostGems = 0;
    int maxRetries = -1;                  ///< For each run. Below 0: any number.
    bool collectRewardsEachMatch = false; ///< Otherwise only the last win's reward is paid, when the run ends.
    int arenaUnlock = 0;

    bool useEventRoster = false;          ///< The player may swap cards.
    bool rosterIncludesInventory = false; ///< His own cards may play, at his own levels.
    std::vector<int> validEventIds;       ///< The cards that he may swap in.
    int commonLevel = 0, rareLevel = 0, epicLevel = 0, legendaryLevel = 0;
    float critOverride = 1;
    int startingResources = 90;

    void Describe(engine::Fields& f);
};

struct SpecialEventRosterIds {
    std::vector<int> ids;
    void Describe(engine::Fields& f);
};

/// One event of the catalog. Runs and rewards belong to its type, entries to its edition.
struct SpecialEventInfo : SpecialEventRules {
    struct Message {
        std::string text, icon;
        void Describe(engine::Fields& f);
    };

    EventID eventTypeID = EventID::NoEvent;
    std::string uniqueID; ///< The edition.
    std::string templateId, localizationKey, cassettePath;
    std::vector<Message> eventDescription;
    int titleColour = 0; ///< One of `TitleColours`.

    bool timeRestricted = false, repeatYearly = false, hideWhenFinished = false;
    std::int64_t startTime = 0, endTime = 0, previewTime = 0;

    std::vector<SpecialEventRosterIds> eventRosters; ///< One is drawn for a run, and its cards are fixed.

    // In the player's language.
    std::string EventName() const;
    std::vector<Message> EventDescription() const;

    bool IsActive(std::int64_t now) const { return !timeRestricted || (startTime <= now && now <= endTime); }
    bool EventOver(std::int64_t now) const { return timeRestricted && now >= endTime; }
    bool IsListed(std::int64_t now) const;
    /// Moves the window into a year, and makes it that year's edition. 29 February becomes the 28th where it must.
    void ApplyYearlyRepeat(int year);

    bool EntriesRemaining() const;
    bool IsFree() const;
    bool RetriesRemaining() const;
    int NumRetriesRemaining() const;

    /// The level that a card has in this event, from 0.
    int GetLevel(const std::string& rarity, int cardId) const;

    void Describe(engine::Fields& f);
};
