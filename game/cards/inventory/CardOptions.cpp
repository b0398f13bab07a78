/*
 * Gives testers options and actions that change the player's cards outside the normal rules. The
 * options keep a card id, a quantity and a level, which UnlockCards passes to the inventory for
 * one card. SetCardLevels, UnlockAll, ResetAllCardLevels and BuildFromFile change many cards and
 * then call Accept, which gives the audit a new starting point, recalculates what depends on the
 * levels, saves and tells the listeners. MessUpMyInventory leaves out Accept, so that the audit
 * has something to find.
 */
#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/inventory/PlayerInfoDynamic.h"
#include "game/core/testers/Option.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/AuditUtils.h"

#include <charconv>

namespace CardOptions {
namespace {

// These keep their values between actions. Without any input, UnlockCards asks for one copy of
// card 1 at level 0.
int cardId = 1, cardQuantity = 1, cardLevel = 0, cardLevels = 1;

Inventory& Cards() { return *Inventory::Instance(); }
constexpr auto isLoaded = &Inventory::FinishedLoading;

/// Displays and saves changes that bypassed the rules. The audit would otherwise take lost copies or levels for damage.
void Accept() {
    // The empty list replaces the values that the audit compares with, so this has to come before
    // the save.
    AuditUtils::UpdateInvIntegrityParams({});
    // CountTotalUpgrades reads the list of upgradeable cards, so each card's place in that list
    // has to be corrected first.
    for (const PlayerInfoStatic* card : Cards().playerInfoStatic) Cards().CheckIfIsUpgradeable(*card);
    Cards().CalculateExperience();
    Cards().CountTotalUpgrades();
    Cards().SavePlayerInfoDynamicCatalog();
    for (const PlayerInfoStatic* card : Cards().playerInfoStatic) Inventory::OnPlayerChangeLight(card);
    Inventory::OnPlayerChange(nullptr);
}

// Uses the overload with a level, which sets the number of copies instead of adding to it. Running
// the action twice with a quantity of 5 leaves 5 copies, not 10.
void UnlockCards() {
    if (const PlayerInfoStatic* card = Cards().GetPlayerInfoStatic(cardId))
        Cards().AddCards(*card, cardQuantity, cardLevel);
    else engine::Log::Warning("There is no card {}.", cardId);
}

void SetCardLevels(int shown) {
    // Stored levels start at 0 for each rarity, but shown levels start at the number given here. A
    // shown level of 9 is therefore stored as 8 for a common card and as 4 for an epic one.
    static const std::map<std::string, int> firstShownLevel{{"Common", 1}, {"Rare", 3}, {"Epic", 5}, {"Legendary", 7}};
    cardLevels = shown;
    for (const PlayerInfoStatic* card : Cards().playerInfoStatic) {
        card->SetIsLocked(false);
        // A card whose rarity isn't in the table is unlocked but keeps its level.
        if (firstShownLevel.contains(card->rarity))
            card->SetLevel(std::max(shown, 0) - firstShownLevel.at(card->rarity));
    }
    Accept();
}

void UnlockAll(bool onlyDiscoverable) {
    // A card that is passed over keeps its state. It isn't locked again if the player already owns
    // it.
    for (const PlayerInfoStatic* card : Cards().playerInfoStatic)
        if (!onlyDiscoverable || !card->IsNonDiscoverable()) card->SetIsLocked(false);
    Accept();
}

void ResetAllCardLevels() {
    // Only the level in the record changes. Copies and locks stay as they are.
    for (const PlayerInfoStatic* card : Cards().playerInfoStatic) Cards().GetPlayerInfoDynamic(card->id)->level = 0;
    Accept();
}

/// Causes one of four kinds of damage for the audit to find.
void MessUpMyInventory() {
    const int count = static_cast<int>(Cards().playerInfoStatic.size());
    const int kind = NbRandom::Next(4);
    if (kind == 0)
        for (int id = 0; id < count; ++id) {
            PlayerInfoDynamic& record = *Cards().GetPlayerInfoDynamic(id);
            record.isLocked = true;
            record.level = record.cardCount = 0;
        }
    // The same card can be drawn more than once, so these kinds affect at most ten cards. With
    // kind 1, a card drawn twice loses 20 copies; with kind 3, it ends up as it was. Kind 0 is
    // already done and passes through without effect.
    for (int i = 0; i < 10; ++i) {
        PlayerInfoDynamic& record = *Cards().GetPlayerInfoDynamic(NbRandom::Next(count));
        if (kind == 1) record.cardCount -= 10;
        if (kind == 2) --record.level;
        if (kind == 3) record.isLocked = !record.isLocked;
    }
    // Accept must not be called here, because it would replace the values by which the audit can
    // recognize the damage.
    Cards().SavePlayerInfoDynamicCatalog();
}

/// What analytics have counted for one card of a player who has lost their collection.
struct CardTotals {
    std::string SOURCE_OR_SINK; ///< The card's id in a text such as "Card_ID17".
    int buy_card = 0, exchange_towers = 0, finish_quest = 0, open_chest = 0, upgrade_card = 0, trophy_road = 0;
    int Total = 0;

    // Copies spent on upgrades reduce the sum only if they are counted as negative: 30 from chests
    // and -12 from upgrades give 18.
    void AddUpValues() { Total = buy_card + exchange_towers + finish_quest + open_chest + upgrade_card + trophy_road; }
    // Finds the card by the number behind the marker. In "Card_ID17", the marker is at 4 and the
    // digits start at 7, which gives card 17. The search starts at 1, so some text must precede
    // the marker. Returns nullptr if the marker is missing or nothing follows it.
    const PlayerInfoStatic* Card() const {
        constexpr std::string_view marker = "_ID";
        const std::size_t at = SOURCE_OR_SINK.find(marker, 1);
        if (at == std::string::npos || at + marker.size() == SOURCE_OR_SINK.size()) return nullptr;
        const char* const end = SOURCE_OR_SINK.data() + SOURCE_OR_SINK.size();
        int id = 0;
        if (std::from_chars(&SOURCE_OR_SINK[at + marker.size()], end, id).ptr != end) id = 0;
        return Cards().GetPlayerInfoStatic(id);
    }
    void Describe(engine::Fields& f) {
        f("SOURCE_OR_SINK", SOURCE_OR_SINK)("buy_card", buy_card)("exchange_towers", exchange_towers);
        f("finish_quest", finish_quest)("open_chest", open_chest)("upgrade_card", upgrade_card);
        f("trophy_road", trophy_road)("Total", Total);
    }
};
struct CardCatalog {
    std::vector<CardTotals> cardTotals;
    void Describe(engine::Fields& f) { f("cardTotals", cardTotals); }
};

void BuildFromFile() {
    auto catalog = engine::FromJson<CardCatalog>(engine::Assets::Read("resources/Data/missing_inventory.json"));
    for (CardTotals& totals : catalog.cardTotals) {
        // A positive total from the file is used as it is. Otherwise, it is calculated from the
        // single counters.
        if (totals.Total < 1) totals.AddUpValues();
        const PlayerInfoStatic* card = totals.Card();
        // Skips cards that the catalog doesn't know and cards of which no copy would be left.
        if (card == nullptr || totals.Total < 1) continue;
        int level = 0;
        for (int spent = std::abs(totals.upgrade_card);
             level < card->TopLevel() && card->GetUpgradeCardCost(level) < spent; ++level)
            spent -= card->GetUpgradeCardCost(level);
        Cards().AddCards(*card, totals.Total - 1, level); // the first copy is the card itself
        // Takes the card off the list of new cards, in case it was added there. Otherwise, a
        // restored collection would be announced as new.
        Cards().ViewedNewCard(*card);
    }
    Accept();
}

const testers::Option options[] = {
    {"Cards", "CardId", &cardId, {.announced = "cardId"}},
    {"Cards", "CardQuantity", &cardQuantity, {.announced = "cardQuantity"}},
    {"Cards", "CardLevel", &cardLevel, {.announced = "cardLevel"}},
    {"Inventory", "CardLevels", [] { return cardLevels; }, &SetCardLevels, {.needs = isLoaded}},
};
const testers::Action actions[] = {
    {"Cards", "UnlockCards", &UnlockCards, {.needs = isLoaded}},
    {"Cards", "BuildFromFile", &BuildFromFile, {.sort = 1, .needs = isLoaded}},
    {"Inventory", "UnlockAllCards", [] { UnlockAll(false); }, {.needs = isLoaded}},
    {"Inventory", "UnlockAllDiscoverableCards", [] { UnlockAll(true); }, {.needs = isLoaded}},
    {"Inventory",
     "ResetAllCardLevels",
     &ResetAllCardLevels,
     {.needs = isLoaded, .asks = "Every card goes back to its first level."}},
    {"Inventory",
     "MessUpMyInventory",
     &MessUpMyInventory,
     {.needs = isLoaded, .asks = "This damages the collection on purpose."}},
};

} // namespace
} // namespace CardOptions
