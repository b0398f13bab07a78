#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// The card's towers merge another way, such as by changing places.
class MachineSwapPerk : public LevelPerk {
public:
    MergeEffect newMergeEffect = MergeEffect::Random;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("newMergeEffect", newMergeEffect);
    }

private:
    /// Not only when a finger lifts it: the master never sees a guest's finger, and a bot has none.
    void OnTowerBuilt(UnitTower& tower) override {
        if (IsOfCard(tower)) tower.mergeEffect = newMergeEffect;
    }

    /// Two of the card merge as ever, and with a tower that swaps by nature it is that one which swaps.
    void OnPreprocessMerge(UnitTower& dragged, UnitTower& target) override {
        const auto yieldsTo = [&](const UnitTower& tower, const UnitTower& other) {
            return IsOfCard(tower) &&
                   (other.prefabID == tower.prefabID || other.PlayerInfoStaticId == TowerIDs::Swap13);
        };
        if (yieldsTo(dragged, target)) dragged.mergeEffect = MergeEffect::Random;
        if (yieldsTo(target, dragged)) target.mergeEffect = MergeEffect::Random;
    }

    void ModifyMergeResult(Merge& merge) override {
        if (merge.effect == nullptr || merge.effect->kind != newMergeEffect) return;
        const UnitTower& holder = merge.Holder(newMergeEffect);
        if (IsOfCard(holder)) ShowSignOnBoth(IsPlayer, merge.PartnerOf(holder).nodeID);
    }
};

static const engine::Registered<MachineSwapPerk> registeredMachineSwapPerk;

} // namespace TDCore
