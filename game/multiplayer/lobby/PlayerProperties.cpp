#include "game/multiplayer/lobby/PlayerProperties.h"

#include "game/battle/units/databases/LevelPerk_DB.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/NbGameManager.h"
#include "game/opponents/matchups/OpponentProfile.h"
#include "game/persistence/record/Nicknames.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/FriendFields.h"
#include "game/progression/arenas/catalog/ArenaCatalog.h"
#include "services/realtime/RoomClient.h"

using namespace services::realtime;

namespace {

constexpr const char* duelIdKey = "duelId";
constexpr int maxTrophies = 1'000'000, highestExpLevel = 1000;

std::string CardKey(int slot) { return fmt::format("Tower_{}", slot); }
std::string LevelKey(int slot) { return fmt::format("Tower_level_{}", slot); }

/// Returns the critical multiplier of a player who has all cards at their highest levels.
float HighestCritMultiplier() {
    int points = 0;
    for (const PlayerInfoStatic* card : Inventory::Instance()->playerInfoStatic)
        for (int level = 0; level < card->TopLevel(); ++level) points += card->GetExperienceGains(level);
    return 1 + UserData::Instance()->CriticalModifier * static_cast<float>(points);
}

} // namespace

void PlayerProperties::Publish(const MatchSide& side) {
    const std::string duelId =
        fmt::format("{}-{}", UserData::Instance()->PhotonUserID(), NbGameManager::GetUtcNowTicks());
    Properties properties{{"Tower_Length", static_cast<int>(side.deck.size())},
                          {"trophies", side.trophies},
                          {"Avatar", side.avatar},
                          {"isVip", side.isVip},
                          {"CritMul", side.critMultiplier},
                          {"Arena", side.arena},
                          {duelIdKey, duelId}};
    for (int slot = 0; slot < std::ssize(side.deck); ++slot) {
        properties[CardKey(slot)] = side.deck[slot].id;
        properties[LevelKey(slot)] = side.deck[slot].level;
    }
    RoomClient::Instance().nickname = side.name;
    RoomClient::Instance().SetOwnProperties(properties);
}

std::optional<MatchSide> PlayerProperties::Read(const Player& player) {
    const Properties& properties = player.properties;
    if (ValueOr(properties, "Tower_Length", 0) != MatchSide::deckSize) return std::nullopt;
    MatchSide side;
    for (int slot = 0; slot < MatchSide::deckSize; ++slot) {
        const MatchCard card{ValueOr(properties, CardKey(slot), -1), ValueOr(properties, LevelKey(slot), -1)};
        const PlayerInfoStatic* known = Inventory::Instance()->GetPlayerInfoStatic(card.id);
        if (known == nullptr || side.FindCard(card.id) != nullptr || card.level < 0 || card.level > known->TopLevel())
            return std::nullopt;
        side.deck.push_back(card);
    }

    const auto upTo = [&](const char* key, int most) {
        const int value = ValueOr(properties, key, 0);
        return value >= 0 && value <= most ? value : 0;
    };
    side.name = Nicknames::Sanitize(player.nickname);
    const auto& friends = UserData::Instance()->userDataInfo.friends.friendPhotonIDs;
    side.isFriend = std::ranges::find(friends, player.userId) != friends.end();
    side.trophies = upTo("trophies", maxTrophies);
    side.arena = upTo("Arena", static_cast<int>(ArenaCatalog::Current().arena.size()) - 1);
    side.expLevel = upTo("ExpLevel", highestExpLevel);
    // Players don't publish their level.
    if (side.expLevel == 0) side.expLevel = OpponentProfile::CalculateExpLevel(side);
    side.avatar = upTo("Avatar", std::numeric_limits<int>::max());
    side.isVip = ValueOr(properties, "isVip", false);
    const float critMultiplier = ValueOr(properties, "CritMul", 1.f);
    if (critMultiplier >= 1) side.critMultiplier = std::min(critMultiplier, HighestCritMultiplier());
    return side;
}

std::string PlayerProperties::DuelId() {
    const RoomClient& client = RoomClient::Instance();
    if (client.OtherPlayer() == nullptr) return {};
    const Properties& creators = client.IsCreator() ? client.ownProperties : client.OtherPlayer()->properties;
    const std::string id = ValueOr<std::string>(creators, duelIdKey, "");
    const bool isValid =
        std::ranges::all_of(id, [](unsigned char each) { return std::isalnum(each) != 0 || each == '-'; });
    return isValid ? id : "";
}

std::vector<int> PlayerProperties::SkillsOf(const MatchSide& side) {
    std::vector<int> skills;
    for (const MatchCard& card : side.deck)
        if (card.skill >= 0) skills.push_back(card.skill);
    return skills;
}

void PlayerProperties::SetSkills(MatchSide& side, std::span<const int> skills) {
    for (MatchCard& card : side.deck) {
        const auto isOfCard = [&](int skill) {
            const TDCore::LevelPerk* perk = TDCore::LevelPerk_DB::GetByStaticPerkId(skill);
            return perk != nullptr && perk->towerStaticId == card.id;
        };
        const auto found = std::ranges::find_if(skills, isOfCard);
        card.skill = found != skills.end() ? *found : -1;
    }
}
