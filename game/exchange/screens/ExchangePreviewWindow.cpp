/*
 * Fills a list with the possible results when a press starts, and hides it when the press ends.
 * Each press reads the controller's selection again, so the list needs no update when the
 * selection changes.
 */
#include "game/exchange/screens/ExchangePreviewWindow.h"

#include "engine/ui/Label.h"
#include "game/cards/catalog/PlayerInfoStatic.h"
#include "game/exchange/screens/ExchangeController.h"
#include "game/ui/cards/SmallCard.h"

static const engine::Registered<ExchangePreviewWindow> registeredExchangePreviewWindow;

void ExchangePreviewWindow::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("exchangeController", exchangeController)("potentialResultsContainer", potentialResultsContainer);
    f("potentialResults", potentialResults)("resultPrefab", resultPrefab);
}

void ExchangePreviewWindow::OnPointerDown(engine::PointerEvent&) {
    // An open list isn't rebuilt by a second press, and without a selected card there is nothing
    // to show. The loop below ends only because a destroyed entry leaves the list of children at
    // once.
    if (potentialResultsContainer->IsActiveSelf() || exchangeController->SelectedPlayers().empty()) return;
    while (!potentialResults->Children().empty()) engine::Destroy(potentialResults->Child(0));
    for (const PlayerInfoStatic* card : CardExchange::PossibleResults(exchangeController->SelectedPlayers())) {
        const engine::SceneObject& entry = *engine::Instantiate(*resultPrefab, potentialResults.Get());
        entry.GetComponentInChildren<SmallCard>(true)->Show(*card);
        entry.Find("Name")->GetComponent<engine::Label>()->SetText(card->Name());
    }
    potentialResultsContainer->SetActive(true);
}
