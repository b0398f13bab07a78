#pragma once

#include "engine/core/Event.h"
#include "game/goods/GrantedReward.h"

#include <optional>

struct Price;

/// Gives goods to the player. Each call checks all lines first, and then gives all of them or none. For rewards that
/// can be claimed only once, see `RewardClaims`.
class Rewards {
public:
    /// Raises `UserData::OnRewardGranted` for each line, which opens a popup if one is needed. Returns nothing if a
    /// line is invalid.
    static std::optional<Goods> Grant(const Goods& goods, RewardSource source, const std::string& title = {});
    /// Grants goods for a price, which is only taken if all of them can be given. Returns nothing if the player can't
    /// pay or a line is invalid.
    static std::optional<Goods> Buy(const Price& price, const Goods& goods, RewardSource source,
                                    const std::string& title = {});
    /// Works like `Grant`, but doesn't raise the event.
    static std::optional<Goods> GrantSilently(const Goods& goods, RewardSource source = {});

    /// Raised when a reward's popup has closed. Outside the menu, raised immediately.
    inline static engine::Event<const GrantedReward&> OnSeen;
};
