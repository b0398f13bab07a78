#pragma once

#include "engine/core/Event.h"
#include "game/cards/inventory/InventoryTopic.h"

#include <map>
#include <utility>
#include <vector>

/// Upgrades cards for copies and coins: one level of one card, or everything that the player can pay for.
class CardUpgrades : InventoryTopic {
public:
    using Plan = std::vector<std::pair<const PlayerInfoStatic*, int /*steps*/>>;

    explicit CardUpgrades(Inventory& inventory) : InventoryTopic(inventory) {}

    /// Returns the cards with enough copies for an upgrade. Cards that have just become upgradeable are at the end.
    const std::vector<const PlayerInfoStatic*>& UpgradeableCards() const { return upgradeableCards; }
    /// Adds the card to `UpgradeableCards` or removes it, depending on whether it has enough copies.
    void CheckIfIsUpgradeable(const PlayerInfoStatic& card);

    /// Upgrades the card by one level. Returns false, without changing anything, if there aren't enough copies or
    /// coins.
    bool UpgradePlayer(const PlayerInfoStatic& card);
    /// Carries out as much of the plan as the player can pay for, and returns what was done.
    Plan UpgradeAllPlayers(const Plan& upgradesToPerform);

    /// Recalculates the upgrade modifier and the experience points that follow from the levels of the player's cards.
    void CalculateExperience() const;

    /// Calculates what "upgrade all" would do now. With the experiment "onlyAffordableUpgrades", this includes only
    /// upgrades for which the player has enough coins, starting with the card whose next upgrade is cheapest.
    void CountTotalUpgrades();
    Plan affordableUpgrades;
    int totalUpgradeCost = 0, totalUpgradeXP = 0, totalUpgrades = 0;
    static engine::Event<> onUpgradeCount;
    /// Raised after each upgrade of a card by one level.
    inline static engine::Event<const PlayerInfoStatic&> onUpgraded;

protected:
    void FindUpgradeableCards();

private:
    bool Step(const PlayerInfoStatic& card);
    void FinishUpgrades();
    bool CanPay(const PlayerInfoStatic& card) const;

    std::vector<const PlayerInfoStatic*> upgradeableCards;
};
