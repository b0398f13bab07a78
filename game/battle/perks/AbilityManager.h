#pragma once

#include "engine/scene/Component.h"
#include "game/battle/perks/Ability.h"

namespace TDCore {

/// The abilities of a match, as copies that it may change.
class AbilityManager : public engine::Component {
public:
    static engine::Ref<AbilityManager> instance;

    std::vector<int> unavailablePrefabIDList; ///< Left out of this match.
    std::vector<Ability> abilityList;

    /// None when the match doesn't have it.
    Ability* Find(int prefabID);
    /// A duration above 0 holds for the ability's effects from now on.
    void ActivateAbility(Ability& ability, const glm::vec3& pos, Unit* source, Unit* target, bool isPlayer,
                         float effectDuration);

    void OnCreate() override;
    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
