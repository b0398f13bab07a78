/*
 * Keeps track of which cards can be upgraded and carries out the upgrades. CheckIfIsUpgradeable
 * and FindUpgradeableCards maintain the list of cards with enough copies, from which
 * CountTotalUpgrades works out a plan with its cost and experience. UpgradePlayer and
 * UpgradeAllPlayers both test with CanPay, take one level at a time with Step and end with
 * FinishUpgrades, which brings the derived values up to date and requests an upload.
 */
#include "game/cards/inventory/CardUpgrades.h"

#include "game/cards/inventory/CardReports.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/settings/Experiments.h"
#include "game/economy/Price.h"
#include "game/persistence/AuditUtils.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/persistence/record/UserData.h"
#include "game/stats/GameStatTracker.h"

#include <algorithm>
#include <fmt/core.h>
#include <limits>

engine::Event<> CardUpgrades::onUpgradeCount;

namespace {
// Counts as no coins as long as there is no user data.
int Coins() { return UserData::Instance() ? UserData::Instance()->FreemiumCurrency() : 0; }
} // namespace

void CardUpgrades::CheckIfIsUpgradeable(const PlayerInfoStatic& card) {
    const auto listed = std::find(upgradeableCards.begin(), upgradeableCards.end(), &card);
    const bool upgradeable = card.IsUpgradeable();
    // The list already agrees with the card, so listeners aren't told about a change that didn't
    // happen.
    if (upgradeable == (listed != upgradeableCards.end())) return;
    if (upgradeable) upgradeableCards.push_back(&card);
    else upgradeableCards.erase(listed);
    Inventory::OnNumUpgradeChange(static_cast<int>(upgradeableCards.size()));
}

void CardUpgrades::FindUpgradeableCards() {
    upgradeableCards.clear();
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
        if (card->IsUpgradeable()) upgradeableCards.push_back(card);
    Inventory::OnNumUpgradeChange(static_cast<int>(upgradeableCards.size()));
    CalculateExperience();
    CountTotalUpgrades();
}

void CardUpgrades::CalculateExperience() const {
    if (!UserData::Available()) return;
    int levels = 0, experience = 0;
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic) {
        levels += card->Level();
        // Adds the gain of each level that the card has passed. A card at level 3 contributes the
        // gains of levels 0, 1 and 2.
        for (int level = 0; level < card->Level(); ++level) experience += card->GetExperienceGains(level);
    }
    UserData::Instance()->CalculateUpgradeModifier(levels);
    UserData::Instance()->CalculateExperiencePoints(experience);
}

void CardUpgrades::CountTotalUpgrades() {
    const bool onlyAffordable = Experiments::Value("onlyAffordableUpgrades") == 1;
    int coins = onlyAffordable ? Coins() : std::numeric_limits<int>::max();
    // Works on a copy, because sorting by price must not disturb the order of UpgradeableCards.
    std::vector<const PlayerInfoStatic*> cards = upgradeableCards;
    if (onlyAffordable)
        std::stable_sort(cards.begin(), cards.end(), [](const PlayerInfoStatic* a, const PlayerInfoStatic* b) {
            return a->GetUpgradeCurrencyCost() < b->GetUpgradeCurrencyCost();
        });

    affordableUpgrades.clear();
    totalUpgradeCost = totalUpgradeXP = totalUpgrades = 0;
    for (const PlayerInfoStatic* card : cards) {
        const int first = card->Level(), pending = card->GetPendingUpgrades();
        int steps = 0;
        for (; steps < pending; ++steps) {
            const int cost = card->GetUpgradeCurrencyCost(first + steps);
            // Ends only this card's steps; the remaining coins go to the next card. With 50 coins,
            // a card whose steps cost 10 and 100 gets one step, and a following card for 20 still
            // gets its own, which leaves 20 coins.
            if (cost > coins) break;
            coins -= cost;
            totalUpgradeCost += cost;
            totalUpgradeXP += card->GetExperienceGains(first + steps);
        }
        totalUpgrades += steps;
        if (steps > 0) affordableUpgrades.emplace_back(card, steps);
    }
    onUpgradeCount();
}

bool CardUpgrades::CanPay(const PlayerInfoStatic& card) const {
    return card.IsUpgradeable() && !Price::Coins(card.GetUpgradeCurrencyCost()).IsUnaffordable();
}

bool CardUpgrades::UpgradePlayer(const PlayerInfoStatic& card) {
    if (!CanPay(card)) return false;
    AuditUtils::TrackInvOp(InvOp::UpgradeCard, std::to_string(card.id));
    if (!Step(card)) return false;
    Inventory::OnPlayerChange(&card);
    FinishUpgrades();
    return true;
}

CardUpgrades::Plan CardUpgrades::UpgradeAllPlayers(const Plan& upgradesToPerform) {
    Plan done;
    AuditUtils::expectingMultiCardChange = true; // every upgraded card loses copies
    // Walks a copy, because the caller may pass affordableUpgrades itself, which
    // CountTotalUpgrades clears and refills.
    for (const auto& [card, steps] : Plan(upgradesToPerform)) {
        int taken = 0;
        // Tests again before each step, since the step before it used up coins and copies and
        // changed the next price. When a card can't go on, the loop moves to the next card of the
        // plan.
        for (; taken < steps && CanPay(*card); ++taken) {
            AuditUtils::TrackInvOp(InvOp::BatchUpgradeCards);
            if (!Step(*card)) break;
            Inventory::OnPlayerChangeLight(card);
        }
        if (taken > 0) done.emplace_back(card, taken);
    }
    // Runs once for the whole batch, so totals and experience aren't recalculated for each level.
    FinishUpgrades();
    return done;
}

bool CardUpgrades::Step(const PlayerInfoStatic& card) {
    UserData& user = *UserData::Instance();
    // The costs and the gain depend on the current level, so they must be read before SetLevel
    // raises it.
    const int coins = card.GetUpgradeCurrencyCost(), copies = card.GetUpgradeCardCost();
    const int experience = card.GetExperienceGains();
    // Payment comes first, so a failed payment leaves the level and the copies untouched.
    if (!Pay(Price::Coins(coins))) return false;
    card.SetLevel(card.Level() + 1);
    card.SetCardCount(card.CardCount() - copies);
    user.SetExperiencePoints(user.ExperiencePoints() + experience);
    // Raised after coins, level and copies have changed, so listeners see the card as it is after
    // the upgrade.
    onUpgraded(card);
    PlayerPrefsHandler::SkipUpgradeTutorial.Set(1); // the player knows how to upgrade now
    GameStatTracker::PlayerUpgraded(card.id);
    GameStatTracker::CriticalUpdated();

    Report::CardUpgraded(card, copies, coins, experience);
    return true;
}

void CardUpgrades::FinishUpgrades() {
    CalculateExperience();
    CountTotalUpgrades();
    FileSave::RequestUploadOfAll();
}
