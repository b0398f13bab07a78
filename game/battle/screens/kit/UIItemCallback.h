#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/pointer/PointerHandlers.h"

namespace TDCore {

/// Tells of a pointer on its object, also while the button there is greyed. In a match things act on the press: a
/// release comes too late.
class UIItemCallback : public engine::Component, public engine::HoverHandler, public engine::PressHandler {
public:
    std::function<void()> enterCB, exitCB, downCB, upCB;

    /// That of the object, which gets one if it has none.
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
