#include "game/shop/offers/ShopChests.h"

#include "game/persistence/record/UserData.h"
#include "game/progression/chests/Chests.h"

static std::map<Chests::ChestType, std::optional<int>> overriddenChestPrices;

std::optional<Price> ShopChests::UsualPrice(Chests::ChestType kind) {
    const ChestInfo* chest = Chests::GetChestInfo(kind, UserData::Instance()->Arena());
    const bool isForSale = chest != nullptr && chest->shopPrice > 0 && Chests::IsKnown(*chest);
    return isForSale ? std::optional(Price::Gems(chest->shopPrice)) : std::nullopt;
}

std::optional<Price> ShopChests::PriceOf(Chests::ChestType kind) {
    const std::optional<int> gems = overriddenChestPrices[kind];
    return gems && UsualPrice(kind) ? Price::Gems(*gems) : UsualPrice(kind);
}

void ShopChests::OverridePrice(Chests::ChestType kind, std::optional<int> gems) {
    overriddenChestPrices[kind] = gems;
    OnPricesChanged();
}
