/*
 * Keeps a fixed row of tiles in step with the selected deck. OnCreate makes one tile per slot, and
 * Show then assigns the selected cards to these tiles by position and hides those left over. Show
 * runs when the section is enabled and when a selected card, or an unspecified one, changes. Taps
 * go to onTap if it is set.
 */
#include "game/cards/screens/RosterSection.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/StatsWindow.h"
#include "game/core/bundles/Catalog.h"
#include "game/ui/localization/LocalizedTMPro.h"

static const engine::Registered<RosterSection> registeredRosterSection;

namespace {

/// The catalog's names for the rows of a deck: text tags, or the names themselves.
struct DeckRowNames {
    struct Row {
        std::string title, subtitle;
        void Describe(engine::Fields& f) { f("title", title)("subtitle", subtitle); }
    };
    std::vector<Row> inventory;
    void Describe(engine::Fields& f) { f("inventory", inventory); }
};
Catalog<DeckRowNames> deckRowNames("data/inventory", &AssetManager::LoadInventoryData);

void ShowRowName(LocalizedTMPro* label, const std::string& text) {
    if (label != nullptr) label->Show(LocalizationManager::HasText(text) ? LocText(text) : LocText::Final(text));
}

} // namespace

void RosterSection::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("playerPrefab", playerPrefab)("slots", slots)("titleText", titleText)("subtitleText", subtitleText);
}

void RosterSection::OnCreate() {
    // Tiles are made once, in the order of the slots, so an index into tiles is also the deck
    // position that onTap receives.
    for (const auto& slot : slots) tiles.push_back(PlayerPrefab::MakeFor(*slot, playerPrefab));
    // Without rows in the catalog, both labels keep the text they have.
    if (deckRowNames.Get().inventory.empty()) return;
    ShowRowName(titleText.Get(), deckRowNames.Get().inventory.front().title);
    ShowRowName(subtitleText.Get(), deckRowNames.Get().inventory.front().subtitle);
}

void RosterSection::OnEnable() {
    Inventory::OnPlayerChange.Subscribe(this, &RosterSection::OnPlayerChange);
    Show();
}
void RosterSection::OnDisable() { Inventory::OnPlayerChange.Unsubscribe(this); }

void RosterSection::OnPlayerChange(const PlayerInfoStatic* card) {
    // Null stands for a change that isn't tied to one card, so the deck has to be read again.
    if (card == nullptr || card->IsSelected()) Show();
}

void RosterSection::Show() {
    const auto cards = Inventory::Instance()->SelectedCards();
    for (int slot = 0; slot < std::ssize(tiles); ++slot) {
        const PlayerInfoStatic* card = slot < std::ssize(cards) ? cards[slot] : nullptr;
        PlayerPrefab& tile = *tiles[slot];
        tile.Owner().SetActive(card != nullptr);
        if (card == nullptr || tile.Card() == card) continue; // tiles update themselves when their card changes
        tile.Initialize(*card);
        // onTap is looked up when the tap happens, not here. RosterSwapWindow can therefore set or
        // replace it after the tiles got their cards.
        tile.SetTap([this, card, slot] { onTap ? onTap(*card, slot) : StatsWindow::Open(*card); });
    }
}
