#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/LevelPerk.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// A card's towers give one more effect with their hits, or have one for themselves.
class AddEffectPerk : public LevelPerk {
public:
    static constexpr std::size_t levels = 7; ///< A list of another length adds nothing.

    int targetTowerId = -1;
    std::vector<int> onHitEffectsToAdd; ///< Ids, by the tower's level.
    std::vector<int> selfEffectsToAdd;  ///< Places in the list of effects, by the tower's level.

    void Describe(engine::Fields& f) override {
        LevelPerk::Describe(f);
        f("targetTowerId", targetTowerId)("onHitEffectsToAdd", onHitEffectsToAdd)("selfEffectsToAdd", selfEffectsToAdd);
    }

private:
    void OnTowerBuilt(UnitTower& tower) override {
        if (tower.PlayerInfoStaticId != targetTowerId) return;
        if (onHitEffectsToAdd.size() == levels) tower.AddToHitEffects(onHitEffectsToAdd.at(tower.level), false);
        if (selfEffectsToAdd.size() == levels)
            tower.effects.ApplyEffect(Effect_DB::GetItem(selfEffectsToAdd.at(tower.level)),
                                      {.duration = std::numeric_limits<float>::infinity()});
        ShowSign(tower);
    }
};

static const engine::Registered<AddEffectPerk> registeredAddEffectPerk;

} // namespace TDCore
