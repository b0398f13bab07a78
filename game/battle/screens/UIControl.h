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

/// Changes the screens during a match. Except in tutorials, the view moves in at the start. At the end, a message
/// replaces the controls, followed by the results.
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
    engine::Ref<engine::SceneObject> uiCamera; ///< Everything that is hidden when the match ends.
    engine::Ref<FadeOutText> matchCompleteText;
    engine::Ref<engine::SceneObject> GameStateBanner, bannerRays;
    engine::Ref<engine::Image> bannerRibbon;
    engine::Ref<LocalizedTMPro> bannerText;
    engine::Ref<PostGameUIController> postGameUIController;
};

} // namespace TDCore
