#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/opponents/planner/AiActionUpgrade.h"

#include <array>
#include <optional>

namespace TDCore {

/// Watches which cards do a bot's work, as a player would, and tells when an upgrade brings more for its price than
/// another tower.
class Bargains {
public:
    static constexpr int minTowerPrice = 50; ///< The first five towers come before any upgrade.

    /// Takes in what the towers have dealt since the last time.
    void Watch(const BotView& bot, double now);
    /// None while hammers are better spent on a tower.
    std::optional<AiActionUpgrade> Best(const BotView& bot) const;

private:
    struct Card {
        float dealt = 0;  ///< In the whole match.
        float recent = 0; ///< Fades.
    };
    std::array<Card, MatchSide::deckSize> cards{};
    double lastWatch = 0;
};

} // namespace TDCore
