#pragma once

#include "engine/scene/Component.h"
#include "game/core/texts/LocText.h"

#include <optional>

/// Somebody in a list: a ranking, friends, requests. Layout "ui/PlayerRow"; buttons go into its child "Actions".
class PlayerRow : public engine::Component {
public:
    struct Player {
        std::string name; ///< Shown as it is: tags in it mean nothing.
        int avatar = 0;
        int rank = 0; ///< 0: the list has none. The first three stand on gold.
        LocText detail;
        std::optional<int> score;
        std::string scoreIcon = "Icons/trophy";
        std::optional<bool> isOnline;
        bool isSelf = false, isVip = false;
    };
    void Show(const Player& player);
};
