#include "game/economy/Rewards.h"

#include "engine/core/Log.h"
#include "game/economy/Price.h"
#include "game/goods/RewardKind.h"
#include "game/persistence/record/UserData.h"

void TrophyRewardInfo::Describe(engine::Fields& f) {
    f("trophy", trophy);
    RewardLine::Describe(f);
    f("upgradeLevel", upgradeLevel);
}

/// Without a title nothing is announced.
static std::optional<Goods> Deliver(const Price& price, const Goods& goods, RewardSource source,
                                    const std::optional<std::string>& title) {
    std::vector<Rewards::Give> gives;
    for (const RewardLine& line : goods)
        if (!gives.emplace_back(Rewards::WorkOut(line, source))) return std::nullopt;
    if (!Pay(price)) return std::nullopt;

    Goods all;
    for (std::size_t i = 0; i < goods.size(); ++i) {
        const Goods given = gives[i]();
        all.Add(given);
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

std::optional<Goods> Rewards::GrantQuietly(const Goods& goods, RewardSource source) {
    return Deliver(Price::Free(), goods, source, std::nullopt);
}

Rewards::Give Rewards::WorkOut(const RewardLine& line, RewardSource source) {
    const RewardKind* kind = RewardKind::Named(line.rewardType);
    Give give = kind != nullptr ? kind->prepare(line, source) : Give();
    if (!give) engine::Log::Error("A reward can't be given: {} {} '{}'", line.amount, line.rewardType, line.rewardId);
    return give;
}

bool Rewards::CanGive(const RewardLine& line) {
    const RewardKind* kind = RewardKind::Named(line.rewardType);
    return kind != nullptr && kind->prepare(line, {}) != nullptr;
}
