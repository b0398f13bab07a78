#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}
class LocalizedTMPro;
class LocText;

/// A bubble with a text beside another element. It closes when a finger is lifted, or when the back key is pressed.
class TooltipPrefab : public engine::Component {
public:
    static void Show(const LocText& text, engine::SceneObject& beside, const std::string& layout = "popups/Tooltip");
    /// Places the bubble above the button if there is room, otherwise below, and never beyond the sides of the screen.
    void SetTooltip(const LocText& text, const engine::RectTransform& button);

    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> tooltipTextMesh;
    engine::Ref<engine::RectTransform> tooltipArrow;
};
