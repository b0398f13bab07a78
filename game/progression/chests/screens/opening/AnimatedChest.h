#pragma once

#include "engine/scene/Component.h"
#include "engine/tween/Tween.h"
#include "game/cards/chests/ChestType.h"

class Celebration;
namespace engine {
class Image;
class ParticleSystem;
class RectTransform;
} // namespace engine

/// The chest of the opening screen. It falls in, hops until it is tapped, bursts, and makes room for what it holds.
class AnimatedChest : public engine::Component {
public:
    glm::vec2 openPlace{0, -770}; ///< Where it goes once it is open,
    float openScale = 0.62f;      ///< and how small it is there.

    void SetChest(Chests::ChestType newType);
    /// Ends when it has landed.
    engine::Routine Arrive();
    /// Ends at the moment when something flies out.
    engine::Routine Pop();
    const engine::RectTransform& Mouth() const { return *mouth; }

    void Describe(engine::Fields& f) override;

private:
    engine::Routine HopForever();
    void Spring(glm::vec2 stretch);
    void Burst();

    engine::Ref<engine::Image> picture; ///< Its pivot is where it stands.
    engine::Ref<engine::RectTransform> mouth;
    engine::Ref<Celebration> celebration;
    engine::Ref<engine::ParticleSystem> dust, coins;

    Chests::ChestType type{};
    bool popped = false;
    engine::RoutineHandle hopping;
    engine::Tween moving;
};
