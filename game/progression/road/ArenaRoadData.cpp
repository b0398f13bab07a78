#include "game/progression/road/ArenaRoadData.h"

#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "game/progression/arenas/catalog/TrophyRewardCatalog.h"
#include "game/progression/chests/Chests.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>

namespace {

bool HasTrophiesFor(int trophy) { return UserData::Instance()->TotalTrophies() >= trophy; }
bool HasCritFor(int upgradeLevel) {
    return !ArenaRoadData::UsesUpgradeRoad() || ArenaRoadData::CritPercentage() >= static_cast<float>(upgradeLevel);
}

/// Returns the index of the last step before the first one that fails the test, or -1.
template <class Test> int HighestLevel(std::span<const ArenaRoadSectionInfo> steps, Test isPassed) {
    return static_cast<int>(std::ranges::find_if_not(steps, isPassed) - steps.begin()) - 1;
}

} // namespace

std::vector<const PlayerInfoStatic*> ArenaThresholdInfo::UnlockedCards() const {
    return Inventory::Instance()->GetPlayersUnlockedAtArena(arenaInfo.id);
}

const ArenaRoadData& ArenaRoadData::Current() {
    static ArenaRoadData road;
    static std::pair<const void*, const void*> editions; // catalogs are never freed, so a new one has a new address
    const TrophyRewardCatalog& catalog = TrophyRewardCatalog::Current();
    if (const decltype(editions) loaded{&catalog, &ArenaCatalog::Current()};
        std::exchange(editions, loaded) != loaded) {
        std::vector<TrophyRewardInfo> sound = catalog.rewards;
        std::erase_if(sound, [](const TrophyRewardInfo& reward) {
            if (RewardKind::CanGive(reward)) return false;
            engine::Log::Warning("Reward {} of the trophy road can't be given, and is left out", reward.uniqueID);
            return true;
        });
        road = {std::move(sound), ArenaCatalog::Current()};
    }
    return road;
}

ArenaRoadData::ArenaRoadData(std::vector<TrophyRewardInfo> allRewards, const ArenaCatalog& arenas)
    : rewards(std::move(allRewards)) {
    if (rewards.empty()) return;
    for (const TrophyRewardInfo& reward : rewards)
        sectionInfos.push_back({reward.trophy, reward.upgradeLevel, reward, {}});
    const int lastArena =
        arenas.GetCurrentArenaLevel(std::ranges::max(rewards, {}, &TrophyRewardInfo::trophy).trophy) + 1;
    for (const ArenaInfo& arena : arenas.arena)
        if (arena.id <= lastArena) sectionInfos.push_back({arena.trophyMin, 0, {}, ArenaThresholdInfo{arena}});
    std::ranges::stable_sort(sectionInfos, {}, &ArenaRoadSectionInfo::trophy);
}

// ---------------------------------------------------------------- how far the player is

bool ArenaRoadData::UsesUpgradeRoad() { return NbGameManager::settings.useUpgradeRoad; }
float ArenaRoadData::CritPercentage() { return UserData::Instance()->CurrentCriticalMultiplier() * 100; }

int ArenaRoadData::GetHighestTrophyRewardLevel() const {
    return HighestLevel(sectionInfos, [](const auto& step) { return HasTrophiesFor(step.trophy); });
}

int ArenaRoadData::GetHighestUpgradeRewardLevel() const {
    return HighestLevel(sectionInfos, [](const auto& step) { return HasCritFor(step.upgradeLevel); });
}

int ArenaRoadData::GetHighestRewardLevel() const {
    return std::min(GetHighestTrophyRewardLevel(), GetHighestUpgradeRewardLevel());
}

const TrophyRewardInfo* ArenaRoadData::NextReward() const {
    const int next = GetHighestRewardLevel() + 1;
    return next < std::ssize(sectionInfos) && sectionInfos[next].IsReward() ? &*sectionInfos[next].trophyRewardInfo
                                                                            : nullptr;
}

// ---------------------------------------------------------------- claims

bool ArenaRoadData::IsReceivable(const TrophyRewardInfo& reward) {
    return HasTrophiesFor(reward.trophy) && HasCritFor(reward.upgradeLevel);
}

bool ArenaRoadData::IsClaimable(const TrophyRewardInfo& reward) {
    return IsReceivable(reward) && !UserData::Instance()->HasReceivedReward(reward.uniqueID);
}

int ArenaRoadData::UnclaimedRewardsCount() const {
    return static_cast<int>(std::ranges::count_if(rewards, &IsClaimable));
}

bool ArenaRoadData::Claim(const TrophyRewardInfo& reward) {
    if (!IsClaimable(reward) || !UserData::Instance()->RequestReward(reward)) return false;
    GameStatTracker::TrophyRoadEarned(reward.uniqueID);
    return true;
}

int ArenaRoadData::ClaimAll() const {
    if (!NbGameManager::ConnectionCheck()) return 0;
    const Chests::SkipChestOpening withoutReveal;
    // Iterate over a copy, because claims run listeners.
    return static_cast<int>(std::ranges::count_if(std::vector(rewards), &Claim));
}
