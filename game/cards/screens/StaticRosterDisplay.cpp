/*
 * Fills the SmallCard tiles below this object in the order in which they are found. Card pointers
 * in the deck must not be null.
 */
#include "game/cards/screens/StaticRosterDisplay.h"

#include "game/ui/cards/SmallCard.h"

static const engine::Registered<StaticRosterDisplay> registeredStaticRosterDisplay;

void StaticRosterDisplay::Show(const Deck& deck) {
    for (std::size_t slot = 0; SmallCard * tile : object->GetComponentsInChildren<SmallCard>(true)) {
        tile->object->SetActive(slot < deck.size());
        if (slot < deck.size()) tile->Show(*deck[slot].first, deck[slot].second);
        ++slot;
    }
}
