#include "game/battle/board/UnitTower.h"
#include "game/battle/perks/LevelPerk.h"
#include "game/battle/units/databases/Effect_DB.h"

namespace TDCore {

/// Adds an effect to the hits of a card's towers, or to the towers themselves.
class AddEffectPerk : public LevelPerk {
public:
    static constexpr std::size_t levels = 7; ///< Lists of another length are ignored.

    int targetTowerId = -1;
    std::vector<int> onHitEffectsToAdd; ///< Ids, by the tower's level.
    std::vector<int> selfEffectsToAdd;  ///< Positions in the effect database, by the tower's level.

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
