/*
 * Overwrites the target mode of the card's towers as they are built.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/LevelPerk.h"

namespace TDCore {

/// Changes how the card's towers choose their targets.
class ReaperTargetPerk : public LevelPerk {
public:
    TargetMode newTargetMode = TargetMode::NearestToDestination;

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("newTargetMode", newTargetMode);
    }

private:
    void OnTowerBuilt(UnitTower& tower) override {
        if (!IsOfCard(tower)) return;
        // The mode belongs to the single tower, not to the card, so each newly built tower has to
        // get it again.
        tower.targetMode = newTargetMode;
        ShowSign(tower);
    }
};

static const engine::Registered<ReaperTargetPerk> registeredReaperTargetPerk;

} // namespace TDCore
