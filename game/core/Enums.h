#pragma once

#include <string>

/// What a reward gives. Catalogs and saves hold the numbers.
enum class RewardType {
    EventTicket = 45,
    Gold = 50,
    Chest = 52,
    Gem = 55,
    CommonCard = 60,
    RareCard = 70,
    EpicCard = 80,
    Avatar = 83,
    Emote = 84,
    LegendaryCard = 90,
    CardGrant = 100
};

/// The kinds of special event.
enum class EventID { NoEvent, Draft, Feature, Mirror, MergeBonus, MoveTowers, TrapMatch, BossBlitz, MultiDeck };

/// The name by which matches know a kind of event. Empty for `NoEvent` and for what is no kind.
std::string EventIdString(EventID id);
