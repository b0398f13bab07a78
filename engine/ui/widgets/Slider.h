#pragma once

#include "engine/ui/widgets/Control.h"

namespace engine {

/// A number between two others, dragged along its width. Without interaction it is a progress bar.
class Slider : public Control, public DragHandler {
public:
    float Value() const { return value; }
    /// From 0 to 1.
    float Share() const;
    void SetValue(float newValue);
    void SetValueSilently(float newValue);
    void SetRange(float newMin, float newMax);

    Event<float> onChanged;

    Ref<RectTransform> fill; ///< Reaches from the left to the value, inside its parent.
    Ref<RectTransform> knob; ///< Sits on the value.
    bool wholeNumbers = false;

    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnFieldsChanged() override;
    void OnRectChanged() override { ShowValue(); }

private:
    void Follow(const PointerEvent& event);
    void ShowValue();
    float min = 0, max = 1, value = 0;
};

} // namespace engine
