#pragma once

#include "game/core/texts/LocText.h"
#include "game/goods/Goods.h"

#include <functional>

/// What the reward popup shows. The player already owns all of it.
struct RewardContents {
    Goods goods;
    LocText title, additionalText;
    std::function<void()> onOk; ///< Called once, when the popup has closed. Outside the menu, called immediately.
};
