/*
 * Keeps each deck position in two places that must agree: `rosters` holds the cards by deck, row
 * type and place, and each card stores its own place for each deck. `BuildRosters` derives the
 * first from the second, so the catalog and the rows must be loaded before it runs.
 * `PlaceInRoster` changes both together. The queries work on the selected deck, whose number is
 * kept in the preferences.
 */
#include "game/cards/inventory/Rosters.h"

#include "game/cards/inventory/Inventory.h"
#include "game/persistence/prefs/NbPrefs.h"

#include <algorithm>

int Rosters::SelectedRoster() const {
    const int deck = NbPrefs::GetInt("selectedRoster");
    // A stored number outside the range, such as 7, selects deck 0, so `roster()` doesn't look
    // past the last deck.
    return deck >= 0 && deck < numRosters ? deck : 0;
}

void Rosters::SetSelectedRoster(int deck) {
    NbPrefs::SetInt("selectedRoster", deck);
    Inventory::OnPlayerChange(nullptr);
}

std::vector<const PlayerInfoStatic*> Rosters::SelectedCards() const {
    std::vector<const PlayerInfoStatic*> cards;
    // The map sorts the rows by type name, so the cards come in that order and not in the order of
    // `inventories`.
    for (const auto& [type, row] : roster()) cards.insert(cards.end(), row.begin(), row.end());
    return cards;
}

void Rosters::BuildRosters() {
    Roster empty;
    // Rows get their full length here, because the code below indexes places directly and takes
    // nullptr for a free one.
    for (const InventoryInfo& row : inventory.inventories) empty[row.type].resize(row.rosterCount);
    rosters.assign(numRosters, empty);

    for (int deck = 0; deck < numRosters; ++deck) {
        std::vector<const PlayerInfoStatic*> homeless; // cards that can't keep their place
        for (const PlayerInfoStatic* card : inventory.playerInfoStatic) {
            const int slot = card->RosterSlots()[deck];
            if (slot < 0) continue;
            auto& row = rosters[deck][card->type];
            // If two cards have stored place 2 of the same row, the one that comes first in the
            // catalog keeps it.
            if (card->IsLocked() || slot >= std::ssize(row) || row[slot] != nullptr) homeless.push_back(card);
            else row[slot] = card;
        }
        // This waits until the loop above has seated all cards with a valid place. Otherwise a
        // homeless card could take a place that belongs to a card further down the catalog.
        for (const PlayerInfoStatic* card : homeless) AssignPlayerToNextSlot(deck, *card);
        for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
            if (!card->IsLocked() && card->RosterSlots()[deck] < 0) AssignPlayerToNextSlot(deck, *card);
    }
}

void Rosters::AssignPlayerToNextSlot(int deck, const PlayerInfoStatic& card) {
    auto& row = rosters[deck][card.type];
    // A locked card is treated as if the row were full, so its stored position becomes -1.
    const auto free = card.IsLocked() ? row.end() : std::find(row.begin(), row.end(), nullptr);
    if (free != row.end()) *free = &card;
    const int slot = free != row.end() ? static_cast<int>(free - row.begin()) : -1;
    if (card.RosterSlots()[deck] != slot) card.SetRosterSlot(deck, slot);
}

void Rosters::PlaceInRoster(const PlayerInfoStatic& card, int slot) {
    const int deck = SelectedRoster();
    auto& row = rosters.at(deck).at(card.type);
    const PlayerInfoStatic* before = row.at(slot);
    if (before == &card) return;
    // The old place is read before anything changes. If the card moves from place 1 to 3, the card
    // from 3 goes to 1. If it comes from outside the deck, `from` is -1, and the replaced card
    // gets -1 and leaves.
    const int from = card.RosterSlots()[deck];
    if (from >= 0) row.at(from) = before;
    row[slot] = &card;
    if (before != nullptr) before->SetRosterSlot(deck, from);
    card.SetRosterSlot(deck, slot);
    // The events come after both cards and the row are updated, so subscribers see the finished
    // swap.
    if (before != nullptr) Inventory::OnPlayerChange(before);
    Inventory::OnPlayerChange(&card);
}

bool Rosters::IsPlayerInActiveRoster(int id, int slot) const {
    int position = 0; // empty places don't count
    for (const PlayerInfoStatic* card : SelectedCards()) {
        if (card == nullptr) continue;
        if (card->id == id && (slot < 0 || slot == position)) return true;
        ++position;
    }
    return false;
}

const PlayerInfoStatic* Rosters::GetNonSelectedPlayer() const {
    for (const PlayerInfoStatic* card : inventory.playerInfoStatic)
        if (!card->IsLocked() && !card->IsSelected()) return card;
    return nullptr;
}
