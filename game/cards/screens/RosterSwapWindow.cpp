/*
 * Lets the player pick the deck position that a given card takes over. Open creates the window and
 * passes the card to Initialize, which shows it and redirects the taps of the roster section to
 * SwapCard. SwapCard puts the card into the tapped slot through InventoryDisplay and closes the
 * window.
 */
#include "game/cards/screens/RosterSwapWindow.h"

#include "game/cards/inventory/Inventory.h"
#include "game/cards/screens/InventoryDisplay.h"
#include "game/cards/screens/PlayerPrefab.h"
#include "game/cards/screens/RosterSection.h"
#include "game/persistence/prefs/PlayerPrefsHandler.h"
#include "game/tutorial/lessons/MenuTutorialController.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/framework/NbWindow.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<RosterSwapWindow> registeredRosterSwapWindow;

void RosterSwapWindow::Open(const PlayerInfoStatic& card) {
    // If no window is returned, nothing is opened and the deck stays as it is.
    if (engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("cards/RosterSwapWindow"))
        window->GetComponent<RosterSwapWindow>()->Initialize(card);
}

void RosterSwapWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("tile", tile)("rosterSection", rosterSection);
}

void RosterSwapWindow::Initialize(const PlayerInfoStatic& card) {
    tile->Initialize(card);
    // The section creates its tiles in OnCreate, so that must have run before this loop.
    for (const auto& place : rosterSection->Tiles())
        place->object->GetComponentInChildren<NbButton>(true)->buttonAudioOnClick = AudioManager::AudioTypeEnum::PickUp;
    // The handler keeps a reference to the card, so the card must outlive the window.
    rosterSection->onTap = [this, &card](const PlayerInfoStatic&, int slot) { SwapCard(card, slot); };
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::RosterSwapStarted);
}

void RosterSwapWindow::SwapCard(const PlayerInfoStatic& card, int slot) {
    rosterSection->onTap = [](const PlayerInfoStatic&, int) {}; // ignore further taps
    InventoryDisplay::Instance()->UpdateSelected(card, slot);
    InventoryDisplay::Instance()->ScrollToTopScreen();
    PlayerPrefsHandler::SkipUpgradeTutorial.Set(1);
    GetComponent<NbWindow>()->CloseWindow();
    MenuTutorialController::CheckContinueAction(MenuTutorialStep::RosterSwapFinished);
}
