#pragma once

#include "game/core/texts/LocText.h"
#include "game/goods/Goods.h"

#include <functional>

/// What the reward popup shows. The player has all of it already.
struct RewardContents {
    Goods goods;
    LocText title, additionalText;
    std::function<void()> onOk; ///< Once, when the popup has closed.
};
