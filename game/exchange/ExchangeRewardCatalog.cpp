#include "game/exchange/ExchangeRewardCatalog.h"

#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/cards/inventory/Inventory.h"
#include "game/core/utilities/NbRandom.h"
#include "game/persistence/record/UserData.h"

void ExchangeRewardInfo::Describe(engine::Fields& f) {
    f("playerIn1", playerIn1)("playerIn2", playerIn2)("playerOut", playerOut);
}

void ExchangeRewardCatalog::Describe(engine::Fields& f) { f("rewards", rewards); }

const PlayerInfoStatic* ExchangeRewardCatalog::GetExchangeResult(const PlayerInfoStatic& in1,
                                                                 const PlayerInfoStatic& in2) const {
    const Inventory& inventory = *Inventory::Instance();
    for (const ExchangeRewardInfo& fixed : rewards)
        if (fixed.playerIn1 == in1.id && fixed.playerIn2 == in2.id)
            return inventory.GetPlayerInfoStatic(fixed.playerOut);
    const auto pool = inventory.GetPoolOfAvailableCards(in1.rarity, UserData::Instance()->Arena(),
                                                        Chests::ChestOrigin::MagicalExchange, {in1.id, in2.id});
    return pool.empty() ? nullptr : pool[NbRandom::Range(0, static_cast<int>(pool.size()))];
}
