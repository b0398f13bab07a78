#include "game/battle/board/ItemConstants.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/units/attack/AttackInfo.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/battle/units/onhit/OnHitBehaviour.h"
#include "game/battle/units/unit/Unit.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// The tower gets permanently stronger with each kill, up to the effect's limit.
class Snowball : public OnHitBehaviour {
public:
    void OnHit(Unit& source, Unit& target, AttackInfo& attack) override {
        if (!RemoteCalls::IsMaster()) return; // guests can't be sure which hit kills, so the master tells them
        if (!target.IsDestroyed() && attack.damage < target.hp) return;
        if (growth == nullptr || perks != PerkManager::Version()) {
            const EffectPtr effect = Effect_DB::GetPrefab(ItemConstants::SNOWBALL_EFFECT_ID);
            if (effect == nullptr) return;
            auto lasting = effect->ModifyWithPerk(source.IsPlayer);
            lasting->duration = std::numeric_limits<float>::infinity();
            growth = std::move(lasting);
            perks = PerkManager::Version();
        }
        source.ApplyEffect(growth);
    }

private:
    EffectPtr growth;
    unsigned perks = 0;
};

static const engine::Registered<Snowball> registeredSnowball;

} // namespace TDCore
