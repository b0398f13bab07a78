#pragma once

#include "engine/tween/Tween.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/widgets/Button.h"

/// A button that tints all its pictures and texts, not only its face. While it has the focus, they have their original
/// colours unless it is pressed or disabled.
class MultiImageButton : public engine::Button, public engine::KeyHandler {
public:
    engine::Color normalColor;
    float fadeDuration = 0.1f;

    void OnKey(const engine::WindowEvent&) override {}
    void OnFocus(bool focused) override;
    void Describe(engine::Fields& f) override;

protected:
    void ShowVisualState(VisualState state, bool atOnce) override;

private:
    engine::Color TintOf(VisualState state) const;
    engine::Color OwnColour(engine::Graphic& graphic);

    std::vector<std::pair<engine::Ref<engine::Graphic>, engine::Color>> ownColours;
    bool isSelected = false;
    engine::Tween fading;
};
