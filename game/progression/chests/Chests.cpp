#include "game/progression/chests/Chests.h"

#include "game/cards/catalog/RarityInfo.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/texts/LocalizationManager.h"
#include "game/persistence/files/FileSave.h"
#include "game/persistence/record/UserData.h"

#include <algorithm>
#include <iterator>

namespace {

/// By number. Those of the tutorial have numbers of their own.
constexpr const char* chestTypes[] = {"WoodenChest",
                                      "SilverChest",
                                      "GoldChest",
                                      "PlatinumChest",
                                      "KingChest",
                                      "GoalChest",
                                      "SurpriseChest",
                                      "EventChest",
                                      "SupportChest",
                                      "LightningChest",
                                      "GiantChest",
                                      "MagicalChest",
                                      "LegendaryChest",
                                      "SaleLegendaryChest",
                                      "SuperMagicalChest",
                                      "SuperPlatinumChest",
                                      "SuperKingChest",
                                      "SaleChest1",
                                      "SaleChest2",
                                      "SaleChest3",
                                      "SaleChest4",
                                      "SaleChest5",
                                      "SaleChest6",
                                      "SaleChest7",
                                      "SaleChest8",
                                      "MetaChest",
                                      "BeamChest",
                                      "NovaChest",
                                      "CloneChest",
                                      "NukeChest",
                                      "HalloweenChest",
                                      "LegendaryDealChestI",
                                      "LegendaryDealChestII",
                                      "LegendaryDealChestIII",
                                      "BoxingDayChestI",
                                      "BoxingDayChestII",
                                      "BoxingDayChestIII",
                                      "MetaChestI",
                                      "NukeChestI",
                                      "NovaPopupChest",
                                      "StackerPopupChest",
                                      "DelayedPopupChest",
                                      "LegendaryPopupChest1",
                                      "LegendaryPopupChest2",
                                      "LegendaryPopupChest3",
                                      "EpicPopupPack1",
                                      "EpicPopupPack2",
                                      "EpicPopupPack3",
                                      "CoinPopupPack1",
                                      "CoinPopupPack2",
                                      "CoinPopupPack3",
                                      "CoinPopupPack4",
                                      "TrophyRewardChest",
                                      "MolotovChest",
                                      "LegendaryAttackChest",
                                      "LegendaryEconomyChest",
                                      "LegendarySupportChest",
                                      "LegendaryAoeChest",
                                      "NewLegendaryChest",
                                      "Lv10HelperChest",
                                      "Lv10NovaChest",
                                      "Lv10DelayedChest",
                                      "Lv10MoonlightChest",
                                      "Lv10MotorChest",
                                      "Lv10GemstoneChest",
                                      "Lv10BallistaChest"};
constexpr int tutorialLightningChestFirst = 99, tutorialLightningChest = 100;

struct ChestsData {
    std::vector<ChestInfo> chestsData;
    void Describe(engine::Fields& f) { f("chestsData", chestsData); }
};

ChestsData& Data() {
    static auto& catalog = *new Catalog<ChestsData>(&AssetManager::LoadChestData);
    return catalog.Get();
}

/// Live operations can keep the cards of a rarity out of all chests.
struct CardRarity {
    int All = 0, Common = 0, Rare = 0, Epic = 0, Legendary = 0;
    void Describe(engine::Fields& f) {
        f("Common", Common)("Rare", Rare)("Epic", Epic)("Legendary", Legendary)("All", All);
    }
};
struct RarityData {
    CardRarity cardsRarity;
    void Describe(engine::Fields& f) { f("cardsRarity", cardsRarity); }
};

int TypesOfCards() {
    static auto& catalog = *new Catalog<RarityData>(&AssetManager::LoadRarityData);
    const CardRarity& on = catalog.Get().cardsRarity;
    if (on.All == 1) return static_cast<int>(CardType::All);
    const int switches[] = {on.Common, on.Rare, on.Epic, on.Legendary};
    int types = 0;
    for (const RarityInfo& rarity : RarityInfo::all)
        if (switches[rarity.Order()] == 1) types |= static_cast<int>(rarity.type);
    return types;
}

} // namespace

std::optional<int> Chests::ParseChestType(const std::string& name) {
    if (name == "TutorialLightningChestFirst") return tutorialLightningChestFirst;
    if (name == "TutorialLightningChest") return tutorialLightningChest;
    const auto found = std::find(std::begin(chestTypes), std::end(chestTypes), name);
    if (found == std::end(chestTypes)) return std::nullopt;
    return static_cast<int>(found - std::begin(chestTypes));
}

std::string Chests::GetChestSprite(int chestType) {
    static constexpr const char* looks[] = {"wooden", "silver",  "gold",      "platinum", "king",    "goal",     "gold",
                                            "event",  "support", "lightning", "giant",    "magical", "legendary"};
    const bool isOfTutorial = chestType == tutorialLightningChest || chestType == tutorialLightningChestFirst;
    const bool hasOwnLook = chestType >= 0 && chestType < std::ssize(looks);
    return std::string("Icons/Chests/") +
           (isOfTutorial ? "lightning"
            : hasOwnLook ? looks[chestType]
                         : "king") +
           "_closed";
}

std::string Chests::GetChestName(int chestType) {
    const std::string tag = "Chest" + std::to_string(chestType);
    if (LocalizationManager::HasText(tag)) return LocalizationManager::GetTextWithTag(tag);
    const ChestInfo* chest = GetChestInfo(chestType, 0);
    return chest != nullptr ? chest->chestName : std::string();
}

ChestInfo* Chests::GetChestInfo(int chestType, int arenaId) {
    ChestInfo* last = nullptr;
    for (ChestInfo& chest : Data().chestsData) {
        if (chest.chestType != chestType) continue;
        last = &chest;
        if (chest.arena == arenaId) break;
    }
    return last;
}

ChestContent Chests::OpenChest(ChestInfo& chest, int arenaId, bool giveGems, ChestOrigin origin,
                               const std::string& originSuffix, int times) {
    ChestContent content =
        Inventory::Instance()->AddCardsAtRandom(chest, giveGems, arenaId, TypesOfCards(), origin, originSuffix, times);
    UserData& user = *UserData::Instance();
    if (chest.eventTickets > 0) user.AddEventTickets(chest.eventTickets);
    for (const auto* emotes : {&chest.emotes, &chest.bonusEmotes})
        for (const int emote : *emotes) user.UnlockEmote(emote, true);
    for (const auto* avatars : {&chest.avatars, &chest.bonusAvatars})
        for (const int avatar : *avatars) user.UnlockAvatar(avatar, true);
    chest.bonusEmotes.clear();
    chest.bonusAvatars.clear();
    FileSave::RequestUploadOfAll();
    return content;
}
