#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

/// Raises `onClick` when it is clicked, or chosen with the keyboard. In layouts: `on.click="NbWindow.CloseWindow"`.
class Button : public Control, public ClickHandler, public SubmitHandler {
public:
    BoundEvent onClick;

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;
    void Describe(Fields& f) override;
};

} // namespace engine
