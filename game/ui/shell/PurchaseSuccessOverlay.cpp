#include "game/ui/shell/PurchaseSuccessOverlay.h"

#include "game/ui/framework/NbWindow.h"
#include "game/ui/shell/StandardUIController.h"

static const engine::Registered<PurchaseSuccessOverlay> registeredPurchaseSuccessOverlay;

void PurchaseSuccessOverlay::Describe(engine::Fields& f) {
    Component::Describe(f);
    f.Method("HidePurchaseSuccessOverlay", this, &PurchaseSuccessOverlay::HidePurchaseSuccessOverlay);
}

void PurchaseSuccessOverlay::OnCreate() {
    NbWindow& window = *GetComponent<NbWindow>();
    window.OnFinishOpen.Subscribe(this, [&window] { window.OverrideCanNativeClose(false); });
}

void PurchaseSuccessOverlay::OnUpdate() {
    const NbWindow& window = *GetComponent<NbWindow>();
    if (window.FinishedOpen() && window.ClosePress()) HidePurchaseSuccessOverlay();
}

PurchaseSuccessOverlay* PurchaseSuccessOverlay::Show(std::function<void()> grant) {
    engine::SceneObject* window = StandardUIController::Instance()->OpenWindow("popups/PurchaseSuccess");
    auto* overlay = window->GetComponent<PurchaseSuccessOverlay>();
    overlay->grantPurchasedItems = std::move(grant);
    return overlay;
}

void PurchaseSuccessOverlay::HidePurchaseSuccessOverlay() {
    GetComponent<NbWindow>()->CloseWindow();
    if (const auto grant = std::exchange(grantPurchasedItems, {})) grant();
}
