#pragma once

#include "engine/text/GlyphRun.h"
#include "game/core/texts/LocText.h"
#include "game/events/points/PointEventCatalogs.h"

#include <optional>

/// A point event and the player's progress in it. Reads points and claims from the player's record on each call.
class PointEventInfoHandler {
public:
    /// Returns the event that is running now, if any.
    static std::optional<PointEventInfoHandler> Active();

    const PointEventInfo& Info() const { return *info; }
    /// Returns the rewards in the order of the track, without those that can't be given.
    const std::vector<PointEventRewardInfo>& Rewards() const { return rewards; }

    int Points() const;
    /// Returns the index of the last reward that the player has reached, or -1 before the first.
    int HighestRewardIndex() const;
    /// Returns nullptr once the player has reached all rewards.
    const PointEventRewardInfo* NextReward() const;
    bool HasCompletedEvent() const { return NextReward() == nullptr; }

    bool IsClaimed(const PointEventRewardInfo& reward) const;
    bool IsWaiting(const PointEventRewardInfo& reward) const { return reward.points <= Points() && !IsClaimed(reward); }
    int WaitingRewards() const;
    bool IsRewardAvailable() const { return WaitingRewards() > 0; }
    bool RequestReward(int uniqueId) const;

    // These let the menu notice new points.
    int LastPoints() const;
    void SetLastPoints(int points) const;

    /// Returns a text such as "Event rewards include 2 Legendaries!"
    LocText RewardSummary() const;
    engine::Picture IconSprite() const { return Art("icon", "EventIcon"); }
    engine::Picture BannerSprite() const { return Art("banner", "EventBanner"); }
    /// Returns the pictures for `<sprite=n>` in the event's texts: 0 is the event's icon, and a theme can add others in
    /// "EventSpriteAsset_N", such as {"1": "EventStar_2"}.
    engine::IconSheet TextIcons() const;
    /// Returns the theme's own layout for this part, or else `usual`.
    std::string LayoutOf(const char* part, const char* usual) const;

private:
    engine::Picture Art(const char* what, const char* asset) const;

    const PointEventInfo* info = nullptr; // stays valid, because catalogs never free their rows
    std::vector<PointEventRewardInfo> rewards;
};
