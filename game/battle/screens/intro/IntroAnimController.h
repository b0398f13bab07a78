#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Image;
} // namespace engine

namespace TDCore {

class FadeOutText;

/// The pictures of `MatchIntro`: the two sides face each other, make way for the boss roll, and hear "GO".
class IntroAnimController : public engine::Component {
public:
    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::CanvasGroup> versus;
    engine::Ref<engine::Image> sign; ///< Between the two.
    engine::Ref<FadeOutText> go;
};

} // namespace TDCore
