#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

#include <optional>

namespace TDCore {

class UITextOverlayItem;

/// Words and numbers that float up from a place on the boards, such as heals and misses.
class UIOverlayText : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;

private:
    void Show(const std::string& message, const glm::vec3& place, bool isCritical,
              const std::optional<engine::Color>& colour);
    UITextOverlayItem& FreeItem();

    engine::Ref<engine::SceneObject> rootOverlayItem;
    std::vector<engine::Ref<UITextOverlayItem>> overlayItemList; ///< Never shrinks. Inactive items are reused.
};

} // namespace TDCore
