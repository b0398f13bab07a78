#pragma once

#include <optional>
#include <string>

namespace Chests {

/// Catalogs, analytics and the tags of texts contain these numbers.
enum class ChestType {
    WoodenChest,
    SilverChest,
    GoldChest,
    PlatinumChest,
    KingChest,
    GoalChest,
    SurpriseChest,
    EventChest,
    SupportChest,
    LightningChest,
    GiantChest,
    MagicalChest,
    LegendaryChest,
    SaleLegendaryChest,
    SuperMagicalChest,
    SuperPlatinumChest,
    SuperKingChest,
    SaleChest1,
    SaleChest2,
    SaleChest3,
    SaleChest4,
    SaleChest5,
    SaleChest6,
    SaleChest7,
    SaleChest8,
    MetaChest,
    BeamChest,
    NovaChest,
    CloneChest,
    NukeChest,
    HalloweenChest,
    LegendaryDealChestI,
    LegendaryDealChestII,
    LegendaryDealChestIII,
    BoxingDayChestI,
    BoxingDayChestII,
    BoxingDayChestIII,
    MetaChestI,
    NukeChestI,
    NovaPopupChest,
    StackerPopupChest,
    DelayedPopupChest,
    LegendaryPopupChest1,
    LegendaryPopupChest2,
    LegendaryPopupChest3,
    EpicPopupPack1,
    EpicPopupPack2,
    EpicPopupPack3,
    CoinPopupPack1,
    CoinPopupPack2,
    CoinPopupPack3,
    CoinPopupPack4,
    TrophyRewardChest,
    MolotovChest,
    LegendaryAttackChest,
    LegendaryEconomyChest,
    LegendarySupportChest,
    LegendaryAoeChest,
    NewLegendaryChest,
    Lv10HelperChest,
    Lv10NovaChest,
    Lv10DelayedChest,
    Lv10MoonlightChest,
    Lv10MotorChest,
    Lv10GemstoneChest,
    Lv10BallistaChest,
    TutorialLightningChestFirst = 99,
    TutorialLightningChest = 100
};

/// Returns nothing if there is no kind with exactly that name.
std::optional<ChestType> ParseChestType(const std::string& name);
/// Returns the name in the player's language. If there is none, it is derived from the kind's own name, such as "Gold
/// Chest".
std::string GetChestNameFromType(ChestType type);

// Several kinds can have the same look.
std::string GetChestSprite(ChestType type);
std::string GetOpenChestSprite(ChestType type);

} // namespace Chests
