#pragma once

#include "game/pass/catalog/BattlePassCatalog.h"

#include <optional>

struct Price;

/// One step of the ladder, with a reward on either track or on both.
struct BattlePassTier {
    int tier = 0;
    std::optional<BattlePassRewardInfo> freeReward, premiumReward;

    const std::optional<BattlePassRewardInfo>& Reward(bool premium) const {
        return premium ? premiumReward : freeReward;
    }
    bool CanClaim(bool premium) const;
    bool CanClaimAny() const { return CanClaim(false) || CanClaim(true); }
};

/// What the premium track adds up to, at least.
struct TotalBattlePassRewards {
    int coins = 0, gems = 0, commons = 0, rares = 0, epics = 0, legendaries = 0, emotes = 0, avatars = 0;

    std::string RewardString() const;
};

/// The rules of the season's pass: what is reached, what can be claimed, and what a tier costs. The record keeps the
/// hearts and the claims.
class BattlePass {
public:
    static constexpr const char* productId = "battle.pass";
    static constexpr const char* plusProductId = "battle.pass.plus";

    static const BattlePassData& PassData();
    /// What this season's bring the player, without those that only a later version can give: they stay open for it.
    static std::vector<BattlePassRewardInfo> Rewards();
    /// In the catalog's order. Chests are those of the player's arena.
    static std::vector<BattlePassTier> Tiers();
    static TotalBattlePassRewards TotalRewards();
    /// The emote of the premium track; -1 without one that the player lacks.
    static int PassEmote();

    /// Also from the month's end until the season's change has run: nothing can be bought for a pass that is about to
    /// go.
    static bool IsOver();
    /// Not in its last five minutes.
    static bool IsOnSale();

    /// The place of the first tier with something to claim, from 1. 0 when there is none.
    static int FirstClaimableIndex();
    static int ClaimableCount();
    /// Takes all that is reached, and answers how many rewards that were.
    static int ClaimAll();

    static Price TierPrice();
    /// False, and nothing changes, when the season is over or the player lacks the gems.
    static bool PurchaseUnlockTier();

    /// He is past the last tier of a season that has a bank.
    static bool IsAccumulatingBank(bool checkVip);
};
