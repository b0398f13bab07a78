#include "game/cards/screens/ToggleRoster.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/KeyLook.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/notices/ToasterManager.h"

static const engine::Registered<ToggleRoster> registeredToggleRoster;

void ToggleRoster::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("rosterSelectButtons", rosterSelectButtons)("locks", locks);
    f.Method("TogglePointerClicked", this, &ToggleRoster::TogglePointerClicked);
}

void ToggleRoster::OnEnable() {
    Inventory::OnPlayerChange.Subscribe(this, &ToggleRoster::OnPlayerChange);
    UserData::OnVipChange.Subscribe(this, &ToggleRoster::OnVipChange);
    Show();
}
void ToggleRoster::OnDisable() {
    Inventory::OnPlayerChange.Unsubscribe(this);
    UserData::OnVipChange.Unsubscribe(this);
}

void ToggleRoster::Show() {
    const bool isVip = UserData::Instance() && UserData::Instance()->IsBattlePassUnlocked();
    const int selected = Inventory::Instance()->SelectedRoster();
    for (int deck = 0; deck < std::ssize(rosterSelectButtons); ++deck) {
        SetKeyLook(*rosterSelectButtons[deck], deck == selected ? "button_round_primary" : "button_round_quiet");
        locks.at(deck)->SetActive(deck >= firstVipDeck && !isVip);
    }
}

void ToggleRoster::TogglePointerClicked(int deck) {
    if (locks.at(deck)->IsActiveSelf()) ToasterManager::Toast("RosterSlotNeedsKorvanePass");
    else InventoryDisplay::Instance()->SetSelectedRoster(deck);
}
