#pragma once

#include "engine/scene/Component.h"

#include <optional>

namespace TDCore {

struct MergeBonusData {
    int minMergeEffects = 0, maxMergeEffects = 0;
    int bonusLevelsOdds = 0, bonusHammersOdds = 0, bonusTowersOdds = 0, spawnCreepOdds = 0, noEffectOdds = 0;
    // Indexed by the level of the merge's result. Levels beyond the end of a list get no bonus.
    std::vector<int> bonusLevels, bonusHammers, bonusTowers, creepID;
    std::vector<bool> spawnCreep;
    std::vector<float> creepHPMul;

    int GetOddsTotal() const {
        return bonusLevelsOdds + bonusHammersOdds + bonusTowersOdds + spawnCreepOdds + noEffectOdds;
    }
    void Describe(engine::Fields& f);
};

/// The event in which an ordinary merge may bring hammers, towers, a creep for the opponent or extra levels.
class MergeBonusDataHandler : public engine::Component {
public:
    std::optional<MergeBonusData> bonusData;

    /// Rolls for the bonuses of a merge. One of them raises `level`, which is the level of the merge's result.
    void CheckMergeBonus(int& level, bool isPlayer) const;

    void OnCreate() override;

private:
    void OnMatchReady();
};

} // namespace TDCore
