#pragma once

#include "engine/text/GlyphRun.h"
#include "game/core/texts/LocText.h"
#include "game/events/points/PointEventCatalogs.h"

#include <optional>

/// A point event, and where the player stands in it. Points and claims are read from his record at each question.
class PointEventInfoHandler {
public:
    /// The one that is running now, if any.
    static std::optional<PointEventInfoHandler> Active();

    const PointEventInfo& Info() const { return *info; }
    /// In the order of the track, without those that can't be given.
    const std::vector<PointEventRewardInfo>& Rewards() const { return rewards; }

    int Points() const;
    /// Of the last reward that he has reached; -1 before the first.
    int HighestRewardIndex() const;
    /// None once he has reached all.
    const PointEventRewardInfo* NextReward() const;
    bool HasCompletedEvent() const { return NextReward() == nullptr; }

    bool IsClaimed(const PointEventRewardInfo& reward) const;
    bool IsWaiting(const PointEventRewardInfo& reward) const { return reward.points <= Points() && !IsClaimed(reward); }
    int WaitingRewards() const;
    bool IsRewardAvailable() const { return WaitingRewards() > 0; }
    bool RequestReward(int uniqueId) const;

    /// What he had when he last looked.
    int LastPoints() const;
    void SetLastPoints(int points) const;

    /// "Event rewards include 2 Legendaries!"
    LocText RewardSummary() const;
    engine::Picture IconSprite() const { return Art("icon", "EventIcon"); }
    engine::Picture BannerSprite() const { return Art("banner", "EventBanner"); }
    /// What `<sprite=n>` shows in the event's texts: 0 its icon, and what else the theme brings in
    /// "EventSpriteAsset_N", such as {"1": "EventStar_2"}.
    engine::IconSheet TextIcons() const;
    /// A layout that the theme brings for this part, or else the usual one.
    std::string LayoutOf(const char* part, const char* usual) const;

private:
    engine::Picture Art(const char* what, const char* asset) const;

    const PointEventInfo* info = nullptr; // a catalog never frees its rows
    std::vector<PointEventRewardInfo> rewards;
};
