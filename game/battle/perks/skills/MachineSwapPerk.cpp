#include "game/battle/board/TowerIDs.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Gives the card's towers another merge effect, such as changing places.
class MachineSwapPerk : public LevelPerk {
public:
    MergeEffect newMergeEffect = MergeEffect::Random;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("newMergeEffect", newMergeEffect);
    }

private:
    /// Applies to every new tower, not only to one that is dragged: the master doesn't see what a guest is dragging,
    /// and bots don't drag.
    void OnTowerBuilt(UnitTower& tower) override {
        if (IsOfCard(tower)) tower.mergeEffect = newMergeEffect;
    }

    /// Two towers of this card merge as usual. In a merge with a swap tower, the swap tower's own effect applies.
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
