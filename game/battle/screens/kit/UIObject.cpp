#include "game/battle/screens/kit/UIObject.h"

#include "game/battle/screens/kit/UIItemCallback.h"

namespace TDCore {

template <class T> static T* Part(const engine::SceneObject& root, std::string_view name) {
    const engine::SceneObject* child = root.Find(name);
    return child != nullptr ? child->GetComponent<T>() : nullptr;
}

UIObject::UIObject(engine::SceneObject& root)
    : rootObj(&root), imgMain(Part<engine::Image>(root, "Image")), lbMain(Part<engine::Label>(root, "Text")) {}

UIItemCallback& UIObject::Callbacks() const { return UIItemCallback::Of(*rootObj); }

UIButton::UIButton(engine::SceneObject& root)
    : UIObject(root), button(root.GetComponent<engine::Button>()), imgAlt(Part<engine::Image>(root, "ImageAlt")),
      imgHighlight(Part<engine::Image>(root, "Highlight")) {}

} // namespace TDCore
