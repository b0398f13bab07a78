#pragma once

#include "engine/scene/Component.h"

namespace engine {
class Label;
}

/// Shows the current `NativeDialog`, in whatever scene the game is.
class NativeDialogView : public engine::Component {
public:
    engine::Ref<engine::SceneObject> box, yes, no;
    engine::Ref<engine::Label> title, message;

    void PressYes();
    void PressNo();

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    int shown = 0; ///< The number of the dialog that the labels show.
};
