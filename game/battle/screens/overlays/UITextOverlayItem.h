#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/values/Curve.h"

namespace TDCore {

/// One floating text. A normal one shrinks over time. A critical one grows in front of a splash and stays longer.
class UITextOverlayItem : public engine::Component {
public:
    void Show(const std::string& message, const glm::vec3& place, const glm::vec3& drift, bool critical,
              const engine::Color& colour);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    void ShowAge();

    engine::Ref<engine::Label> label;
    engine::Ref<engine::Image> critSplash;
    float defaultFontSize = 52;
    engine::Curve animCurve; ///< Multiplies the splash's opacity. Read at 1 minus the seconds that are left.

    glm::vec3 startPos{0}, direction{0};
    engine::Color textColour;
    float age = 0, splashScale = 1;
    bool isCritical = false;
};

} // namespace TDCore
