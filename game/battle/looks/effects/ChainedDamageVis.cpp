/*
 * Rebuilds a line through the units of a chain, with a randomly shifted point between neighbours.
 */
#include "game/battle/looks/effects/ChainedDamageVis.h"

#include "engine/core/Random.h"
#include "engine/world/LineRenderer.h"
#include "game/battle/units/unit/Unit.h"

namespace TDCore {

static const engine::Registered<ChainedDamageVis> registeredChainedDamageVis;

void ChainedDamageVis::InitializeChainedDamageVis(std::span<Unit* const> chain) {
    auto* line = object->GetComponentInChildren<engine::LineRenderer>();
    if (line == nullptr) return;
    // Uses the decoration stream, so that drawing lightning doesn't change the rolls that decide
    // the match.
    engine::Random& random = engine::Random::Decoration();
    line->points.clear();
    for (const Unit* unit : chain) {
        const glm::vec3 to = unit->GetTargetPoint();
        // The first unit has no predecessor to bend from. Three units give five points.
        if (!line->points.empty()) // adds a bend halfway
            line->points.push_back(glm::mix(line->points.back(), to, 0.5f) +
                                   glm::vec3(random.Range(-bend, bend), 0, random.Range(-bend, bend)));
        line->points.push_back(to);
    }
}

void ChainedDamageVis::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("bend", bend);
}

} // namespace TDCore
