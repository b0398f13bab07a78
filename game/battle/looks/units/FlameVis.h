#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

namespace engine {
class SpriteRenderer;
}

namespace TDCore {

class UnitTower;

/// Shows how much ammunition its tower has left: the flame shrinks, and the icon gets darker.
class FlameVis : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> flameSprite, towerIcon;

    void UpdateVisuals(float fraction);

    void OnCreate() override;
    void OnEnable() override;
    void Describe(engine::Fields& f) override;

private:
    void ShowAmmo(int ammo);

    engine::Ref<UnitTower> tower;
    glm::vec3 startFlameSpriteScale{1};
};

} // namespace TDCore
