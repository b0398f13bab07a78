#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

#include <optional>

/// A player in a list, such as a ranking or friends. Layout "ui/PlayerRow"; its child "Actions" is for buttons.
class PlayerRow : public engine::Component {
public:
    struct Player {
        std::string name; ///< Shown as written: markup in it has no effect.
        int avatar = 0;
        int rank = 0; ///< 0 if the list has no ranks. Ranks 1 to 3 are shown on gold.
        LocText detail;
        std::optional<int> score;
        std::string scoreIcon = "Icons/trophy";
        std::optional<bool> isOnline;
        bool isSelf = false, isVip = false;
    };
    void Show(const Player& player);
};
