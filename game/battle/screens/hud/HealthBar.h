#pragma once

#include "engine/scene/Component.h"

class Pulse;

namespace TDCore {

/// The lives of one side, as hearts. One that is lost leaps from its place and fades.
class HealthBar : public engine::Component {
public:
    static constexpr int maxHealth = 3;

    /// Only shows the count: nothing moves.
    void SetHealth(int health);
    /// A match that gives fewer lives has no places for the others.
    void SetStartingHealth(int health);
    void UpdateHealth(int newHealth);
    /// So many of the last hearts tremble, in each frame that asks for it.
    void Tremble(int atStake);
    void Describe(engine::Fields& f) override;

private:
    void Break(const engine::SceneObject& heart);

    std::vector<engine::Ref<engine::SceneObject>> healthFilledObjects, places;
    engine::Ref<Pulse> pulseAnim;
    engine::Ref<engine::SceneObject> lastLifeWarning; ///< If there is one.
    int shownHealth = 0;
};

} // namespace TDCore
