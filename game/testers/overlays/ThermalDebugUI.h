#pragma once

#include "engine/ui/Anchor.h"
#include "engine/values/Color.h"
#include "engine/window/WindowEvents.h"
#include "game/core/singletons/SceneSingleton.h"

namespace engine {
class Image;
class Label;
} // namespace engine

namespace ThermalManagement {

/// Shows the state of the thermal manager. A key, or a tap with three fingers, shows and hides it.
class ThermalDebugUI : public SceneSingleton<ThermalDebugUI> {
public:
    bool showDebugUI = false;
    engine::Key toggleKey{'t'};
    engine::Anchor anchor{{0, 1}}; ///< The corner, edge or middle of the screen where it is shown.
    glm::vec2 offset{10, 10};      ///< Distance from the screen's edges at the anchor.
    int fontSize = 32;
    engine::Color normalColor{0, 1, 0, 1}, warningColor{1, 0.92156863f, 0.015686275f, 1};
    engine::Color criticalColor{1, 0.5f, 0, 1}, emergencyColor{1, 0, 0, 1};

    engine::Color TemperatureColor(float level) const;

    void Describe(engine::Fields& f) override;
    void OnUpdate() override;

private:
    bool WasToggled() const;
    void PlaceBox();
    void Refresh();

    engine::Ref<engine::SceneObject> box;
    engine::Ref<engine::Label> titleText, stateText, factsText;
    engine::Ref<engine::Image> fill;
    double nextRefresh = 0;
};

} // namespace ThermalManagement
