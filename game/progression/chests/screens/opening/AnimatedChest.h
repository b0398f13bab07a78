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

/// The chest on the opening screen. It drops in, rocks until the player taps, bursts open, and then moves down.
class AnimatedChest : public engine::Component {
public:
    glm::vec2 openPlace{0, -770}; ///< Its position once it is open.
    float openScale = 0.62f;      ///< Its scale once it is open.

    void SetChest(Chests::ChestType newType);
    /// Finishes when the chest has landed.
    engine::Routine Arrive();
    /// Finishes when an item flies out.
    engine::Routine Pop();
    const engine::RectTransform& Mouth() const { return *mouth; }

    void Describe(engine::Fields& f) override;

private:
    engine::Routine RockForever();
    void Spring(glm::vec2 stretch);
    void Burst();

    engine::Ref<engine::Image> picture; ///< The pivot is at the chest's base.
    engine::Ref<engine::RectTransform> mouth;
    engine::Ref<Celebration> celebration;
    engine::Ref<engine::ParticleSystem> dust, coins;

    Chests::ChestType type{};
    bool popped = false;
    engine::RoutineHandle rocking;
    engine::Tween moving;
};
