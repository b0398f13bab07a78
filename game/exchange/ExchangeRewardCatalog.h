#pragma once

#include <vector>

namespace engine {
class Fields;
}
class PlayerInfoStatic;

struct ExchangeRewardInfo {
    int playerIn1 = 0, playerIn2 = 0, playerOut = 0;
    void Describe(engine::Fields& f);
};

/// A simpler rule for the result of an exchange: a table of pairs. All other pairs result in a random card of the same
/// rarity that is available in the player's arena. The game's own exchange uses `ExchangeSettings` instead.
struct ExchangeRewardCatalog {
    std::vector<ExchangeRewardInfo> rewards;

    /// Returns nullptr if there is no possible result.
    const PlayerInfoStatic* GetExchangeResult(const PlayerInfoStatic& in1, const PlayerInfoStatic& in2) const;
    void Describe(engine::Fields& f);
};
