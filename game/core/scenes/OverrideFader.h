#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

/// The loading overlay: a picture, and now and then a tip, cover the screen while the scene changes behind them.
class OverrideFader : public engine::Component {
public:
    /// With a damping of 2, covering takes 1.2 s and so does uncovering. Asked again while it covers, it only takes the
    /// other scene.
    static void FadeTo(const std::string& scene, float damping = 2);
    static bool IsRunning() { return static_cast<bool>(running); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    engine::Routine Run();
    void Approach(float alpha);

    inline static engine::Ref<OverrideFader> running;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    std::vector<engine::Ref<engine::SceneObject>> backgrounds; ///< One of them is shown.
    engine::Ref<engine::SceneObject> tooltipContents;
    engine::Ref<engine::Label> tipText;
    std::vector<std::string> tips; ///< Tags of texts.

    std::string scene;
    float damping = 2;
    engine::RoutineHandle fade;
};
