/*
 * Keeps the registry of reward kinds, and looks up there how a line is given and how it looks.
 * RegisteredReward objects fill it, and the other functions search it through Named. Prepare only
 * returns a function, and the caller gives the goods by running it.
 */
#include "game/goods/RewardKind.h"

#include "engine/core/Log.h"
#include "game/core/texts/AmountText.h"

#include <algorithm>
#include <deque>
#include <fmt/core.h>

static std::deque<RewardKind>& AllRewardKinds() {
    // Created on first use, so that static objects in other files can register in whatever order
    // they are initialized. A deque keeps its elements in place when it grows, so pointers from
    // Named stay valid.
    static auto& kinds = *new std::deque<RewardKind>;
    return kinds;
}

RegisteredReward::RegisteredReward(RewardKind kind) { AllRewardKinds().push_back(std::move(kind)); }

const RewardKind* RewardKind::Named(std::string_view name) {
    for (const RewardKind& kind : AllRewardKinds())
        if (std::ranges::count(kind.names, name) > 0) return &kind;
    return nullptr;
}

RewardKind::Give RewardKind::Prepare(const RewardLine& line, RewardSource source) {
    const RewardKind* kind = Named(line.rewardType);
    Give give = kind != nullptr ? kind->prepare(line, source) : Give();
    if (!give) engine::Log::Error("A reward can't be given: {} {} '{}'", line.amount, line.rewardType, line.rewardId);
    return give;
}

bool RewardKind::CanGive(const RewardLine& line) {
    const RewardKind* kind = Named(line.rewardType);
    // The prepared function is dropped without being run, so nothing is given.
    return kind != nullptr && kind->prepare(line, {}) != nullptr;
}

std::optional<RewardLook> RewardLook::Of(const RewardLine& line) {
    const RewardKind* kind = RewardKind::Named(line.rewardType);
    return kind != nullptr && kind->look ? kind->look(line) : std::nullopt;
}

LocText RewardLook::Caption(int amount) const {
    return icon.empty() ? name : LocText::Final(GroupedText(amount) + " " + icon);
}
