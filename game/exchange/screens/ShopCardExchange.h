#pragma once

#include "engine/scene/Component.h"

class CountdownLabel;
class LocalizedTMPro;
class TooltipButton;

/// The exchange's entry in the shop. It counts down until the exchange opens or closes, and opens its window.
class ShopCardExchange : public engine::Component {
public:
    void OpenExchangePopup();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void UpdateDisplay();
    void SetExchangeCountText();

    engine::Ref<CountdownLabel> timerText;
    engine::Ref<LocalizedTMPro> openCloseText, exchangesLeftText;
    engine::Ref<engine::SceneObject> activeContainer, inactiveContainer;
    engine::Ref<TooltipButton> tooltip;
};
