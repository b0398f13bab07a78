#include "game/ui/popups/PinchPopUp.h"

#include "engine/ui/widgets/Button.h"

static const engine::Registered<PinchPopUp> registeredPinchPopUp;

void PinchPopUp::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("closeButton", closeButton)("shopButton", shopButton);
}

void PinchPopUp::SetActivePinchPopUp(bool shown, Action onClose, Action onShop) {
    OnDisable(); // if it is already open, removes the previous caller's actions
    if (shown && onClose) closeButton->onClick.Subscribe(this, std::move(onClose));
    if (shown && onShop) shopButton->onClick.Subscribe(this, std::move(onShop));
    object->SetActive(shown);
}

void PinchPopUp::OnDisable() {
    if (closeButton) closeButton->onClick.Unsubscribe(this);
    if (shopButton) shopButton->onClick.Unsubscribe(this);
}
