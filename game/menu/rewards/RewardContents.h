#pragma once

#include "game/core/texts/LocText.h"

#include <functional>
#include <utility>
#include <vector>

class PlayerInfoStatic;

/// What the reward popup shows. The player has all of it already.
struct RewardContents {
    using Cards = std::vector<std::pair<const PlayerInfoStatic*, int /*count*/>>;

    Cards cards;
    int coins = 0, gems = 0, eventTickets = 0;
    std::vector<int> emotes, avatars;
    LocText title, additionalText;
    std::function<void()> onOk; ///< Once, when the popup has closed.
};
