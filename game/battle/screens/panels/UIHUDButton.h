#pragma once

#include "engine/scene/Component.h"

class LocalizedTMPro;

namespace engine {
class Slider;
}

namespace TDCore {

/// A bar with buttons for perks, for a pause, and for starting the next wave.
class UIHUDButton : public engine::Component {
public:
    void OnSpawnButton();

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnUpdate() override;

private:
    engine::Ref<engine::SceneObject> buttonSpawn, buttonPerk;
    engine::Ref<LocalizedTMPro> spawnText;
    engine::Ref<engine::Slider> sliderSpawnTimer;
    bool countingDown = false;
};

} // namespace TDCore
