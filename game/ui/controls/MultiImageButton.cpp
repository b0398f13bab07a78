#include "game/ui/controls/MultiImageButton.h"

#include "engine/ui/Motions.h"

static const engine::Registered<MultiImageButton> registeredMultiImageButton;

void MultiImageButton::Describe(engine::Fields& f) {
    Button::Describe(f);
    f("normalColor", normalColor)("fadeDuration", fadeDuration);
}

void MultiImageButton::OnFocus(bool focused) {
    isSelected = focused;
    if (IsActive()) ShowMood(CurrentMood(), false);
}

engine::Color MultiImageButton::TintOf(Mood mood) const {
    if (mood == Mood::Disabled) return disabledColor;
    if (mood == Mood::Pressed) return pressedColor;
    if (isSelected) return {1, 1, 1, 1};
    return mood == Mood::Hovered ? hoveredColor : normalColor;
}

engine::Color MultiImageButton::OwnColour(engine::Graphic& graphic) {
    for (const auto& [known, colour] : ownColours)
        if (known.Get() == &graphic) return colour;
    return ownColours.emplace_back(&graphic, graphic.color).second;
}

void MultiImageButton::ShowMood(Mood mood, bool atOnce) {
    fading.Kill();
    fading = engine::Tween::Start(this).AppendInterval(0);
    for (engine::Graphic* graphic : object->GetComponentsInChildren<engine::Graphic>())
        fading.Join(engine::ColorTo(*graphic, OwnColour(*graphic) * TintOf(mood), fadeDuration));
    if (atOnce) fading.Complete();
}
