#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "engine/ui/CanvasGroup.h"

namespace TDCore {

/// A panel of the match that fades in and out as a whole. It is invisible until it is shown.
class UIScreen : public engine::Component {
public:
    using Needs = engine::CanvasGroup;
    static constexpr float fadeSeconds = 0.25f;

    void OnCreate() override { Group().alpha = 0; }

protected:
    void ShowScreen(bool instant = false);
    void HideScreen(bool instant = false);
    engine::CanvasGroup& Group() const { return *GetComponent<engine::CanvasGroup>(); }

private:
    engine::Tween fade;
};

} // namespace TDCore
