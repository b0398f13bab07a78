#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}
class PinchPopUp;
class RosterSectionDeprecated;

/// Every widget that no screen uses yet, on one page, so that it can be tried and doesn't rot.
class WidgetGallery : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnDestroy() override;

private:
    void OpenThreeButtons();
    void OpenDatePicker();
    void OpenTimePicker();
    void ShowPinch();
    void DrawExchangeResult();
    void ToggleGestureBar();
    void TurnScreen();
    /// For callbacks that may outlive the page.
    std::function<void()> Tell(std::string answer);

    engine::Ref<engine::Label> answerText;
    engine::Ref<PinchPopUp> pinch;
    engine::Ref<RosterSectionDeprecated> positions;
    engine::Ref<engine::SceneObject> bottomBarPlace;
    bool hasTurnedScreen = false;
};
