#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine

namespace TDCore {

class FadeOutText;

/// Displays `MatchIntro`: the two sides face each other and make way for the boss roll, and then "GO" appears.
class IntroAnimController : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::CanvasGroup> versus;
    engine::Ref<engine::Image> sign; ///< The picture between the two sides.
    engine::Ref<FadeOutText> go;
};

} // namespace TDCore
