#include "engine/ui/widgets/Control.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Motions.h"

namespace engine {

void Control::Describe(Fields& f) {
    Component::Describe(f);
    f("interactable", interactable)("face", face)("pressedPicture", pressedPicture)("disabledPicture", disabledPicture);
    f("hoveredColor", hoveredColor)("pressedColor", pressedColor)("disabledColor", disabledColor);
    f("pressedScale", pressedScale)("content", content)("contentDrop", contentDrop)("disabledTextColor", disabledTextColor);
}

bool Control::IsInteractable() const { return interactable && CanvasGroup::AllowsInteraction(*object); }

void Control::SetInteractable(bool value) {
    if (interactable == value) return;
    interactable = value;
    RefreshLook();
}

Control::Mood Control::CurrentMood() const {
    if (!IsInteractable()) return Mood::Disabled;
    if (isHeld && isHovered) return Mood::Pressed;
    return isHovered ? Mood::Hovered : Mood::Normal;
}

void Control::RefreshLook(bool atOnce) {
    if (!IsActive()) return;
    const Mood mood = CurrentMood();
    if (mood == shown && !atOnce) return;
    shown = mood;
    ShowMood(mood, atOnce);
}

void Control::TakeRestingLook() {
    if (hasRestingLook) return;
    hasRestingLook = true;
    if (!face) face = GetComponent<Graphic>();
    restingScale = object->transform.LocalScale().x;
    if (auto* text = content ? content->GetComponent<Graphic>() : nullptr) restingTextColor = text->color;
    if (!face) return;
    restingColor = face->color;
    if (const auto* image = dynamic_cast<Image*>(face.Get())) restingPicture = image->GetPicture();
}

void Control::SetPictures(Picture resting, Picture pressed) {
    TakeRestingLook();
    restingPicture = std::move(resting);
    pressedPicture = std::move(pressed);
    ShowMood(shown, true);
}

void Control::ShowMood(Mood mood, bool atOnce) {
    TakeRestingLook();
    if (auto* image = dynamic_cast<Image*>(face.Get())) {
        const Picture& wanted = mood == Mood::Pressed ? pressedPicture : mood == Mood::Disabled ? disabledPicture : restingPicture;
        if (!pressedPicture.IsEmpty() || !disabledPicture.IsEmpty()) image->SetPicture(wanted.IsEmpty() ? restingPicture : wanted);
    }
    static const Color none;
    const Color& tint = mood == Mood::Hovered ? hoveredColor : mood == Mood::Pressed ? pressedColor : mood == Mood::Disabled ? disabledColor : none;
    if (face && !(hoveredColor == none && pressedColor == none && disabledColor == none)) face->color = restingColor * tint;

    auto* text = content && disabledTextColor ? content->GetComponent<Graphic>() : nullptr;
    if (text != nullptr) text->color = mood == Mood::Disabled ? *disabledTextColor : restingTextColor;

    const bool sinks = mood == Mood::Pressed;
    if (content && sinks != isSunk) {
        content->SetAnchoredPosition(content->AnchoredPosition() + glm::vec2(0, sinks ? -contentDrop : contentDrop));
        isSunk = sinks;
    }
    if (pressedScale == 1) return;
    scaling.Kill();
    const float scale = restingScale * (sinks ? pressedScale : 1);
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

void Control::OnEnable() {
    if (CurrentMood() != Mood::Normal) RefreshLook(true);
}

void Control::OnDisable() {
    isHovered = isHeld = false;
    if (shown == Mood::Normal) return;
    shown = Mood::Normal;
    ShowMood(shown, true);
}

} // namespace engine
