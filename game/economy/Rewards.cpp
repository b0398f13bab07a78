/*
 * Prepares a function for each line, takes the price, and then runs these functions in the order
 * of the lines. Granting is buying at a free price, so all three public methods share this path.
 */
#include "game/economy/Rewards.h"

#include "game/economy/Price.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"

/// Pays the price and gives the goods. If `title` is unset, doesn't raise `OnRewardGranted`.
static std::optional<Goods> Deliver(const Price& price, const Goods& goods, RewardSource source,
                                    const std::optional<std::string>& title) {
    std::vector<RewardKind::Give> gives;
    // An empty function marks a line that can't be given. Nothing has been paid yet, so returning
    // here leaves the wallet as it was.
    for (const RewardLine& line : goods)
        if (!gives.emplace_back(RewardKind::Prepare(line, source))) return std::nullopt;
    // This is the last step that can return nothing. Paying any earlier could cost the player the
    // price of goods that are then refused.
    if (!Pay(price)) return std::nullopt;

    Goods all;
    for (std::size_t i = 0; i < goods.size(); ++i) {
        const Goods given = gives[i]();
        all.Add(given);
        // Listeners get both the requested line and what was given for it, which can be empty, as
        // for 0 coins.
        if (title) UserData::OnRewardGranted({source, goods[i], given, *title});
    }
    return all;
}

std::optional<Goods> Rewards::Grant(const Goods& goods, RewardSource source, const std::string& title) {
    return Deliver(Price::Free(), goods, source, title);
}

std::optional<Goods> Rewards::Buy(const Price& price, const Goods& goods, RewardSource source,
                                  const std::string& title) {
    return Deliver(price, goods, source, title);
}

std::optional<Goods> Rewards::GrantSilently(const Goods& goods, RewardSource source) {
    return Deliver(Price::Free(), goods, source, std::nullopt);
}
