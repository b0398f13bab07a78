#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Label.h"

namespace TDCore {

/// A large text that grows into view, stays, and fades away.
class FadeOutText : public engine::Component {
public:
    void ShowText(const std::string& message, float fadeSeconds, const engine::Color& color, float pauseSeconds,
                  float scaleInSeconds);
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<engine::Label> textElement;
    engine::Tween showing;
};

} // namespace TDCore
