#pragma once

#include "engine/core/Event.h"
#include "engine/core/Ref.h"

#include <string>

namespace engine {
class Animator;
class Fields;
} // namespace engine

namespace TDCore {

class Unit;

enum class UnitAnimation {
    Hit,
    ElectricHit,
    Attack,
    Spawn,
    Construct,
    Deconstruct,
    StarUpgrade,
    PanelUpgrade,
    Destroyed,
    Destination,
};

/// Plays a unit's animations, and notifies parts that are animated separately, such as the tile below a tower.
class UnitAnimations {
public:
    explicit UnitAnimations(Unit& unit) : unit(unit) {}

    engine::Ref<engine::Animator> animator;
    bool playSpawnAnim = true;
    float animationAttackDelay = 0; ///< Seconds between the attack's animation and its shot.
    /// Raised with the name of an animation's trigger, for parts of the unit that are animated separately.
    engine::Event<const std::string&> TileAnimationTrigger;

    /// Returns how many seconds the unit must stay visible: above 0 only for `Destroyed` and `Destination`.
    float Play(UnitAnimation animation);
    float LengthOf(UnitAnimation animation) const;
    float AttackDelay() const { return animator ? animationAttackDelay : 0; }
    void PlayMove(float speed);
    /// Called when a creep is spawned, because the pool may have used its object before.
    void Reset();

    void Describe(engine::Fields& f);

private:
    Unit& unit;
};

} // namespace TDCore
