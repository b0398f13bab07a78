#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
}

/// A notice that the player has run out of a currency. The caller decides what its two buttons do.
class PinchPopUp : public engine::Component {
public:
    using Action = std::function<void()>;
    void SetActivePinchPopUp(bool shown, Action onClose = {}, Action onShop = {});

    void Describe(engine::Fields& f) override;
    void OnDisable() override;

private:
    engine::Ref<engine::Button> closeButton, shopButton;
};
