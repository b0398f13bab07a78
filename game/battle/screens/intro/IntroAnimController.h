#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

namespace engine {
class CanvasGroup;
}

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
    engine::Ref<LocalizedTMPro> versusText;
    engine::Ref<FadeOutText> go;
};

} // namespace TDCore
