#pragma once

#include "game/pass/catalog/BattlePassCatalog.h"

#include <optional>

struct Price;

/// A tier of the pass, with a reward on one or both tracks.
struct BattlePassTier {
    int tier = 0;
    std::optional<BattlePassRewardInfo> freeReward, premiumReward;

    const std::optional<BattlePassRewardInfo>& Reward(bool premium) const {
        return premium ? premiumReward : freeReward;
    }
    bool CanClaim(bool premium) const;
    bool CanClaimAny() const { return CanClaim(false) || CanClaim(true); }
};

/// Players get at least this from the premium track.
struct TotalBattlePassRewards {
    int coins = 0, gems = 0, commons = 0, rares = 0, epics = 0, legendaries = 0, emotes = 0, avatars = 0;

    std::string RewardString() const;
};

/// The rules of the season's pass: what has been reached, what can be claimed, and what a tier costs. The player's
/// record contains their points, which players see as hearts, and the claims.
class BattlePass {
public:
    static constexpr const char* productId = "battle.pass";
    static constexpr const char* plusProductId = "battle.pass.plus";

    static const BattlePassData& PassData();
    /// Returns this season's rewards for the player. Leaves out rewards that this version of the game can't give, so
    /// that the player can claim them after an update.
    static std::vector<BattlePassRewardInfo> Rewards();
    /// Returns the tiers in the order of the catalog, with the chests of the player's arena.
    static std::vector<BattlePassTier> Tiers();
    static TotalBattlePassRewards TotalRewards();
    /// Returns the premium track's first emote, or -1 if there is none. Ignores emotes that the player got elsewhere.
    static int PassEmote();

    /// Returns whether the season is over. This is already true between the end of the month and the moment when the
    /// menu starts the next season, because nothing should be bought for a pass that is about to end.
    static bool IsOver();
    /// Returns false in the last five minutes of the season, and once it is over.
    static bool IsOnSale();

    /// Returns the position of the first tier with something to claim, counted from 1, or 0 if there is none.
    static int FirstClaimableIndex();
    static int ClaimableCount();
    /// Claims all rewards that can be claimed, and returns how many were given.
    static int ClaimAll();

    static Price TierPrice();
    /// Returns false, without changing anything, if the season is over or the player doesn't have enough gems.
    static bool PurchaseUnlockTier();

    /// Returns whether the player has reached the last tier of a season with a bonus bank. With `checkVip`, only
    /// returns true if the player owns the pass.
    static bool IsAccumulatingBank(bool checkVip);
};
