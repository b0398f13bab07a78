#pragma once

#include "engine/scene/Component.h"

/// Asks whether to quit when the back key is pressed and nothing else has handled it.
class AndroidQuitScreen : public engine::Component {
public:
    engine::Ref<engine::SceneObject> androidQuitScreenUI, background;

    void QuitAndroidGame();
    void Hide() { Show(false); }

    void Describe(engine::Fields& f) override;
    /// Runs late, so that windows and the menu's own quit dialog can handle the back key first.
    void OnLateUpdate() override;

private:
    void Show(bool shown);
};
