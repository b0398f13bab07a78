#include "game/shop/deals/DealDraw.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/cards/inventory/Inventory.h"
#include "game/cards/pools/CardPools.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/record/UserData.h"

#include <charconv>
#include <sstream>

namespace {

DailyPlayerDynamic LockedForGood() {
    return {.playerClass = DailyDealData::CLASS_LOCKED, .payout = DealDraw::neverUnlocked};
}

/// Returns a random index, weighted by `shares`. If their sum is too small for the drawn number, returns 0.
std::size_t DrawByShares(const std::vector<float>& shares) {
    const float drawn = NbRandom::NextFloat();
    float sum = 0;
    for (std::size_t i = 0; i < shares.size(); ++i)
        if (drawn <= (sum += shares[i])) return i;
    return 0;
}

/// Returns the numbers in a list that is joined with "_". Parts that aren't numbers become empty.
template <class T> std::vector<std::optional<T>> NumbersOfList(const std::string& list) {
    std::vector<std::optional<T>> numbers;
    std::istringstream parts(list);
    for (std::string part; std::getline(parts, part, '_');) {
        T number{};
        const auto [end, error] = std::from_chars(part.data(), part.data() + part.size(), number);
        numbers.push_back(error == std::errc() && end == part.data() + part.size() ? std::optional(number)
                                                                                   : std::nullopt);
    }
    return numbers;
}

} // namespace

DealDraw::DealDraw(Slots standing) {
    for (const DailyPlayerDynamic& slot : standing)
        if (slot.IsCard()) usedCards.push_back(slot.id);
}

DealDraw::Slots DealDraw::DrawAll(const DailyDealList& table, int arenaNumber, const std::string& churnCategory) {
    const int churnSlot = churnCategory.empty() ? -1 : table.HighestUnlockedSlot(arenaNumber);
    Slots slots;
    for (int slot = 0; slot < table.deaSlots; ++slot)
        slots.push_back(DrawSlot(slot == churnSlot ? table.RowsOf(churnCategory) : table.RowsOf(arenaNumber, slot)));
    return slots;
}

DailyPlayerDynamic DealDraw::DrawSlot(DailyDealList::Rows rows) {
    std::erase_if(rows,
                  [](const DailyDealData* row) { return !DailyPlayerDynamic{.playerClass = row->Class}.CanBeSold(); });
    if (rows.empty()) return LockedForGood();
    std::vector<float> shares;
    for (const DailyDealData* row : rows) shares.push_back(row->Percent);
    const DailyDealData& row = *rows[DrawByShares(shares)];

    DailyPlayerDynamic slot{.playerClass = row.Class,
                            .payout = row.Payout,
                            .price = row.Price,
                            .isGems = row.IsGems,
                            .generatedFromJson = true};
    if (!slot.IsCard()) {
        slot.id = NumbersOfList<int>(row.ID + "_0").front().value_or(0); // only used by reports
        return slot;
    }
    const PlayerInfoStatic* card = DrawListedCard(row);
    if (card == nullptr) card = GetCardOfClass(row.Class, row.CardPool);
    if (card == nullptr) return LockedForGood();
    slot.id = card->id;
    return slot;
}

/// Returns nullptr if the row lists no card that is still available.
const PlayerInfoStatic* DealDraw::DrawListedCard(const DailyDealData& row) {
    std::vector<int> ids;
    std::vector<float> shares;
    for (const auto id : NumbersOfList<int>(row.ID))
        if (id) ids.push_back(*id);
    for (const auto share : NumbersOfList<float>(row.IDChance)) shares.push_back(share.value_or(0));
    // Without probabilities, use the row's first card, even if another slot has it too.
    const bool isFixed = shares.empty();
    shares.resize(ids.size());

    while (!ids.empty()) {
        const std::size_t index = DrawByShares(shares);
        const PlayerInfoStatic* card = Inventory::Instance()->GetPlayerInfoStatic(ids[index]);
        if (card != nullptr && (isFixed || std::ranges::count(usedCards, card->id) == 0)) {
            usedCards.push_back(card->id);
            return card;
        }
        ids.erase(ids.begin() + index);
        shares.erase(shares.begin() + index);
    }
    return nullptr;
}

const PlayerInfoStatic* DealDraw::GetCardOfClass(const std::string& cardClass, const std::string& cardPool) {
    auto cards = CardPools::GetCardsFromPoolByRarity(CardPools::GetPool(cardPool), cardClass, 1,
                                                     {.existingUsedCards = &usedCards});
    if (!cards.empty()) return cards.front();

    engine::Log::Warning("Daily Deals: Unable to fetch card from card pool, using old logic.");
    for (const std::string& rarity : {cardClass, std::string("Common")}) {
        cards = Inventory::Instance()->GetPoolOfAvailableCards(rarity, UserData::Instance()->Arena(),
                                                               RewardSource::DailyDealCard);
        if (!cards.empty()) return cards[NbRandom::Next(static_cast<int>(cards.size()))];
    }
    return nullptr;
}

DailyPlayerDynamic DealDraw::DrawBuiltInCard(const char* rarity) {
    const PlayerInfoStatic* card = GetCardOfClass(rarity, "BasicCardPool");
    return card != nullptr ? DailyPlayerDynamic{card->id, card->rarity} : LockedForGood();
}

DealDraw::Slots DealDraw::DrawBuiltIn() {
    Slots slots{
        {.playerClass = NbRandom::Next(2) == 1 ? "Coins" : "Gems"}, DrawBuiltInCard("Common"), DrawBuiltInCard("Rare")};
    slots.push_back(DrawBuiltInCard(NbRandom::Next(2) == 1 ? "Rare" : "Epic"));
    slots.push_back(DrawBuiltInCard("Epic"));
    const int last = NbRandom::Next(3);
    slots.push_back(last == 1 ? DailyPlayerDynamic{12, "LegendaryChest"}
                              : DrawBuiltInCard(last == 0 ? "Legendary" : "Epic"));
    return slots;
}
