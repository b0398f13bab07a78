#pragma once

#include "game/core/Enums.h"

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

/// What events can take from a template, such as the price, length and cards of a run.
struct SpecialEventRules {
    std::string eventName;     ///< Shown if the texts have no title for the event.
    int eventGraphicIndex = 0; ///< The event's slot on the page, and its picture.
    std::string eventType;     ///< The name or number of an `EventID`.

    int totalMatches = 0, maxWins = 0, maxLoses = 0;
    int maxEntry = -1; ///< Runs for each edition. Unlimited if below 0.
    int eventCostGems = 0;
    bool allowUseTickets = false;
    int eventCostTickets = 0;
    bool firstEntryFree = false;
    bool allowRetryEvent = false;
    int retryEventCostGems = 0;
    int maxRetries = -1;                  ///< For each run. Unlimited if below 0.
    bool collectRewardsEachMatch = false; ///< If false, the run only pays one reward, at its end.
    int arenaUnlock = 0;

    bool useEventRoster = false;          ///< Whether the player may swap cards.
    bool rosterIncludesInventory = false; ///< Whether the player may use their own cards, at their own levels.
    std::vector<int> validEventIds;       ///< The event's cards, which the player can swap in.
    int commonLevel = 0, rareLevel = 0, epicLevel = 0, legendaryLevel = 0;
    float critOverride = 1;
    int startingResources = 90;

    void Describe(engine::Fields& f);
};

struct SpecialEventRosterIds {
    std::vector<int> ids;
    void Describe(engine::Fields& f);
};

/// An event in the catalog. Events of one type have the same rewards. Entries are counted by edition.
struct SpecialEventInfo : SpecialEventRules {
    struct Message {
        std::string text, icon;
        void Describe(engine::Fields& f);
    };

    EventID eventTypeID = EventID::NoEvent;
    std::string uniqueID; ///< Identifies the edition.
    std::string templateId, localizationKey, cassettePath;
    std::vector<Message> eventDescription;
    int titleColour = 0; ///< A value of `TitleColours`.

    bool timeRestricted = false, repeatYearly = false, hideWhenFinished = false;
    std::int64_t startTime = 0, endTime = 0, previewTime = 0;

    /// Preset cards. The player gets one of these lists at random. Cards from any of them can't be swapped out.
    std::vector<SpecialEventRosterIds> eventRosters;

    // These prefer texts in the player's language to those in the catalog.
    std::string EventName() const;
    std::vector<Message> EventDescription() const;

    bool IsActive(std::int64_t now) const { return !timeRestricted || (startTime <= now && now <= endTime); }
    bool EventOver(std::int64_t now) const { return timeRestricted && now >= endTime; }
    bool IsListed(std::int64_t now) const;
    /// Moves the event's dates to a year, and makes it that year's edition. 29 February becomes the 28th if necessary.
    void ApplyYearlyRepeat(int year);

    bool EntriesRemaining() const;
    bool IsFree() const;
    bool RetriesRemaining() const;
    int NumRetriesRemaining() const;

    /// Returns the level that a card has in this event, counted from 0.
    int GetLevel(const std::string& rarity, int cardId) const;

    void Describe(engine::Fields& f);
};
