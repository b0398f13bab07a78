#include "game/cards/chests/ChestInfo.h"

#include "engine/core/Fields.h"
#include "game/cards/catalog/RarityInfo.h"
#include "game/core/texts/LocalizationManager.h"

#include <algorithm>

namespace {

/// Translates a name if it becomes a text tag when its spaces are removed. Returns other names unchanged.
std::string Translated(const std::string& name) {
    std::string tag = name;
    std::erase(tag, ' ');
    return LocalizationManager::HasText(tag) ? LocalizationManager::GetTextWithTag(tag) : name;
}

std::vector<int> Distinct(const std::vector<int>& ids, const std::vector<int>& more) {
    std::vector<int> all;
    for (const auto* list : {&ids, &more})
        for (const int id : *list)
            if (std::ranges::count(all, id) == 0) all.push_back(id);
    return all;
}

} // namespace

std::string ChestInfo::ChestName() const {
    const std::string tag = "Chest" + std::to_string(static_cast<int>(chestType));
    return LocalizationManager::HasText(tag) ? LocalizationManager::GetTextWithTag(tag) : Translated(chestName);
}

std::vector<int> ChestInfo::CurrentEmotes() const { return Distinct(emotes, bonusEmotes); }
std::vector<int> ChestInfo::CurrentAvatars() const { return Distinct(avatars, bonusAvatars); }

std::vector<std::pair<int, int>> ChestInfo::SpecialGrants() const {
    std::vector<std::pair<int, int>> grants;
    for (std::size_t i = 0; i < std::min(specialCardGrantId.size(), specialCardGrantQuantity.size()); ++i)
        if (specialCardGrantId[i] >= 0 && specialCardGrantQuantity[i] > 0)
            grants.emplace_back(specialCardGrantId[i], specialCardGrantQuantity[i]);
    return grants;
}

void ChestInfo::Describe(engine::Fields& f) {
    f("chestType", chestType)("chestName", chestName)("cardPool", cardPool)("arena", arena)("shopPrice", shopPrice);
    f("goldMin", goldMin)("goldMax", goldMax)("gemMin", gemMin)("gemMax", gemMax);
    for (const RarityInfo& rarity : RarityInfo::all) {
        ChestCards& of = cards[rarity.Order()];
        const std::string word = rarity.word;
        f(("guaranteedCards" + word).c_str(), of.guaranteed)(("cardChunks" + word).c_str(), of.chunks);
        f(("newCards" + word).c_str(), of.newCards)(("extraCardChance" + word).c_str(), of.extraCardChance);
        f(("cards" + word + "Modifier").c_str(), of.modifier);
    }
    f("specialCardGrantId", specialCardGrantId)("specialCardGrantQuantity", specialCardGrantQuantity);
    f("concealCardGrants", concealCardGrants)("eventTickets", eventTickets)("emotes", emotes)("avatars", avatars);
    f("bonusGold", bonusGold)("bonusGems", bonusGems)("bonusEmotes", bonusEmotes)("bonusAvatars", bonusAvatars);
    f("allowedCards", allowedCards);
}

std::string GoalChestInfo::ChestName() const { return Translated(chestName); }

void GoalChestInfo::Describe(engine::Fields& f) {
    f("chestName", chestName)("chestTarget", chestTarget)("chestCooldown", chestCooldown);
}

void DailyDealInfo::Describe(engine::Fields& f) {
    f("commonPayout", commonPayout)("rarePayout", rarePayout)("epicPayout", epicPayout);
    f("epicMaxPayout", epicMaxPayout)("legendaryPayout", legendaryPayout);
    f("newCardCommonPrice", newCardCommonPrice)("newCardRarePrice", newCardRarePrice);
    f("newCardEpicPrice", newCardEpicPrice)("newCardLegendaryPrice", newCardLegendaryPrice);
}
