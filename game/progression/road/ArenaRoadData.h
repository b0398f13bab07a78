#pragma once

#include "game/progression/arenas/catalog/ArenaInfo.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"

#include <optional>
#include <span>

class PlayerInfoStatic;
struct ArenaCatalog;

/// Where an arena begins.
struct ArenaThresholdInfo {
    ArenaInfo arenaInfo;
    /// The cards that chests hold from here on.
    std::vector<const PlayerInfoStatic*> UnlockedCards() const;
};

/// A step of the road: a reward or the beginning of an arena.
struct ArenaRoadSectionInfo {
    int trophy = 0;
    int upgradeLevel = 0; ///< Percent of critical damage, which only counts while the upgrade road is on.
    std::optional<TrophyRewardInfo> trophyRewardInfo;
    std::optional<ArenaThresholdInfo> thresholdInfo;

    bool IsReward() const { return trophyRewardInfo.has_value(); }
    bool IsThreshold() const { return thresholdInfo.has_value(); }
};

/// The trophy road as one ladder of rewards and arenas, how far the player has climbed it, and what he may take.
/// A level is the index of a step; -1 is below the first.
class ArenaRoadData {
public:
    /// The road of the loaded content, without the rewards that can't be given. A screen keeps a copy.
    static const ArenaRoadData& Current();
    ArenaRoadData() = default;
    /// It ends with the arena after that of its last reward.
    ArenaRoadData(std::vector<TrophyRewardInfo> rewards, const ArenaCatalog& arenas);

    std::span<const TrophyRewardInfo> Rewards() const { return rewards; }
    std::span<const ArenaRoadSectionInfo> SectionInfos() const { return sectionInfos; }

    int GetHighestTrophyRewardLevel() const;
    int GetHighestUpgradeRewardLevel() const;
    /// Reached both by trophies and by critical damage.
    int GetHighestRewardLevel() const;
    /// None when an arena comes first.
    const TrophyRewardInfo* NextReward() const;
    int UnclaimedRewardsCount() const;

    static bool UsesUpgradeRoad();
    static float CritPercentage();
    /// The player has come far enough, whether or not he has taken it.
    static bool IsReceivable(const TrophyRewardInfo& reward);
    static bool IsClaimable(const TrophyRewardInfo& reward);

    /// False when it is out of reach, taken, or refused for want of a connection.
    static bool Claim(const TrophyRewardInfo& reward);
    /// Takes all that can be taken, in one frame and so in one commit. Answers how many.
    int ClaimAll() const;

private:
    std::vector<TrophyRewardInfo> rewards;
    std::vector<ArenaRoadSectionInfo> sectionInfos;
};
