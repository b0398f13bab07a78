#pragma once

#include "engine/scene/Component.h"

/// Answers the back key with a question whether to quit, for a scene that has no other use for that key.
class AndroidQuitScreen : public engine::Component {
public:
    engine::Ref<engine::SceneObject> androidQuitScreenUI, background;

    void QuitAndroidGame();
    void Hide() { Show(false); }

    void Describe(engine::Fields& f) override;
    /// Late, so that a window or the menu's own question has had the key first.
    void OnLateUpdate() override;

private:
    void Show(bool shown);
};
