#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/LevelPerk.h"

#include <algorithm>

namespace TDCore {

/// Replaces an on-hit effect of a card's towers with another one.
class EffectSwapPerk : public LevelPerk {
public:
    int targetTowerId = -1;
    std::vector<int> toReplace, replaceWith; ///< Ids, by the tower's level.

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("targetTowerId", targetTowerId)("toReplace", toReplace)("replaceWith", replaceWith);
    }

private:
    void OnTowerBuilt(UnitTower& tower) override {
        if (tower.PlayerInfoStaticId != targetTowerId) return;
        std::ranges::replace(tower.statsList.at(tower.level).effectOnHitIDList, toReplace.at(tower.level),
                             replaceWith.at(tower.level));
        ShowSign(tower);
    }
};

static const engine::Registered<EffectSwapPerk> registeredEffectSwapPerk;

} // namespace TDCore
