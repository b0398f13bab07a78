#include "game/battle/screens/kit/UIItemCallback.h"

namespace TDCore {

static const engine::Registered<UIItemCallback> registeredUIItemCallback;

UIItemCallback& UIItemCallback::Of(engine::SceneObject& object) {
    auto* present = object.GetComponent<UIItemCallback>();
    return present != nullptr ? *present : *object.AddComponent<UIItemCallback>();
}

void UIItemCallback::OnPointerDown(engine::PointerEvent& event) {
    if (event.button == 0) Tell(downCB);
}

} // namespace TDCore
