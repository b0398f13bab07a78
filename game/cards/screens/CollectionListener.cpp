/*
 * Shows the collection's progress and sort order above the cards. The progress is refreshed by the
 * inventory's event for new cards, the sort order only at the start and by `ChangeSortMode`.
 */
#include "game/cards/screens/CollectionListener.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"

static const engine::Registered<CollectionListener> registeredCollectionListener;

void CollectionListener::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("collectionCount", collectionCount)("sortModeText", sortModeText);
    f.Method("ChangeSortMode", this, &CollectionListener::ChangeSortMode);
}

void CollectionListener::OnStart() {
    ShowCount();
    ShowSortMode();
}
void CollectionListener::OnEnable() { Inventory::OnNumNewCardChange.Subscribe(this, &CollectionListener::ShowCount); }
void CollectionListener::OnDisable() { Inventory::OnNumNewCardChange.Unsubscribe(this); }

// The event passes the number of new cards, which isn't what is shown, so the argument is ignored
// and the progress read again.
void CollectionListener::ShowCount(int) {
    const auto progress = Inventory::Instance()->GetCollectionProgress();
    collectionCount->Show(
        {"txtCollectionFound", {std::to_string(progress.owned), std::to_string(progress.collectible)}});
}

void CollectionListener::ChangeSortMode() {
    InventoryDisplay::Instance()->ChangeSortMode();
    // Has to follow the change, because the text is taken from the display's current mode.
    ShowSortMode();
}

void CollectionListener::ShowSortMode() {
    // Indexed by `InventorySortMode`, so the order must match that enum.
    static constexpr const char* tags[] = {"txtRarityAscending", "txtRarityDescending", "txtArenaAscending",
                                           "txtArenaDescending"};
    sortModeText->Show(tags[static_cast<int>(InventoryDisplay::Instance()->SortMode())]);
}
