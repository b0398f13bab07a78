/*
 * Loads the three card catalogs from JSON and makes sure that they can be used together. `Read`
 * takes each one through `PublishedOrOwn`, which parses the published text and lets `Adapt`
 * compare it with the shipped copy. Checks fail by throwing from `Require`, and `PublishedOrOwn`
 * turns that into a warning and a fallback if a different shipped copy exists. A last check across
 * the catalogs looks for a deck row for each card.
 */
#include "game/cards/catalog/CardCatalogs.h"

#include "engine/core/Json.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/diagnostics/FirebaseLog.h"

#include <algorithm>
#include <fmt/core.h>

namespace {

// Larger numbers in a catalog are treated as mistakes.
constexpr int maxLevels = 100;
/// The limit for the copies, coins and experience of one upgrade.
constexpr int maxStepAmount = 10'000'000;

constexpr int placesOfADeck = 5; // screens and matches expect this number

struct CardList {
    std::vector<PlayerInfoStatic> playerStatic;
    void Describe(engine::Fields& f) { f("playerStatic", playerStatic); }
};
struct RowList {
    std::vector<InventoryInfo> inventory;
    void Describe(engine::Fields& f) { f("inventory", inventory); }
};

void Require(bool holds, const char* otherwise) {
    if (!holds) throw std::runtime_error(otherwise);
}

// Searches from the end, so the last of several rows with the same type counts. A type without a
// row has 0 places.
int PlacesFor(const std::string& type, const std::vector<InventoryInfo>& rows) {
    const auto row = std::find_if(rows.rbegin(), rows.rend(), [&](const auto& each) { return each.type == type; });
    return row != rows.rend() ? row->rosterCount : 0;
}

// Each check throws if the catalog can't be used. A published catalog must have at least the cards of the shipped one,
// since players own them. Further cards are dropped, because only a later version of the game has their towers.

void Check(const InventoryItemUpgrade& row) {
    const auto isSane = [](int number) { return number >= 0 && number <= maxStepAmount; };
    for (const std::vector<int>* steps : {&row.required, &row.currency, &row.experience}) {
        // Coins and experience may have more steps than the copies but not fewer, so each upgrade
        // that can be bought has both: 10 steps of copies need 10 to 100 of the others.
        Require(steps->size() >= row.required.size() && steps->size() <= maxLevels, "upgrades have uneven steps");
        Require(std::all_of(steps->begin(), steps->end(), isSane), "an upgrade step has an invalid number");
    }
}

void Adapt(CardList& list, const CardList& own) {
    Require(list.playerStatic.size() >= own.playerStatic.size(), "cards are missing");
    // `own` is empty if there is nothing to compare with. Resizing to its size would then drop all
    // cards.
    if (!own.playerStatic.empty()) list.playerStatic.resize(own.playerStatic.size());
    // Counted after the list is cut, because a starter among the dropped cards can't fill a deck.
    Require(std::ranges::count(list.playerStatic, true, &PlayerInfoStatic::starter) >= placesOfADeck,
            "a new player's deck wouldn't be full");
    for (int id = 0; id < std::ssize(list.playerStatic); ++id) {
        Require(list.playerStatic[id].id == id, "a card's position doesn't match its id");
        Check(list.playerStatic[id].ownUpgrades);
    }
}

void Adapt(const RowList& list, const RowList& own) {
    Require(list.inventory.size() == 1 && list.inventory[0].rosterCount == placesOfADeck,
            "a deck isn't one row of five");
    for (const InventoryInfo& row : own.inventory)
        Require(PlacesFor(row.type, list.inventory) > 0, "the deck has no place for the cards that players own");
}

void Adapt(const UpgradeInfoData& table, const UpgradeInfoData& own) {
    for (const InventoryItemUpgrade& row : table.upgrade) Check(row);
    // If the shipped row of a rarity ends at level 10, the published one must reach at least 10.
    for (const InventoryItemUpgrade& row : own.upgrade)
        Require(table.Of(row.rarity).TopLevel() >= row.TopLevel(), "cards would lose levels");
}

// Without a shipped copy this is an empty catalog, against which the comparisons in `Adapt` demand
// nothing.
template <class T> T Own(const std::string& name) {
    const AssetManager::Text text = AssetManager::BuiltInCopy(name);
    return text ? engine::FromJson<T>(*text) : T();
}

template <class T> T PublishedOrOwn(const std::string& name, const AssetManager::Text& published) {
    Require(published.has_value(), "A catalog of cards is missing");
    const AssetManager::Text own = AssetManager::BuiltInCopy(name);
    try {
        T catalog = engine::FromJson<T>(*published);
        // A text equal to the shipped one needs no comparison with itself, so an empty catalog
        // stands in for it. The checks of the numbers still run.
        Adapt(catalog, published == own ? T() : Own<T>(name));
        return catalog;
    } catch (const std::exception& failure) {
        // Falling back makes sense only if there is a shipped copy and it differs from the text
        // that has just failed.
        if (!own || published == own) throw;
        FirebaseLog::Warn(fmt::format("Can't use the published catalog {}: {}", name, failure.what()));
        return Own<T>(name);
    }
}

// True for an empty list of cards, which is why `Read` tests for that separately.
bool FitTogether(const CardCatalogs& catalogs) {
    return std::all_of(catalogs.cards.begin(), catalogs.cards.end(),
                       [&](const PlayerInfoStatic& card) { return PlacesFor(card.type, catalogs.rows) > 0; });
}

} // namespace

void InventoryInfo::Describe(engine::Fields& f) { f("type", type)("rosterCount", rosterCount); }

CardCatalogs CardCatalogs::Read() {
    CardCatalogs catalogs{
        PublishedOrOwn<CardList>("players", AssetManager::LoadPlayerData()).playerStatic,
        PublishedOrOwn<RowList>("inventory", AssetManager::LoadInventoryData()).inventory,
        PublishedOrOwn<UpgradeInfoData>("inventoryUpgrade", AssetManager::LoadInventoryUpgradeData())};
    if (FitTogether(catalogs)) return catalogs;
    // The other two catalogs contain everything that the shipped cards need.
    FirebaseLog::Warn("The published catalog players has a card without a row in the deck");
    // `Own` returns no cards if there is no shipped copy, and the next line then throws.
    catalogs.cards = Own<CardList>("players").playerStatic;
    Require(!catalogs.cards.empty() && FitTogether(catalogs), "The catalogs of cards don't fit together");
    return catalogs;
}
