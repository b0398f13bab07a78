#pragma once

#include "engine/drawing/Picture.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace engine {

class Image;

/// The base class of all controls. They can be disabled, and show whether a pointer hovers over them or presses them.
/// The layout decides how: with another picture, a tint, a smaller size, or content that sinks. Disabled controls still
/// get pointer events.
class Control : public Component, public HoverHandler, public PressHandler {
public:
    using Needs = RectTransform;

    enum class VisualState { Normal, Hovered, Pressed, Disabled };

    /// Returns whether this control and its canvas groups allow interaction.
    bool IsInteractable() const;
    void SetInteractable(bool value);
    VisualState CurrentVisualState() const;
    bool IsHeld() const { return isHeld; }

    /// Sets the face's normal picture, and the one that it shows while pressed.
    void SetPictures(Picture resting, Picture pressed);
    /// Updates the look to the current state.
    void RefreshLook(bool atOnce = false);

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;

    void Describe(Fields& f) override;
    void OnFieldsChanged() override { RefreshLook(); }
    void OnCopied(const Component& original) override;
    void OnEnable() override;
    void OnDisable() override;

    /// The graphic that shows the states. If the layout doesn't set it, the one on the control's own object.
    Ref<Graphic> face;
    Picture pressedPicture, disabledPicture;
    Color hoveredColor, pressedColor, disabledColor; ///< Tints of the face.
    float pressedScale = 1;
    Ref<RectTransform> content;             ///< Moves down while pressed.
    std::optional<Color> disabledTextColor; ///< Replaces the colour of `content` while disabled.
    float contentDrop = 9;

protected:
    /// Shows a state. Override this for other kinds of looks.
    virtual void ShowVisualState(VisualState state, bool atOnce);
    Image* FaceImage(); ///< Returns nullptr if the face isn't an `Image`.

private:
    /// A value that the states change temporarily. If other code changes it, that new value is restored later.
    template <class T> class Borrowed {
    public:
        const T& Resting(const T& now) { return now == shown ? resting : resting = shown = now; }
        const T& Show(const T& value) { return shown = value; }

    private:
        T resting{}, shown{};
    };

    bool interactable = true;
    bool isHovered = false, isHeld = false;
    VisualState shown = VisualState::Normal;
    Borrowed<Picture> picture;
    Borrowed<Color> color, textColor;
    std::optional<float> restingScale;
    bool isSunk = false;
    Tween scaling;
};

} // namespace engine
