#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/battle/match/MatchDescription.h"

#include <array>
#include <optional>

namespace TDCore {

/// The upgrades that both sides buy with hammers in a match. Each makes all towers of one card stronger, those that
/// stand and those to come. A slot is a card's place in its side's deck.
class TowerUpgrades : public SceneSingleton<TowerUpgrades> {
public:
    static constexpr std::array UpgradeCost = {100, 200, 400, 700};
    static constexpr int maxLevel = UpgradeCost.size();

    /// How many the side has bought.
    static int LevelOfSlot(bool isPlayer, int slot);
    static int Level(bool isPlayer, int prefabID);
    /// Of the next one. None at the top.
    static std::optional<int> PriceOf(bool isPlayer, int slot);
    static bool CanBuy(bool isPlayer, int slot);
    /// Whether a card of the side is below the top, however dear its next one is.
    static bool AnyLeft(bool isPlayer);

    /// False when there is none to buy or the side can't pay.
    static bool Buy(bool isPlayer, int slot);
    /// One that was bought elsewhere, on the other device or in a recording: the side gets it, and pays if it can.
    static bool Repeat(bool isPlayer, int slot);
    /// Tells the other device of one that the player has bought.
    static void Announce(int slot, int fromLevel);

private:
    static bool Upgrade(bool isPlayer, int slot, bool mustPay);

    std::array<int, MatchSide::deckSize> playerLevels{}, opponentLevels{};
};

} // namespace TDCore
