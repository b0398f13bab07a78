/*
 * Turns this object's rectangle on the screen into margins for the web view, both when the view is
 * shown and one frame after the rectangle changes.
 */
#include "game/ui/web/NbWebEmbeddable.h"

#include "engine/ui/RectTransform.h"
#include "engine/window/Window.h"

static const engine::Registered<NbWebEmbeddable> registeredNbWebEmbeddable;

void NbWebEmbeddable::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("showCloseButton", showCloseButton).Method("NavigateTo", this, &NbWebEmbeddable::Open);
}

WebView::Bounds NbWebEmbeddable::GetAllowedBounds() const {
    const engine::Rect place = engine::RectTransform::Of(*object).ScreenRect();
    // Screen y grows upwards, so the space below `min` is the bottom margin. In a window 800
    // pixels high, a rectangle from 100 to 600 leaves 100 at the bottom and 200 at the top.
    const glm::ivec2 before(place.min), after(glm::vec2(engine::Window::Size()) - place.max);
    return {before.x, after.x, std::max(after.y, 0), std::max(before.y, 0)};
}

void NbWebEmbeddable::UpdateMargins(int left, int right, int top, int bottom) {
    if (View() != nullptr) View()->SetMargins({left, right, top, bottom});
}

void NbWebEmbeddable::OnRectChanged() {
    if (IsActive() && View() != nullptr) StartRoutine(FitInNextFrame());
}

engine::Routine NbWebEmbeddable::FitInNextFrame() {
    co_await engine::NextFrame();
    // The view may have gone during the wait, so it is checked again.
    if (View() != nullptr) View()->SetMargins(GetAllowedBounds());
}
