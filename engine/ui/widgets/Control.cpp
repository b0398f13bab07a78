/*
 * Keeps track of hovering and holding, derives one visual state from them, and shows it on the
 * face, the content and the scale. The pointer handlers set their flag and call `RefreshLook`,
 * which calls `ShowVisualState` if the state has changed or if `atOnce` is set. The resting values
 * are kept apart from the shown ones, so that each state is built from the resting look and not
 * from the previous state.
 */
#include "engine/ui/widgets/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"

namespace engine {

void Control::Describe(Fields& f) {
    Component::Describe(f);
    f("interactable", interactable)("face", face)("pressedPicture", pressedPicture);
    f("disabledPicture", disabledPicture);
    f("hoveredColor", hoveredColor)("pressedColor", pressedColor)("disabledColor", disabledColor);
    f("pressedScale", pressedScale)("content", content)("contentDrop", contentDrop);
    f("disabledTextColor", disabledTextColor);
}

bool Control::IsInteractable() const { return interactable && CanvasGroup::AllowsInteraction(*object); }

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    RefreshLook();
}

Control::VisualState Control::CurrentVisualState() const {
    if (!IsInteractable()) return VisualState::Disabled;
    // A finger that slides off while holding shows the normal look, and the pressed one again when
    // it returns.
    if (isHeld && isHovered) return VisualState::Pressed;
    return isHovered ? VisualState::Hovered : VisualState::Normal;
}

void Control::RefreshLook(bool atOnce) {
    // `shown` stays as it is while inactive, and `OnEnable` catches up.
    if (!IsActive()) return;
    const VisualState state = CurrentVisualState();
    if (state == shown && !atOnce) return;
    shown = state;
    ShowVisualState(state, atOnce);
}

Image* Control::FaceImage() {
    if (!face) face = GetComponent<Graphic>();
    return dynamic_cast<Image*>(face.Get());
}

void Control::SetPictures(Picture resting, Picture pressed) {
    if (Image* image = FaceImage()) image->SetPicture(std::move(resting));
    pressedPicture = std::move(pressed);
    // The state hasn't changed, so `RefreshLook()` would do nothing. `Borrowed` notices the new
    // picture on the image and takes it as the resting one.
    ShowVisualState(shown, true);
}

void Control::ShowVisualState(VisualState state, bool atOnce) {
    if (Image* image = FaceImage()) {
        Picture wanted = picture.Resting(image->GetPicture());
        if (state == VisualState::Pressed && !pressedPicture.IsEmpty()) wanted = pressedPicture;
        if (state == VisualState::Disabled && !disabledPicture.IsEmpty()) wanted = disabledPicture;
        image->SetPicture(picture.Show(wanted));
    }
    const Color tints[] = {{}, hoveredColor, pressedColor, disabledColor}; // indexed by `VisualState`
    // A resting value of 0.8 with a tint of 0.5 shows 0.4. The next call recognises 0.4 as its own
    // and starts from 0.8 again, so tints don't pile up.
    if (face) face->color = color.Show(color.Resting(face->color) * tints[static_cast<int>(state)]);
    if (auto* text = content && disabledTextColor ? content->GetComponent<Graphic>() : nullptr) {
        const Color resting = textColor.Resting(text->color);
        text->color = textColor.Show(state == VisualState::Disabled ? *disabledTextColor : resting);
    }

    const bool sinks = state == VisualState::Pressed;
    // The content is moved by a difference, so `isSunk` must prevent a second drop when the same
    // state is shown again.
    if (content && sinks != isSunk) {
        content->SetAnchoredPosition(content->AnchoredPosition() + glm::vec2(0, sinks ? -contentDrop : contentDrop));
        isSunk = sinks;
    }
    if (pressedScale == 1) return;
    // This is read once, before the first tween. Later, a press during the animation would find a
    // half-shrunk scale.
    if (!restingScale) restingScale = object->transform.LocalScale().x;
    scaling.Kill();
    const float scale = *restingScale * (sinks ? pressedScale : 1);
    if (atOnce) object->transform.SetLocalScale(scale);
    else if (sinks) scaling = Tween::Start(this, ScaleTo(*object, scale, 0.08f).With(Ease::OutQuad));
    else scaling = Tween::Start(this, ScaleTo(*object, scale, 0.22f).With(Ease::OutBack));
}

void Control::OnPointerEnter(PointerEvent&) {
    isHovered = true;
    RefreshLook();
}
void Control::OnPointerExit(PointerEvent&) {
    isHovered = false;
    RefreshLook();
}
void Control::OnPointerDown(PointerEvent&) {
    isHeld = true;
    RefreshLook();
}
void Control::OnPointerUp(PointerEvent&) {
    isHeld = false;
    RefreshLook();
}

// A copy made during a press has the tinted colour, sunken content and smaller scale. It needs the
// original's remembered values to get back to the resting look. A tween that still runs means that
// the scale is off even in the normal state.
void Control::OnCopied(const Component& original) {
    const auto& other = static_cast<const Control&>(original);
    if (other.shown == VisualState::Normal && !other.scaling.IsActive()) return;
    picture = other.picture;
    color = other.color;
    textColor = other.textColor;
    restingScale = other.restingScale;
    isSunk = other.isSunk;
    ShowVisualState(VisualState::Normal, true);
}

void Control::OnEnable() {
    if (CurrentVisualState() != VisualState::Normal) RefreshLook(true);
}

void Control::OnDisable() {
    // A disabled control must not come back as hovered or held if it misses the exit or release.
    isHovered = isHeld = false;
    if (shown == VisualState::Normal) return;
    shown = VisualState::Normal;
    // `RefreshLook` does nothing on an inactive control, so the normal look is shown directly.
    ShowVisualState(shown, true);
}

} // namespace engine
