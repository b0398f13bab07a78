/*
 * Turns rewards into short texts with icons. Contents describes a single reward and TopRewards
 * sums up a road; both collect amounts in RewardTotals and let its Text method write them, except
 * that Contents writes a known card by name. CountToEnd is separate and formats the time left on a
 * label.
 */
#include "game/events/special/screens/EventTexts.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/chests/ChestInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/texts/AmountText.h"
#include "game/core/texts/CountdownText.h"
#include "game/events/special/EventRun.h"
#include "game/goods/RewardKind.h"
#include "game/progression/chests/Chests.h"
#include "game/ui/widgets/CountdownLabel.h"

namespace {

// Sums rewards by kind. `cards` follows the order of `rarities`, and AddChest relies on a chest
// listing its cards in that order too.
struct RewardTotals {
    static constexpr std::array rarities{"Common", "Rare", "Epic", "Legendary"};
    std::array<int, rarities.size()> cards{};
    int tickets = 0, gems = 0, coins = 0;

    void Add(const RewardLine& reward) {
        const Goods goods{reward};
        tickets += goods.Tickets();
        gems += goods.Gems();
        coins += goods.Coins();
        if (reward.Is("Chest"))
            AddChest(*Chests::GetChestInfo(Chests::ParseChestType(reward.rewardId).value(), reward.rewardArena));
        const auto look = RewardLook::Of(reward);
        for (std::size_t i = 0; i < rarities.size(); ++i)
            if (look && look->rarity == rarities[i]) cards[i] += reward.amount;
    }

    // Counts the guaranteed cards and the lower bounds of gems and coins, so the text promises no
    // more than the chest's minimum. With 3 guaranteed rare cards and a goldMin of 100, it adds 3
    // and 100.
    void AddChest(const ChestInfo& chest) {
        for (std::size_t i = 0; i < cards.size(); ++i) cards[i] += chest.cards[i].guaranteed;
        tickets += chest.eventTickets;
        gems += chest.gemMin;
        coins += chest.goldMin;
    }

    std::string Text() const {
        // Each pair is an amount and the sprite that follows it. Amounts of 0 are left out, and a
        // line without amounts stays empty, so that no line break is added for it.
        const auto line = [](std::initializer_list<std::pair<int, int>> amounts) {
            std::string text;
            for (const auto& [amount, icon] : amounts)
                if (amount > 0)
                    text += fmt::format("{}{} <sprite={}>", text.empty() ? "" : "  ", GroupedText(amount), icon);
            return text.empty() ? text : "<nobr>" + text + "</nobr>";
        };
        const std::string first = line({{cards[0], 10}, {cards[1], 11}, {cards[2], 8}, {cards[3], 9}});
        const std::string second = line({{tickets, 12}, {gems, 0}, {coins, 1}});
        return first + (first.empty() || second.empty() ? "" : "\n") + second;
    }
};

} // namespace

std::string EventTexts::Contents(const RewardLine& reward) {
    // A card that the lookup doesn't find falls through to the totals.
    if (const auto* card =
            reward.Is("Card") && reward.Id() >= 0 ? Inventory::Instance()->GetPlayerInfoStatic(reward.Id()) : nullptr)
        return fmt::format("x{} {} {}", reward.amount, card->RarityIconString(), card->Name());
    RewardTotals totals;
    totals.Add(reward);
    return totals.Text();
}

std::string EventTexts::TopRewards(const EventRun& run) {
    const std::vector<RewardLine> road = run.Road();
    RewardTotals totals;
    // Comparing addresses singles out the last entry even if an earlier one has the same content.
    // This needs `reward` to be a reference into `road`.
    for (const RewardLine& reward : road)
        if (run.Info().collectRewardsEachMatch || &reward == &road.back()) totals.Add(reward);
    return totals.Text();
}

void EventTexts::CountToEnd(CountdownLabel& label, std::int64_t ticks) {
    label.write = [](double seconds) {
        constexpr double day = 24 * 60 * 60;
        const std::string left = WriteCountdown(seconds, CountdownFormat::CustomWithDays);
        // Exactly 24 hours left is still written plainly; the colour starts below that.
        return seconds < day ? "<color=dangerLight>" + left + "</color>" : left;
    };
    label.CountTo({ticks});
}
