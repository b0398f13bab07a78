/*
 * Keeps a badge's number in step with an inventory count. The base class reads `Count` once at the
 * start and then follows the event from `Changes` while it is enabled, and each subclass supplies
 * a matching pair of the two.
 */
#include "game/cards/screens/CardCountBadge.h"

#include "engine/ui/Label.h"
#include "game/cards/inventory/Inventory.h"

static const engine::Registered<NewCardListener> newCards;
static const engine::Registered<UpgradeListener> upgrades;

void CardCountBadge::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("badge", badge);
}

void CardCountBadge::Show(int count) {
    badge->SetActive(count > 0);
    badge->GetComponentInChildren<engine::Label>(true)->SetText(std::to_string(count));
}

int NewCardListener::Count() const { return static_cast<int>(Inventory::Instance()->NewCards().size()); }
// Returns the shared event itself, so that unsubscribing reaches the same event as subscribing.
engine::Event<int>& NewCardListener::Changes() const { return Inventory::OnNumNewCardChange; }

int UpgradeListener::Count() const { return static_cast<int>(Inventory::Instance()->UpgradeableCards().size()); }
engine::Event<int>& UpgradeListener::Changes() const { return Inventory::OnNumUpgradeChange; }
