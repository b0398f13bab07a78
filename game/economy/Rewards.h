#pragma once

#include "engine/core/Event.h"
#include "game/goods/GrantedReward.h"

#include <optional>

struct Price;

/// The one way in which goods reach the player. Each call works all lines out first, and gives all of them or none.
class Rewards {
public:
    /// Raises `UserData::OnRewardGranted` for each line, which opens the popup. None when a line can't be given.
    static std::optional<Goods> Grant(const Goods& goods, RewardSource source, const std::string& title = {});
    /// The same for a price, which is only taken when all can be given. None also when the player can't pay.
    static std::optional<Goods> Buy(const Price& price, const Goods& goods, RewardSource source,
                                    const std::string& title = {});
    /// Without the event, for whoever shows the goods himself: a match's pay, what a chest holds.
    static std::optional<Goods> GrantSilently(const Goods& goods, RewardSource source = {});

    /// The player has closed the popup of this reward.
    inline static engine::Event<const GrantedReward&> OnSeen;
};
