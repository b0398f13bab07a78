#include "game/cards/inventory/PlayerInfoDynamic.h"

#include "engine/core/Fields.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

PlayerInfoDynamic::PlayerInfoDynamic(const PlayerInfoStatic& card) : id(card.id), isLocked(!card.starter) {}

void PlayerInfoDynamic::Describe(engine::Fields& f) {
    f("id", id)("isLocked", isLocked)("level", level)("cardCount", cardCount)("isNew", isNew);
    f("rosterSlots", rosterSlots);
}

void PlayerInfoDynamicCatalog::Describe(engine::Fields& f) { f("playerDynamic", playerDynamic); }
