#pragma once

#include "engine/scene/Component.h"

class Pulse;

namespace TDCore {

/// Shows the lives of one side as hearts. A lost heart grows and fades.
class HealthBar : public engine::Component {
public:
    static constexpr int maxHealth = 3;

    /// Shows `health` hearts, without an animation.
    void SetHealth(int health);
    /// Like `SetHealth`, but also hides the places for lives that this match doesn't give.
    void SetStartingHealth(int health);
    void UpdateHealth(int newHealth);
    /// Lets the last `atStake` hearts tremble. Call this in every frame.
    void Tremble(int atStake);
    void Describe(engine::Fields& f) override;

private:
    void Break(const engine::SceneObject& heart);

    std::vector<engine::Ref<engine::SceneObject>> healthFilledObjects, places;
    engine::Ref<Pulse> pulseAnim;
    engine::Ref<engine::SceneObject> lastLifeWarning; ///< May be unset.
    int shownHealth = 0;
};

} // namespace TDCore
