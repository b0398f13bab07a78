#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/widgets/Button.h"

namespace TDCore {

class UIItemCallback;

/// A picture with a text, such as a price. Its parts are the children named "Image" and "Text". Parts that the object
/// doesn't have are null.
struct UIObject {
    UIObject() = default;
    explicit UIObject(engine::SceneObject& root);

    engine::Ref<engine::SceneObject> rootObj;
    engine::Ref<engine::Image> imgMain;
    engine::Ref<engine::Label> lbMain;

    UIItemCallback& Callbacks() const;
    void SetActive(bool active) const { rootObj->SetActive(active); }
};

/// A `UIObject` on a button, which may also have the children "ImageAlt" and "Highlight".
struct UIButton : UIObject {
    UIButton() = default;
    explicit UIButton(engine::SceneObject& root);

    engine::Ref<engine::Button> button;
    engine::Ref<engine::Image> imgAlt, imgHighlight;
};

} // namespace TDCore
