#pragma once

#include <string>

/// The kinds of reward. Sales list the kinds with higher numbers first.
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

enum class EventID { NoEvent, Draft, Feature, Mirror, MergeBonus, MoveTowers, TrapMatch, BossBlitz, MultiDeck };

/// Returns the name of a kind of event, such as "Draft", or an empty string for `NoEvent` and invalid values.
std::string EventIdString(EventID id);
