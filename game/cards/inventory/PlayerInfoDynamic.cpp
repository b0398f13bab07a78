/*
 * Maps the player's record of a card to and from its stored fields, and converts files with one
 * deck or fewer decks into today's array of positions.
 */
#include "game/cards/inventory/PlayerInfoDynamic.h"

#include "engine/core/Fields.h"
#include "game/cards/catalog/PlayerInfoStatic.h"

#include <algorithm>

PlayerInfoDynamic::PlayerInfoDynamic(const PlayerInfoStatic& card) : id(card.id), isLocked(!card.starter) {}

void PlayerInfoDynamic::Describe(engine::Fields& f) {
    // Older files contain only one deck (`isSelected` and `rosterSlot`), or fewer decks than there are now.
    bool isSelected = false;
    int rosterSlot = -1;
    std::vector<int> slots(rosterSlots.begin(), rosterSlots.end());
    f("id", id)("isLocked", isLocked)("isSelected", isSelected)("level", level)("cardCount", cardCount)("isNew", isNew);
    f("rosterSlot", rosterSlot)("rosterSlots", slots);
    if (!f.Reading()) return;
    // A shorter list is filled up with its last position: {2, 5} becomes {2, 5, 5, 5}. An empty
    // list becomes -1 everywhere.
    slots.resize(rosterSlots.size(), slots.empty() ? -1 : int(slots.back()));
    std::ranges::copy(slots, rosterSlots.begin());
    // A selected card with `rosterSlot` 3 and no other positions gets place 3 in all four decks.
    if (isSelected && std::ranges::all_of(slots, [](int slot) { return slot == -1; })) rosterSlots.fill(rosterSlot);
}

void PlayerInfoDynamicCatalog::Describe(engine::Fields& f) { f("playerDynamic", playerDynamic); }
