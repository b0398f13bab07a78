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
    /// The bot doesn't upgrade until its next tower costs this much.
    static constexpr int minTowerPrice = 50;

    /// Adds the damage that the towers have dealt since the last call.
    void Watch(const BotView& bot, double now);
    /// Returns nothing while a tower is the better investment.
    std::optional<AiActionUpgrade> Best(const BotView& bot) const;

private:
    struct Card {
        float dealt = 0;  ///< The card's damage in the whole match.
        float recent = 0; ///< The card's damage, where older damage counts less and less.
    };
    std::array<Card, MatchSide::deckSize> cards{};
    double lastWatch = 0;
};

} // namespace TDCore
