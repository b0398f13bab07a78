#pragma once

#include "engine/core/DateTime.h"
#include "engine/scene/Component.h"

namespace engine {
class Label;
}
class NativeDialog;

/// Shows the current `NativeDialog`.
class NativeDialogView : public engine::Component {
public:
    engine::Ref<engine::SceneObject> box, yes, neutral, no, wheels;
    engine::Ref<engine::Label> title, message;

    void PressYes();
    void PressNeutral();
    void PressNo();
    void TurnUp(int wheel);
    void TurnDown(int wheel);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void ShowWheels(const NativeDialog& picker);

    int shown = 0; ///< The number of the dialog that the labels show.
    engine::DateTime shownPick;
};
