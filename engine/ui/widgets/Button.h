#pragma once

#include "engine/scene/BoundEvent.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

/// Calls `onClick` when it is pressed and let go, or chosen with the keyboard. Layouts write `on.click="Shop.Open"`.
class Button : public Control, public ClickHandler, public SubmitHandler {
public:
    BoundEvent onClick;

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;
    void Describe(Fields& f) override;
};

} // namespace engine
