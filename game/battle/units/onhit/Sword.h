#pragma once

#include "game/battle/units/onhit/OnHitBehaviour.h"

#include <glm/vec3.hpp>

namespace TDCore {

/// The script of a tower that lets swords fall from the sky.
class SwordMaker {
public:
    virtual ~SwordMaker() = default;
    virtual void CreateOnHitSword(const glm::vec3& position, bool targetIsBoss) = 0;
};

/// Sometimes drops a sword on the creep that was hit.
class Sword : public OnHitBehaviour {
public:
    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override;
};

} // namespace TDCore
