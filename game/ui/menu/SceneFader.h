#pragma once

#include "engine/core/Color.h"
#include "engine/scene/Component.h"

#include <memory>
#include <string>

namespace engine {
class CanvasGroup;
class SceneLoad;
}

/// Leads from one scene to another: it covers the screen, loads the scene behind the cover and uncovers it.
class SceneFader : public engine::Component {
public:
    /// `damping` is the share of the way that the cover goes in a second.
    static void FadeToNewScene(const std::string& scene, float damping = 8);

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    engine::Ref<engine::CanvasGroup> cover;
    std::string scene;
    std::shared_ptr<engine::SceneLoad> load;
    float damping = 8;
    float opacity = 0;
};
