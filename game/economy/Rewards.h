#pragma once

#include "engine/core/Fields.h"
#include "game/economy/ChestOrigin.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// What a catalog promises: a line of the trophy road, the pass, an event and so on. Each catalog adds its own fields.
struct RewardLine {
    std::string rewardType; ///< "Gold", "Gems", "Chest", "Card", ...
    int amount = 0;
    std::string rewardId; ///< Which chest, card, emote or avatar.
    int rewardArena = 0;  ///< Chests hold what this arena offers.
    int uniqueID = 0;     ///< By this the player's record remembers that it was claimed.
    std::string cardPool; ///< Cards come from this pool instead of their usual one.

    void Describe(engine::Fields& f);
};

struct TrophyRewardInfo : RewardLine {
    int trophy = 0; ///< Claimable with this many trophies.
    int upgradeLevel = 0;
    void Describe(engine::Fields& f);
};

/// Where a reward comes from: the same places as for chests and cards.
using RewardSource = Chests::ChestOrigin;

/// What a player got, for windows that show it and for analytics.
struct GrantedReward {
    RewardSource source;
    RewardLine line;
    int coins = 0, gems = 0, tickets = 0;
    int card = -1;          ///< The card that a card reward became.
    bool duplicate = false; ///< An emote or avatar that the player had: the gems are for it.
};

/// The one way in which rewards of all sources reach the player.
///
/// A reward is worked out first and given second. Between the two its claim is recorded, so that nothing is recorded
/// that can't be given, and nothing given twice.
class Rewards {
public:
    /// Gives the reward, and notes in the record what the source doesn't know yet.
    using Give = std::function<void(GrantedReward&)>;
    /// Works a reward out. None when it can't be given: no such chest, no such card.
    using Prepare = std::function<Give(const RewardLine&, RewardSource)>;

    /// Whoever owns a type of reward says how it is given. The record itself knows coins, gems, event
    /// tickets, emotes and avatars.
    static void AddType(const std::string& rewardType, Prepare prepare);

    static Give WorkOut(const RewardLine& line, RewardSource source);
};
