#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"
#include "game/battle/perks/skills/markers/NovaCountReduction.h"

namespace TDCore {

/// Gives the tower its effect while its side has certain numbers of towers of this card. The tower's damage also grows
/// with every second consecutive hit on the same creep.
class NovaTowerScript : public DamageBonusScript {
public:
    static bool CanActivate(int count, bool withSkill) {
        return withSkill ? count >= 1 && count <= 4 : count == 1 || count == 4 || count == 7;
    }

    void OnBoardChanged() override {
        const bool shines = CanActivate(CountOwnKind(), Skill<NovaCountReduction>() != nullptr);
        SetLit(shines);
        SetSkillActs(shines && !CanActivate(CountOwnKind(), false));
        if (shines) Buff(*tower, OwnEffect());
    }

    float GetBonusDamage(float baseDamage, Unit& target) override {
        // A creep that is reused from the pool is the same object, but has a new `instanceID`.
        const bool continues = previousTarget == &target && previousInstance == target.instanceID;
        consecutiveHits = continues ? consecutiveHits + 1 : 1;
        previousTarget = &target;
        previousInstance = target.instanceID;
        return static_cast<float>(consecutiveHits / 2) * baseDamage;
    }

private:
    engine::Ref<Unit> previousTarget;
    int previousInstance = -1;
    int consecutiveHits = 0;
};

static const engine::Registered<NovaTowerScript> registeredNovaTowerScript;

} // namespace TDCore
