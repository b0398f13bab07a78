/*
 * Lets a jolt tower charge its merge partner, which stays on the board, with an effect that
 * depends on the jolt tower's level.
 */
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/units/databases/Effect_DB.h"
#include "game/multiplayer/RemoteCalls.h"

namespace TDCore {

/// Uses up the jolt tower, and gives its effect permanently to the tower that it merges with.
class JoltEffect : public IMergeEffect {
public:
    JoltEffect() : IMergeEffect(MergeEffect::Jolt) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        // Levels aren't compared, unlike in a standard merge. Two jolt towers don't qualify, since
        // neither would be a receiver.
        return dragged.mergeEffect != MergeEffect::Wildcard && OnlyOneHas(kind, dragged, target);
    }

    bool Trigger(Merge& merge) const override {
        UnitTower& jolt = merge.Holder(kind);
        UnitTower& receiver = merge.PartnerOf(jolt);
        merge.Keep(receiver);
        // Sends the level rather than the jolt tower, as only the receiver outlasts the merge.
        charge.ToAll(receiver, jolt.level);
        return false;
    }

private:
    static void Charge(UnitTower& receiver, int level) {
        // The level is an index into the effect table, so one outside it is ignored.
        if (level < 0 || level >= std::ssize(ItemConstants::JOLT_EFFECT_IDS)) return;
        const auto effect =
            Effect_DB::GetPrefab(ItemConstants::JOLT_EFFECT_IDS[level])->ModifyWithPerk(receiver.IsPlayer);
        // An infinite duration never runs out, which makes the effect permanent.
        effect->duration = std::numeric_limits<float>::infinity();
        receiver.ApplyEffect(effect);
    }
    const RemoteCall<&Charge> charge{"JoltEffectRPC", From::Master};
};

static const JoltEffect registeredJoltEffect;

} // namespace TDCore
