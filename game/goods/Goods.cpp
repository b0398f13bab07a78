/*
 * Compares, searches and adds up lines of goods. Merged, Find and AmountOf compare kinds through
 * Is, so different names of one kind count as the same. Sums saturate instead of overflowing.
 */
#include "game/goods/Goods.h"

#include "engine/core/Fields.h"
#include "game/core/utilities/Saturating.h"
#include "game/goods/RewardKind.h"

#include <algorithm>
#include <charconv>

bool RewardLine::Is(std::string_view kind) const {
    const RewardKind* own = RewardKind::Named(rewardType);
    // Both names lead to the same registered object if they mean the same kind. An unknown name
    // matches nothing, not even itself, so Merged leaves such lines separate.
    return own != nullptr && own == RewardKind::Named(kind);
}

int RewardLine::Id() const {
    int id = 0;
    const char* const end = rewardId.data() + rewardId.size();
    const auto [stop, error] = std::from_chars(rewardId.data(), end, id);
    // The whole text must be a number that fits: "12" gives 12, but "12a", "Rare" and an empty
    // text give -1.
    return error == std::errc() && stop == end ? id : -1;
}

void RewardLine::Describe(engine::Fields& f) {
    f("rewardType", rewardType)("amount", amount)("rewardId", rewardId)("rewardArena", rewardArena);
    f("uniqueID", uniqueID)("cardPool", cardPool);
}

Goods Goods::Merged() const {
    Goods merged;
    for (const RewardLine& line : *this) {
        const auto same = std::ranges::find_if(
            merged, [&](const RewardLine& each) { return each.Is(line.rewardType) && each.rewardId == line.rewardId; });
        // The first line keeps its arena, pool and uniqueID, and only amounts are added: Gems 5
        // and Gems 10 become Gems 15.
        if (same == merged.end()) merged.push_back(line);
        else same->amount = SaturatingSum(same->amount, line.amount);
    }
    return merged;
}

const RewardLine* Goods::Find(std::string_view kind) const {
    const auto found = std::find_if(begin(), end(), [&](const RewardLine& line) { return line.Is(kind); });
    return found != end() ? &*found : nullptr;
}

int Goods::AmountOf(std::string_view kind) const {
    int sum = 0;
    for (const RewardLine& line : *this)
        if (line.Is(kind)) sum = SaturatingSum(sum, line.amount);
    return sum;
}
