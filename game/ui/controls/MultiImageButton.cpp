/*
 * Fades the button's graphics to their own colours multiplied by a tint for the current state.
 * OnFocus stores the focus and runs ShowVisualState again, which asks TintOf for the tint and
 * OwnColour for the colour that each graphic had at first.
 */
#include "game/ui/controls/MultiImageButton.h"

#include "engine/ui/Motions.h"

static const engine::Registered<MultiImageButton> registeredMultiImageButton;

void MultiImageButton::Describe(engine::Fields& f) {
    Button::Describe(f);
    f("normalColor", normalColor)("fadeDuration", fadeDuration);
}

void MultiImageButton::OnFocus(bool focused) {
    isSelected = focused;
    if (IsActive()) ShowVisualState(CurrentVisualState(), false);
}

engine::Color MultiImageButton::TintOf(VisualState state) const {
    if (state == VisualState::Disabled) return disabledColor;
    if (state == VisualState::Pressed) return pressedColor;
    if (isSelected) return {1, 1, 1, 1};
    return state == VisualState::Hovered ? hoveredColor : normalColor;
}

engine::Color MultiImageButton::OwnColour(engine::Graphic& graphic) {
    for (const auto& [known, colour] : ownColours)
        if (known.Get() == &graphic) return colour;
    // The first call for a graphic comes before its fade begins, so the untinted colour is stored.
    // Reading graphic.color each time instead would multiply tint upon tint.
    return ownColours.emplace_back(&graphic, graphic.color).second;
}

void MultiImageButton::ShowVisualState(VisualState state, bool atOnce) {
    fading.Kill();
    fading = engine::Tween::Start(this).AppendInterval(0);
    for (engine::Graphic* graphic : object->GetComponentsInChildren<engine::Graphic>())
        fading.Join(engine::ColorTo(*graphic, OwnColour(*graphic) * TintOf(state), fadeDuration));
    if (atOnce) fading.Complete();
}
