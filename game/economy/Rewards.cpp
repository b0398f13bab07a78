#include "game/economy/Rewards.h"

#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/persistence/record/UserData.h"

#include <map>

void RewardLine::Describe(engine::Fields& f) {
    f("rewardType", rewardType)("amount", amount)("rewardId", rewardId)("rewardArena", rewardArena);
    f("uniqueID", uniqueID)("cardPool", cardPool);
}

void TrophyRewardInfo::Describe(engine::Fields& f) {
    f("trophy", trophy);
    RewardLine::Describe(f);
    f("upgradeLevel", upgradeLevel);
}

namespace {

Rewards::Give Coins(const RewardLine&, RewardSource) {
    return [](GrantedReward& granted) {
        granted.coins = granted.line.amount;
        UserData::Instance()->AddFreemiumCurrency(granted.coins);
    };
}

Rewards::Give Gems(const RewardLine&, RewardSource) {
    return [](GrantedReward& granted) {
        granted.gems = granted.line.amount;
        UserData::Instance()->AddPremiumCurrency(granted.gems);
    };
}

Rewards::Give Tickets(const RewardLine&, RewardSource) {
    return [](GrantedReward& granted) {
        granted.tickets = granted.line.amount;
        UserData::Instance()->AddEventTickets(granted.tickets);
    };
}

/// One that the player has becomes gems.
Rewards::Give Cosmetic(const RewardLine& line, bool (*unlock)(int id), int duplicateGems) {
    int id = 0;
    try {
        id = static_cast<int>(engine::text::ParseInt(line.rewardId));
    } catch (const std::invalid_argument&) {
        return {};
    }
    return [=](GrantedReward& granted) {
        granted.duplicate = !unlock(id);
        if (granted.duplicate) granted.gems = duplicateGems;
    };
}

Rewards::Give Emote(const RewardLine& line, RewardSource) {
    return Cosmetic(
        line, [](int id) { return UserData::Instance()->UnlockEmote(id, true); }, Cosmetics::duplicateEmoteGems);
}

Rewards::Give Avatar(const RewardLine& line, RewardSource) {
    return Cosmetic(
        line, [](int id) { return UserData::Instance()->UnlockAvatar(id, true); }, Cosmetics::duplicateAvatarGems);
}

std::map<std::string, Rewards::Prepare>& Types() {
    static auto* types = new std::map<std::string, Rewards::Prepare>{
        {"Gold", &Coins},          {"Coins", &Coins}, {"Gem", &Gems},      {"Gems", &Gems},
        {"EventTicket", &Tickets}, {"Emote", &Emote}, {"Avatar", &Avatar},
    };
    return *types;
}

} // namespace

void Rewards::AddType(const std::string& rewardType, Prepare prepare) { Types()[rewardType] = std::move(prepare); }

Rewards::Give Rewards::WorkOut(const RewardLine& line, RewardSource source) {
    const auto type = Types().find(line.rewardType);
    Give give = type == Types().end() ? Give() : type->second(line, source);
    if (!give) engine::Log::Error("A reward can't be given: {} {} '{}'", line.amount, line.rewardType, line.rewardId);
    return give;
}
