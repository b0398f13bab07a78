/*
 * Turns a cinema entry's type, Id and amount into a RewardLine, which ChestOf can then take to
 * find a chest's catalog data.
 */
#include "game/cinema/CinemaPrize.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/progression/chests/Chests.h"

namespace {

/// Returns the rarity, such as "Rare" for "CardRare", or an empty string if the entry isn't a card.
std::string CinemaCardRarity(const CinemaEntry& entry) {
    constexpr std::string_view card = "Card";
    const std::string rarity = entry.Type.starts_with(card) ? entry.Type.substr(card.size()) : "";
    return RarityInfo::IsRarity(rarity) ? rarity : "";
}

} // namespace

bool CinemaPrize::IsCounted(const CinemaEntry& entry) {
    return entry.Type == "Gems" || entry.Type == "Coins" || !CinemaCardRarity(entry).empty();
}

std::optional<RewardLine> CinemaPrize::LineOf(const CinemaEntry& entry) {
    if (IsChest(entry)) {
        // With "GoldChest_2", the gap is at 9, so the type is "GoldChest" and the arena is 2.
        // Without an underscore, or with a type that doesn't parse, there is no line.
        const std::size_t gap = entry.Id.find('_');
        const std::string type = entry.Id.substr(0, gap);
        if (gap == std::string::npos || !Chests::ParseChestType(type)) return std::nullopt;
        return RewardLine::Chest(type, std::atoi(entry.Id.c_str() + gap + 1));
    }
    // An amount below 1 gives no line even for a known type, so "Coins" with 0 yields nothing.
    if (!IsCounted(entry) || entry.Amount < 1) return std::nullopt;
    if (entry.Type == "Gems") return RewardLine::Gems(entry.Amount);
    if (entry.Type == "Coins") return RewardLine::Coins(entry.Amount);
    return RewardLine::RandomCard(CinemaCardRarity(entry), entry.Amount);
}

const ChestInfo* CinemaPrize::ChestOf(const RewardLine& line) {
    const auto type = Chests::ParseChestType(line.rewardId);
    return type ? Chests::GetChestInfo(*type, line.rewardArena) : nullptr;
}
