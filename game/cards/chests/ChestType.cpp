#include "game/cards/chests/ChestType.h"

#include "engine/core/Enumeration.h"
#include "game/core/texts/LocalizationManager.h"

#include <cctype>

using Chests::ChestType;

namespace {

/// Returns what the names of the chest's pictures in "Icons/Chests" begin with.
std::string LookOf(ChestType type) {
    using enum ChestType;
    // clang-format off
    switch (type) {
    case WoodenChest: return "wooden";
    case SilverChest: return "silver";
    case GoldChest: return "gold";
    case GoalChest: return "goal";
    case SupportChest: return "support";
    case GiantChest: return "giant";
    case PlatinumChest: case SaleChest4: case SaleChest8: return "platinum";
    case KingChest: case HalloweenChest: return "king";
    case SurpriseChest: case EventChest: case TrophyRewardChest:
    case CoinPopupPack1: case CoinPopupPack2: case CoinPopupPack3: case CoinPopupPack4: return "event";
    case LightningChest: case SaleChest1: case TutorialLightningChestFirst: case TutorialLightningChest: return "lightning";
    case MagicalChest: case MetaChest: case BeamChest: case MetaChestI: case MolotovChest:
    case EpicPopupPack1: case EpicPopupPack2: case EpicPopupPack3: return "magical";
    case SuperMagicalChest: case SaleChest2: case LegendaryDealChestII: case BoxingDayChestII: return "super_magical";
    case SuperPlatinumChest: case SaleChest6: case LegendaryDealChestIII: case BoxingDayChestIII: return "super_platinum";
    case SuperKingChest: case SaleChest5: return "super_king";
    // All other known kinds share one look.
    default: return engine::NameOf(type).empty() ? "wooden" : "legendary";
    }
    // clang-format on
}

} // namespace

std::optional<ChestType> Chests::ParseChestType(const std::string& name) {
    if (name.empty()) return std::nullopt;
    for (int number = 0; number <= static_cast<int>(ChestType::TutorialLightningChest); ++number)
        if (engine::NameOf(ChestType{number}) == name) return ChestType{number};
    return std::nullopt;
}

std::string Chests::GetChestNameFromType(ChestType type) {
    const std::string number = std::to_string(static_cast<int>(type));
    if (const std::string tag = "Chest" + number; LocalizationManager::HasText(tag))
        return LocalizationManager::GetTextWithTag(tag);
    std::string words;
    for (const char letter : engine::NameOf(type)) {
        if (!words.empty() && std::islower(words.back()) && std::isupper(letter)) words += ' ';
        words += letter;
    }
    return words.empty() ? number : words;
}

std::string Chests::GetChestSprite(ChestType type) { return "Icons/Chests/" + LookOf(type) + "_closed"; }
std::string Chests::GetOpenChestSprite(ChestType type) { return "Icons/Chests/" + LookOf(type) + "_open"; }
