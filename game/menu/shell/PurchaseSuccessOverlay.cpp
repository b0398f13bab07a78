/*
 * Keeps the grant of a purchase until the success window is disabled, or runs it at once without a
 * menu.
 */
#include "game/menu/shell/PurchaseSuccessOverlay.h"

#include "game/menu/shell/StandardUIController.h"

static const engine::Registered<PurchaseSuccessOverlay> registeredPurchaseSuccessOverlay;

void PurchaseSuccessOverlay::Show(std::function<void()> grant) {
    if (!StandardUIController::Available()) return grant(); // bought just before the menu went
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("popups/PurchaseSuccess");
    window->GetComponent<PurchaseSuccessOverlay>()->grantPurchasedItems = std::move(grant);
}

void PurchaseSuccessOverlay::OnDisable() {
    // The member is emptied before the call, so another OnDisable, even during the grant, finds
    // nothing to run.
    if (const auto grant = std::exchange(grantPurchasedItems, {})) grant();
}
