#pragma once

#include "engine/ui/widgets/Control.h"

namespace engine {

/// A number in a range, set by tapping or dragging. If it isn't interactable, it serves as a progress bar.
class Slider : public Control, public DragHandler {
public:
    float Value() const { return value; }
    /// Returns where the value lies in the range, from 0 to 1.
    float Share() const;
    void SetValue(float newValue);
    void SetValueSilently(float newValue);
    void SetRange(float newMin, float newMax);

    Event<float> onChanged;

    Ref<RectTransform> fill; ///< Extends from the left to the value, inside its parent.
    Ref<RectTransform> knob; ///< Centred on the value.
    float narrowest = -1;    ///< The least width of the fill. If negative, the fill is at least as wide as it is high.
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
