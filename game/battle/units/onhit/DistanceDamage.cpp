/*
 * Scales an attack when it hits, by a factor that runs linearly between two multipliers over a
 * range of distances and stays constant outside it.
 */
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"

#include <algorithm>

namespace TDCore {

/// Scales the damage with the distance to the target.
class DistanceDamage : public OnHitBehaviour {
public:
    float minDistanceMultiplier = 1, maxDistanceMultiplier = 1;
    float minDistance = 1.5f, maxDistance = 6.5f;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("minDistanceMultiplier", minDistanceMultiplier)("maxDistanceMultiplier", maxDistanceMultiplier);
        f("minDistance", minDistance)("maxDistance", maxDistance);
    }

    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override {
        const float distance = glm::distance(source.GetPos(), target.GetPos());
        // With the default distances, a target 4 away gives t = 0.5, so multipliers of 1 and 2
        // make a factor of 1.5. `maxDistance` must differ from `minDistance`, or this divides by
        // zero.
        const float t = std::clamp((distance - minDistance) / (maxDistance - minDistance), 0.0f, 1.0f);
        const float factor = minDistanceMultiplier + t * (maxDistanceMultiplier - minDistanceMultiplier);
        attack.damage *= factor;
        attack.aoeDamageBase *= factor;
    }
};

static const engine::Registered<DistanceDamage> registeredDistanceDamage;

} // namespace TDCore
