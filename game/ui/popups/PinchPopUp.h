#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Button;
}

/// A notice by itself that the player is out of a currency. What its two buttons do is up to whoever shows it.
class PinchPopUp : public engine::Component {
public:
    using Action = std::function<void()>;
    void SetActivePinchPopUp(bool shown, Action onClose = {}, Action onShop = {});

    void Describe(engine::Fields& f) override;
    void OnDisable() override;

private:
    engine::Ref<engine::Button> closeButton, shopButton;
};
