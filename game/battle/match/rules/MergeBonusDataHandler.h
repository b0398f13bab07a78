#pragma once

#include "engine/scene/Component.h"

#include <optional>

namespace TDCore {

struct MergeBonusData {
    int minMergeEffects = 0, maxMergeEffects = 0;
    int bonusLevelsOdds = 0, bonusHammersOdds = 0, bonusTowersOdds = 0, spawnCreepOdds = 0, noEffectOdds = 0;
    // By the level of the merge's result. Beyond a list's end there is nothing.
    std::vector<int> bonusLevels, bonusHammers, bonusTowers, creepID;
    std::vector<bool> spawnCreep;
    std::vector<float> creepHPMul;

    int GetOddsTotal() const {
        return bonusLevelsOdds + bonusHammersOdds + bonusTowersOdds + spawnCreepOdds + noEffectOdds;
    }
    void Describe(engine::Fields& f);
};

/// The event in which a plain merge may bring hammers, towers, a creep for the opponent, or more stars.
class MergeBonusDataHandler : public engine::Component {
public:
    std::optional<MergeBonusData> bonusData;

    /// May raise the level of the merge's result.
    void CheckMergeBonus(int& level, bool isPlayer) const;

    void OnCreate() override;

private:
    void OnMatchReady();
};

} // namespace TDCore
