#pragma once

#include "game/battle/match/MatchDescription.h"
#include "game/core/singletons/SceneSingleton.h"

#include <array>
#include <optional>

namespace TDCore {

/// The upgrades that both sides buy with hammers in a match. Each makes all towers of one card stronger, including
/// those built later. A slot is a card's position in its side's deck.
class TowerUpgrades : public SceneSingleton<TowerUpgrades> {
public:
    static constexpr std::array UpgradeCost = {100, 200, 400, 700};
    static constexpr int maxLevel = UpgradeCost.size();

    /// These return how many upgrades the side has bought for a card.
    static int LevelOfSlot(bool isPlayer, int slot);
    static int Level(bool isPlayer, int prefabID);
    /// Returns the price of the next upgrade, or nothing at the highest level.
    static std::optional<int> PriceOf(bool isPlayer, int slot);
    static bool CanBuy(bool isPlayer, int slot);
    /// Returns whether any card of the side can still be upgraded, regardless of the price.
    static bool AnyLeft(bool isPlayer);

    /// Buys the next upgrade. Returns false if the side can't do that now.
    static bool Buy(bool isPlayer, int slot);
    /// Gives the side the next upgrade even if it can't pay. If it can, it pays.
    static bool Repeat(bool isPlayer, int slot);
    /// Tells the other device about an upgrade that the player has bought.
    static void Announce(int slot, int fromLevel);

private:
    static bool Upgrade(bool isPlayer, int slot, bool mustPay);

    std::array<int, MatchSide::deckSize> playerLevels{}, opponentLevels{};
};

} // namespace TDCore
