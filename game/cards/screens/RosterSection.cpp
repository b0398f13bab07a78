#include "game/cards/screens/RosterSection.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"

static const engine::Registered<RosterSection> registered;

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
    for (int slot = 0; slot < std::ssize(tiles); ++slot) {
        const PlayerInfoStatic* card = nullptr;
        int place = slot;
        for (const auto& [type, row] : Inventory::Instance()->roster()) {
            if (place < std::ssize(row)) card = row[place];
            place -= static_cast<int>(row.size());
            if (place < 0) break;
        }
        PlayerPrefab& tile = *tiles[slot];
        tile.Owner().SetActive(card != nullptr);
        if (card == nullptr || tile.Card() == card) continue; // a tile follows the changes of its card
        tile.Initialize(*card);
        tile.SetTap([this, card, slot] { onTap ? onTap(*card, slot) : StatsWindow::Open(*card); });
    }
}
