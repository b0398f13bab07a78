#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/opponents/planner/AiActionUpgrade.h"

#include <array>
#include <optional>

namespace TDCore {

/// Watches which cards do most of a bot's damage, as a player would. Decides when an upgrade is worth more for its
/// price than another tower.
class Bargains {
public:
    static constexpr int minTowerPrice = 50; ///< The first five towers come before any upgrade.

    /// Adds the damage that the towers have dealt since the last call.
    void Watch(const BotView& bot, double now);
    /// Returns nothing while a tower is the better investment.
    std::optional<AiActionUpgrade> Best(const BotView& bot) const;

private:
    struct Card {
        float dealt = 0;  ///< In the whole match.
        float recent = 0; ///< Decreases over time.
    };
    std::array<Card, MatchSide::deckSize> cards{};
    double lastWatch = 0;
};

} // namespace TDCore
