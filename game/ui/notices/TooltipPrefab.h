#pragma once

#include "engine/scene/Component.h"

namespace engine {
class RectTransform;
}
class LocalizedTMPro;
class LocText;

/// The bubble beside a button. It goes when a finger leaves the screen.
class TooltipPrefab : public engine::Component {
public:
    static void Show(const LocText& text, engine::SceneObject& beside, const std::string& layout = "popups/Tooltip");
    /// Above the button if there is room, else below it; never over the edge of the screen.
    void SetTooltip(const LocText& text, const engine::RectTransform& button);

    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<LocalizedTMPro> tooltipTextMesh;
    engine::Ref<engine::RectTransform> tooltipArrow;
};
