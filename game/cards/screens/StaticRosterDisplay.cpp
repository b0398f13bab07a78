#include "game/cards/screens/StaticRosterDisplay.h"

#include "game/cards/screens/PlayerPrefab.h"

static const engine::Registered<StaticRosterDisplay> registered;

void StaticRosterDisplay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("playerPrefab", playerPrefab)("slots", slots);
}

void StaticRosterDisplay::Show(const Deck& deck) {
    for (std::size_t slot = 0; slot < slots.size(); ++slot) {
        auto* tile = slots[slot]->GetComponentInChildren<PlayerPrefab>(true);
        if (tile == nullptr) tile = PlayerPrefab::MakeFor(*slots[slot], playerPrefab);
        tile->Owner().SetActive(slot < deck.size());
        if (slot < deck.size()) tile->ShowOfOthers(*deck[slot].first, deck[slot].second);
    }
}
