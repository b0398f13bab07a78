/*
 * Rolls for each hit on a creep whether it must start its path again. Only the master client rolls
 * and decides, then tells all machines through `resetPathPosition`, so that they agree on the
 * creep's position. Bosses and destroyed creeps are left out before the roll.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/looks/VisualObject.h"
#include "game/battle/match/GameController.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/waves/UnitCreep.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/opponents/CassetteController.h"

namespace TDCore {

static const RemoteCall<&UnitCreep::ResetPathPosition> resetPathPosition{"ResetPathPosition", From::Master};

/// Sometimes sends a creep back to the start of its path. The creep is then immune to portals for a while.
class Portal : public OnHitBehaviour {
public:
    VisualObject portalEffect;

    void Describe(engine::Fields& f) override {
        OnHitBehaviour::Describe(f);
        f("portalEffect", portalEffect);
    }

    void OnHit(Unit& source, Unit& target, AttackInfo&) override {
        UnitCreep* creep = target.GetCreep();
        if (creep == nullptr || creep->isBoss || creep->IsDestroyed() || !GameController::IsMasterClient()) return;
        const int number = CassetteController::GetRandom(source.IsPlayer, false).Range(0, 100);
        // A `customStat` of 25 succeeds with the numbers 0 to 24 and fails from 25 on.
        if (!(source.Get(&Stats::customStat) > static_cast<float>(number))) return;
        if (creep->effects.IsEffectActive(ItemConstants::PORTAL_COOLDOWN_EFFECT_ID)) return;

        // The effect comes first, because the call moves the creep away from this place.
        portalEffect.Spawn(creep->GetPos());
        resetPathPosition.ToAll(*creep, ItemConstants::PORTAL_COOLDOWN_EFFECT_ID);
    }
};

static const engine::Registered<Portal> registeredPortal;

} // namespace TDCore
