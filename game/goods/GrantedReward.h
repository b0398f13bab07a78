#pragma once

#include "game/goods/ChestOrigin.h"
#include "game/goods/Goods.h"

/// Where a reward comes from: the same places as for chests and cards.
using RewardSource = Chests::ChestOrigin;

/// What a player got for one line, for windows that show it and for reports.
struct GrantedReward {
    RewardSource source{};
    RewardLine line;   ///< As it was promised.
    Goods goods;       ///< What it became: the card that was drawn, all that a chest held, gems for a duplicate.
    std::string title; ///< A tag for the popup, in place of the kind's own.
    /// Where on its track it was claimed: the road's trophies, the pass's tier, the check-in's day, a point event's
    /// points, a special event's `EventID`.
    int step = 0;
};
