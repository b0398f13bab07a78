#include "game/ui/framework/ControlLooks.h"

#include "engine/ui/Graphic.h"
#include "game/ui/framework/NbButton.h"

void ControlLooks::Describe(engine::Fields& f, const char* multiImageName) {
    f(multiImageName, isMultiImage)("customGraphicTransform", customGraphicTransform);
}

void ControlLooks::Show(engine::Control& control, engine::Control::VisualState state, bool atOnce) {
    if (isMultiImage) TintAll(control, state);
    if (!customGraphicTransform) {
        if (control.pressedScale == 1) control.pressedScale = NbButton::GetClickScale(control);
        return;
    }
    const float scale = state == engine::Control::VisualState::Pressed ? NbButton::GetClickScale(control) : 1;
    scaling.Kill();
    if (atOnce) customGraphicTransform->transform.SetLocalScale(scale);
    else scaling = engine::Tween::Start(&control, engine::ScaleTo(*customGraphicTransform, scale, 0.1f));
}

void ControlLooks::TintAll(engine::Control& control, engine::Control::VisualState state) {
    for (const auto& [graphic, own] : std::exchange(tinted, {}))
        if (graphic) graphic->color = own;
    if (state == engine::Control::VisualState::Normal) return;
    // In the order of `VisualState`.
    const engine::Color tints[] = {{}, control.hoveredColor, control.pressedColor, control.disabledColor};
    const engine::Graphic* face = control.face ? control.face.Get() : control.GetComponent<engine::Graphic>();
    for (engine::Graphic* graphic : control.object->GetComponentsInChildren<engine::Graphic>(true)) {
        if (graphic == face) continue; // the control itself tints its face
        tinted.emplace_back(graphic, graphic->color);
        graphic->color = graphic->color * tints[static_cast<int>(state)];
    }
}
