// Chests as rewards. They are opened as soon as they are granted.

#include "game/goods/RewardKind.h"
#include "game/progression/chests/Chests.h"

namespace {

// Looks the chest up now and returns a function that opens it later. The result is empty if the id
// is unknown or the catalog has no such chest.
RewardKind::Give PrepareChest(const RewardLine& line, RewardSource source) {
    const auto type = Chests::ParseChestType(line.rewardId);
    const ChestInfo* known = type ? Chests::GetChestInfo(*type, line.rewardArena) : nullptr;
    if (known == nullptr) return {};
    // A copy, because the catalog record is shared by all openings and must not keep this reward's
    // card pool.
    ChestInfo chest = *known;
    if (!line.cardPool.empty()) chest.cardPool = line.cardPool;
    return [chest, arena = line.rewardArena, source] { return Chests::OpenChest(chest, arena, true, source).goods; };
}

// Needs just the type, so it doesn't consult the catalog record for the arena.
std::optional<RewardLook> LookOfChest(const RewardLine& line) {
    const auto type = Chests::ParseChestType(line.rewardId);
    if (!type) return std::nullopt;
    return RewardLook{RewardType::Chest, Chests::GetChestSprite(*type),
                      LocText::Final(Chests::GetChestNameFromType(*type))};
}

const RegisteredReward
    registeredChestReward({.names = {"Chest"}, .prepare = &PrepareChest, .look = &LookOfChest, .revealsItself = true});

} // namespace
