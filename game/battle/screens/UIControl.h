#pragma once

#include "engine/scene/Component.h"
#include "game/battle/match/MatchResult.h"

class LocalizedTMPro;

namespace engine {
class Image;
}

namespace TDCore {

class CameraControl;
class FadeOutText;
class PostGameUIController;

/// Leads the screens through a match: the view moves in at its start, and at its end the controls give way to a banner
/// and then to the results.
class UIControl : public engine::Component {
public:
    void DisableAllUI() { uiCamera->SetActive(false); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Routine GameOverSequence(MatchResult result);
    void ShowBanner(MatchResult result);

    engine::Ref<CameraControl> cameraControl;
    engine::Ref<engine::SceneObject> uiCamera; ///< All that is only there while the match runs.
    engine::Ref<FadeOutText> matchCompleteText;
    engine::Ref<engine::SceneObject> GameStateBanner, bannerRays;
    engine::Ref<engine::Image> bannerRibbon;
    engine::Ref<LocalizedTMPro> bannerText;
    engine::Ref<PostGameUIController> postGameUIController;
};

} // namespace TDCore
