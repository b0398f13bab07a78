#pragma once

#include "engine/scene/Component.h"

namespace engine {
class CanvasGroup;
class Label;
} // namespace engine

/// The loading overlay: a picture, sometimes with a tip, covers the screen while the scene changes behind it.
class OverrideFader : public engine::Component {
public:
    /// Fades to another scene. With a damping of 2, covering the screen takes about 1.2 s, and so does uncovering it.
    /// If this is called again while the screen is being covered, the fade continues, but to the new scene.
    static void FadeTo(const std::string& scene, float damping = 2);
    static bool IsRunning() { return static_cast<bool>(running); }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    engine::Routine Run();
    void Approach(float alpha);

    inline static engine::Ref<OverrideFader> running;
    engine::Ref<engine::CanvasGroup> canvasGroup;
    std::vector<engine::Ref<engine::SceneObject>> backgrounds; ///< Only one of these is shown, chosen at random.
    engine::Ref<engine::SceneObject> tooltipContents;
    engine::Ref<engine::Label> tipText;
    std::vector<std::string> tips; ///< Tags of the texts that can be shown as a tip.

    std::string scene;
    float damping = 2;
    engine::RoutineHandle fade;
};
