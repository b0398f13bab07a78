#pragma once

#include "engine/core/Event.h"
#include "game/cards/inventory/InventoryTopic.h"

#include <map>
#include <utility>
#include <vector>

/// Levels for copies and coins: one step of one card, or all that the player can pay.
class CardUpgrades : InventoryTopic {
public:
    using Plan = std::vector<std::pair<const PlayerInfoStatic*, int /*steps*/>>;

    explicit CardUpgrades(Inventory& inventory) : InventoryTopic(inventory) {}

    /// The cards with enough copies, in the order in which they got them.
    const std::vector<const PlayerInfoStatic*>& UpgradeableCards() const { return upgradeableCards; }
    /// Called whenever the copies or the level of a card changed.
    void CheckIfIsUpgradeable(const PlayerInfoStatic& card);

    /// One step. False, and nothing happens, when copies or coins are missing.
    bool UpgradePlayer(const PlayerInfoStatic& card);
    /// As many steps as planned and payable. Answers what was done.
    Plan UpgradeAllPlayers(const Plan& upgradesToPerform);

    /// Levels make the player's towers stronger and their critical hits harder.
    void CalculateExperience() const;

    /// Works out what "upgrade all" would do now: with an experiment only what the coins pay, cheapest first.
    void CountTotalUpgrades();
    Plan affordableUpgrades;
    int totalUpgradeCost = 0, totalUpgradeXP = 0, totalUpgrades = 0;
    static engine::Event<> onUpgradeCount;
    /// The card has reached its present level.
    inline static engine::Event<const PlayerInfoStatic&> onUpgraded;

protected:
    void FindUpgradeableCards();

private:
    bool Step(const PlayerInfoStatic& card);
    void FinishUpgrades();
    bool CanPay(const PlayerInfoStatic& card) const;

    std::vector<const PlayerInfoStatic*> upgradeableCards;
};
