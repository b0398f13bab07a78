#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace TDCore {

/// Reports pointer events on its object, even while the button there is disabled. During a match, some controls react
/// to the press, not to the release.
class UIItemCallback : public engine::Component, public engine::HoverHandler, public engine::PressHandler {
public:
    std::function<void()> enterCB, exitCB, downCB, upCB;

    /// Returns the object's callbacks. Adds this component if the object doesn't have one.
    static UIItemCallback& Of(engine::SceneObject& object);

    void OnPointerEnter(engine::PointerEvent&) override { Tell(enterCB); }
    void OnPointerExit(engine::PointerEvent&) override { Tell(exitCB); }
    void OnPointerDown(engine::PointerEvent& event) override;
    void OnPointerUp(engine::PointerEvent&) override { Tell(upCB); }

private:
    static void Tell(const std::function<void()>& callback) {
        if (callback) callback();
    }
};

} // namespace TDCore
