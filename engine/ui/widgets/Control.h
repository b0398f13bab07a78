#pragma once

#include "engine/drawing/Picture.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace engine {

class Image;

/// What all controls share: they can be switched off, and show whether a pointer is on them. How is up to the layout:
/// another picture, a tint, a smaller size, a content that sinks with the key. Pointers are heard in any state.
class Control : public Component, public HoverHandler, public PressHandler {
public:
    using Needs = RectTransform;

    enum class VisualState { Normal, Hovered, Pressed, Disabled };

    /// Its own switch, and those of the groups above.
    bool IsInteractable() const;
    void SetInteractable(bool value);
    VisualState CurrentVisualState() const;
    bool IsHeld() const { return isHeld; }

    /// Gives the face another picture, and another for the time it is pressed.
    void SetPictures(Picture resting, Picture pressed);
    /// Shows the mood that it has now. Called whenever that may have changed.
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

    Ref<Graphic> face; ///< What changes its looks; the graphic on the own object when the layout names none.
    Picture pressedPicture, disabledPicture;
    Color hoveredColor, pressedColor, disabledColor; ///< Tints of the face.
    float pressedScale = 1;
    Ref<RectTransform> content;             ///< Sinks while pressed.
    std::optional<Color> disabledTextColor; ///< Of the content, when it is a label.
    float contentDrop = 9;

protected:
    /// Shows a mood: override it for looks of another kind.
    virtual void ShowVisualState(VisualState state, bool atOnce);
    Image* FaceImage(); ///< None when the face isn't a picture.

private:
    /// A value that moods change for a while. When somebody else changes it meanwhile, that is what it returns to.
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
