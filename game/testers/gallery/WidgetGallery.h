#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}
class PinchPopUp;
class RosterSectionDeprecated;

/// A page of widgets, most of which no screen uses yet, so that they can be tried out and keep working.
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
    /// Returns a callback that shows `answer`. It may outlive the page.
    std::function<void()> Tell(std::string answer);

    engine::Ref<engine::Label> answerText;
    engine::Ref<PinchPopUp> pinch;
    engine::Ref<RosterSectionDeprecated> positions;
    engine::Ref<engine::SceneObject> bottomBarPlace;
    bool hasTurnedScreen = false;
};
