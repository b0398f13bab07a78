#pragma once

#include "game/goods/ChestOrigin.h"
#include "game/goods/Goods.h"

/// Where a reward comes from. Chests and cards use the same values.
using RewardSource = Chests::ChestOrigin;

/// What the player got for one line of goods, for the windows that show it and for reports.
struct GrantedReward {
    RewardSource source{};
    RewardLine line;   ///< The reward as it was promised.
    Goods goods;       ///< What the player got: the drawn card, everything in a chest, gems for a duplicate.
    std::string title; ///< A text tag for the popup, instead of the kind's own title.
    /// The step at which the reward was claimed: the trophies on the trophy road, the tier of the pass, the day of the
    /// check-in, the points in a point event, or the `EventID` of a special event.
    int step = 0;
};
