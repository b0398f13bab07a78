#include "game/cards/screens/RosterSection.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"

static const engine::Registered<RosterSection> registeredRosterSection;

void RosterSection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("playerPrefab", playerPrefab)("slots", slots);
}

void RosterSection::OnCreate() {
    for (const auto& slot : slots) tiles.push_back(PlayerPrefab::MakeFor(*slot, playerPrefab));
}

void RosterSection::OnEnable() {
    Inventory::OnPlayerChange.Subscribe(this, &RosterSection::OnPlayerChange);
    Show();
}
void RosterSection::OnDisable() { Inventory::OnPlayerChange.Unsubscribe(this); }

void RosterSection::OnPlayerChange(const PlayerInfoStatic* card) {
    if (card == nullptr || card->IsSelected()) Show();
}

void RosterSection::Show() {
    const auto cards = Inventory::Instance()->SelectedCards();
    for (int slot = 0; slot < std::ssize(tiles); ++slot) {
        const PlayerInfoStatic* card = slot < std::ssize(cards) ? cards[slot] : nullptr;
        PlayerPrefab& tile = *tiles[slot];
        tile.Owner().SetActive(card != nullptr);
        if (card == nullptr || tile.Card() == card) continue; // a tile follows the changes of its card
        tile.Initialize(*card);
        tile.SetTap([this, card, slot] { onTap ? onTap(*card, slot) : StatsWindow::Open(*card); });
    }
}
