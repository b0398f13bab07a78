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

/// Tells the unit's animator, and the tile around the unit, what happens to it.
class UnitAnimations {
public:
    explicit UnitAnimations(Unit& unit) : unit(unit) {}

    engine::Ref<engine::Animator> animator;
    bool playSpawnAnim = true;
    float animationAttackDelay = 0; ///< Seconds between the attack's animation and its shot.
    /// What tiles and links hear: the name of the trigger.
    engine::Event<const std::string&> TileAnimationTrigger;

    /// Seconds that the unit still has to be seen for it: 0 unless it is one of its last two.
    float Play(UnitAnimation animation);
    float LengthOf(UnitAnimation animation) const;
    float AttackDelay() const { return animator ? animationAttackDelay : 0; }
    void PlayMove(float speed);
    /// The unit begins a new life.
    void Reset();

    void Describe(engine::Fields& f);

private:
    Unit& unit;
};

} // namespace TDCore
