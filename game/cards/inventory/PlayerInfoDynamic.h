#pragma once

#include "game/cards/inventory/Rosters.h"

#include <array>
#include <vector>

namespace engine {
class Fields;
}
class PlayerInfoStatic;

/// What the player has of one card.
struct PlayerInfoDynamic {
    int id = 0;
    bool isLocked = false;
    int level = 0;
    int cardCount = 0;
    bool isNew = false;
    std::array<int, Rosters::numRosters> rosterSlots = {-1, -1, -1, -1}; ///< The position in each deck, or -1.

    PlayerInfoDynamic() = default;
    explicit PlayerInfoDynamic(const PlayerInfoStatic& card);
    void Describe(engine::Fields& f);
};

struct PlayerInfoDynamicCatalog {
    std::vector<PlayerInfoDynamic> playerDynamic;
    void Describe(engine::Fields& f);
};
