/*
 * Maps each `UnitAnimation` to a trigger name through a table, then passes the name to the tile
 * event and to the unit's animator. The states that last until the unit is removed are set as
 * flags instead of triggers, so they hold until `Reset` clears them.
 */
#include "game/battle/units/unit/UnitAnimations.h"

#include "engine/animation/Animator.h"
#include "engine/drawing/Audience.h"
#include "game/battle/units/unit/Unit.h"
#include "game/core/NbGameManager.h"

#include <array>

namespace TDCore {
namespace {

struct Row {
    std::string trigger;
    bool triggersTile;
    bool isLast = false; ///< If true, the unit stays in this state until it is removed.
};
/// In the order of `UnitAnimation`.
const std::array<Row, 10> rows{{
    {"Hit_RED", true},
    {"Hit_Electric", true},
    {"Attack", true},
    {"Spawn", true},
    {"Construct", false},
    {"Deconstruct", false},
    {"StarUpgrade", true},
    {"PanelUpgrade", true},
    {"Destroyed", false, true},
    {"Destination", false, true},
}};
const std::string plainHit = "Hit";

} // namespace

float UnitAnimations::Play(UnitAnimation animation) {
    if (animation == UnitAnimation::Spawn && !playSpawnAnim) return 0;
    const Row& row = rows[static_cast<std::size_t>(animation)];
    // Without an audience nothing is played, but the length of a last state is still returned, so
    // the result doesn't depend on whether anyone watches.
    if (!engine::Audience::IsThere()) return row.isLast ? LengthOf(animation) : 0;
    const bool plain =
        animation == UnitAnimation::Hit && (unit.isBoss || NbGameManager::settings.creepHitAnimation == 0);
    const std::string& trigger = plain ? plainHit : row.trigger;
    // Comes before the check of the animator, so separately animated parts are told even if the
    // unit has no animator.
    if (row.triggersTile) TileAnimationTrigger(trigger);
    if (!animator) return 0;
    if (!row.isLast) animator->SetTrigger(trigger);
    else animator->SetFlag(trigger, true);
    return row.isLast ? LengthOf(animation) : 0;
}

float UnitAnimations::LengthOf(UnitAnimation animation) const {
    return animator ? animator->LengthOf(rows[static_cast<std::size_t>(animation)].trigger) : 0;
}

void UnitAnimations::PlayMove(float speed) {
    if (animator) animator->SetNumber("Speed", speed);
}

void UnitAnimations::Reset() {
    if (!animator) return;
    for (const Row& row : rows)
        if (row.isLast) animator->SetFlag(row.trigger, false);
}

void UnitAnimations::Describe(engine::Fields& f) {
    f("animator", animator)("playSpawnAnim", playSpawnAnim)("animationAttackDelay", animationAttackDelay);
}

} // namespace TDCore
