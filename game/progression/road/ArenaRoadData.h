#pragma once

#include "game/progression/arenas/catalog/ArenaInfo.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"

#include <optional>
#include <span>

class PlayerInfoStatic;
struct ArenaCatalog;

/// The beginning of an arena.
struct ArenaThresholdInfo {
    ArenaInfo arenaInfo;
    /// Returns the cards that this arena unlocks.
    std::vector<const PlayerInfoStatic*> UnlockedCards() const;
};

/// A step of the trophy road: a reward or the beginning of an arena.
struct ArenaRoadSectionInfo {
    int trophy = 0;
    /// The critical damage that the step requires, in percent. Only counts if the upgrade road is on.
    int upgradeLevel = 0;
    std::optional<TrophyRewardInfo> trophyRewardInfo;
    std::optional<ArenaThresholdInfo> thresholdInfo;

    bool IsReward() const { return trophyRewardInfo.has_value(); }
    bool IsThreshold() const { return thresholdInfo.has_value(); }
};

/// The trophy road as a list of rewards and arenas, with the player's progress and what they can claim. A level is the
/// index of a step, or -1 before the first.
class ArenaRoadData {
public:
    /// Returns the road of the loaded content, without rewards that can't be given. Newer content replaces it.
    static const ArenaRoadData& Current();
    ArenaRoadData() = default;
    /// The road ends with the arena after the one with its last reward.
    ArenaRoadData(std::vector<TrophyRewardInfo> rewards, const ArenaCatalog& arenas);

    std::span<const TrophyRewardInfo> Rewards() const { return rewards; }
    std::span<const ArenaRoadSectionInfo> SectionInfos() const { return sectionInfos; }

    int GetHighestTrophyRewardLevel() const;
    int GetHighestUpgradeRewardLevel() const;
    /// Returns the level that the player has reached with both trophies and critical damage.
    int GetHighestRewardLevel() const;
    /// Returns nullptr if the next step is an arena or the road has ended.
    const TrophyRewardInfo* NextReward() const;
    int UnclaimedRewardsCount() const;

    static bool UsesUpgradeRoad();
    static float CritPercentage();
    /// Returns whether the player has reached the reward, even if it is already claimed.
    static bool IsReceivable(const TrophyRewardInfo& reward);
    static bool IsClaimable(const TrophyRewardInfo& reward);

    /// Claims the reward. Returns false if it can't be claimed now.
    static bool Claim(const TrophyRewardInfo& reward);
    /// Claims everything that can be claimed, in one frame and so in one save. Returns the number of rewards.
    int ClaimAll() const;

private:
    std::vector<TrophyRewardInfo> rewards;
    std::vector<ArenaRoadSectionInfo> sectionInfos;
};
