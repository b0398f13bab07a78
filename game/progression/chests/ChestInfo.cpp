/*
 * Binds the fields of a chest record to their names in the catalog data. Fields that exist for
 * each rarity get their names by adding the rarity's word to a fixed stem.
 */
#include "game/progression/chests/ChestInfo.h"

#include "engine/core/Fields.h"
#include "game/cards/catalog/RarityInfo.h"

void ChestInfo::Describe(engine::Fields& f) {
    f("chestType", chestType)("chestName", chestName)("cardPool", cardPool)("arena", arena)("shopPrice", shopPrice);
    f("goldMin", goldMin)("goldMax", goldMax)("gemMin", gemMin)("gemMax", gemMax);
    for (const RarityInfo& rarity : RarityInfo::all) {
        // Order() is the index into the four entries of `cards`, so it has to stay between 0 and
        // 3.
        ChestCards& of = cards[rarity.Order()];
        const std::string word = rarity.word;
        f(("guaranteedCards" + word).c_str(), of.guaranteed)(("cardChunks" + word).c_str(), of.chunks);
        f(("newCards" + word).c_str(), of.newCards)(("extraCardChance" + word).c_str(), of.extraCardChance);
        // Here the word stands in the middle of the name, not at its end.
        f(("cards" + word + "Modifier").c_str(), of.modifier);
    }
    f("specialCardGrantId", specialCardGrantId)("specialCardGrantQuantity", specialCardGrantQuantity);
    f("concealCardGrants", concealCardGrants)("eventTickets", eventTickets)("emotes", emotes)("avatars", avatars);
    f("bonusGold", bonusGold)("bonusGems", bonusGems)("bonusEmotes", bonusEmotes)("bonusAvatars", bonusAvatars);
    f("allowedCards", allowedCards);
}
