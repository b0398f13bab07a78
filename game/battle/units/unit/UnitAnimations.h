#pragma once

#include "engine/core/Event.h"

#include <string_view>

namespace TDCore {

class Unit;

enum class UnitAnimation { Hit, ElectricHit, Attack, Spawn, Destroyed, Destination, Construct, Deconstruct,
                           StarUpgrade, PanelUpgrade };

/// Tells the unit's own animation and the tile around it what happens to the unit.
class UnitAnimations {
public:
    explicit UnitAnimations(Unit& unit) : unit(unit) {}

    /// Heard by tiles and links, with the trigger's name.
    engine::Event<std::string_view> TileAnimationTrigger;

    void Play(UnitAnimation animation);

    float animationAttackDelay = 0; ///< Seconds between the attack's animation and its shot.
    bool playSpawnAnim = true;

private:
    Unit& unit;
};

} // namespace TDCore
