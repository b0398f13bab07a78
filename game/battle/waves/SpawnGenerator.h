#pragma once

#include "game/battle/waves/Wave.h"

#include <span>

namespace TDCore {

/// A number that can change from wave to wave.
struct GenAttribute {
    float startValue = 1, incrementRate = 1;
    float deviation = 0;                ///< Each value varies randomly by up to this share.
    float limitMin = -1, limitMax = -1; ///< If below 0, there is no limit.

    static constexpr GenAttribute Disabled() { return {0, 0}; }

    float GetValue(int waveIdx) const;
    int GetValueInt(int waveIdx) const;
    void Describe(engine::Fields& f);
};

/// One attribute for each resource.
using GenRscGain = std::array<GenAttribute, std::tuple_size_v<RscGain>>;

/// A kind of creep that the generator may use.
struct GenItem {
    TemplateOf<UnitCreep> prefab;
    bool enabled = true;
    int minWave = 0, maxWave = -1; ///< If `maxWave` is below 1, there is no last wave.
    GenAttribute attOdds, attInterval;
    // Each of these values is only used if its switch is true.
    bool enableHPOverride = true, enableSHOverride = true, enableSpeedOverride = true, enableRscOverride = true;
    GenAttribute attHP, attSH, attSpeed;
    GenRscGain attRscGain{GenAttribute::Disabled(), GenAttribute::Disabled()};

    bool IsAvailable(int waveIdx) const;
    /// Creates a sub-wave of this kind. The caller sets its delay, count and path.
    SubWave MakeSubWave(int waveIdx) const;
    void Describe(engine::Fields& f);
};

/// Generates the waves of a match from rules.
class SpawnGenerator {
public:
    GenAttribute attSubWaveCount, attTotalUnitCount;
    GenAttribute attLifeGainOnCleared, attPerkRscGainOnCleared, attAbilityRscGainOnCleared;
    GenRscGain attRscGainOnCleared{GenAttribute::Disabled(), GenAttribute::Disabled()};
    float waveIntervalMin = 5, waveIntervalMax = 10;
    /// If true, the sub-waves take the starting paths in turn, unless there are more paths than sub-waves.
    bool useAllPath = false;
    bool limitSubWaveCountToPath = true; ///< Creates no more sub-waves than there are starting paths.
    bool similarSubWave = false;         ///< If true, all sub-waves are copies of the first, except for their paths.
    std::vector<GenItem> genItemList;

    Wave Generate(int waveIdx) const;
    /// Draws an index into `odds`. The higher its value, the more likely it is. Returns -1 if all values are 0.
    static int ChooseOption(std::span<const float> odds);
    /// Changes `genItemList` so that it has one item for each kind of creep in the database, in the same order. Keeps
    /// the existing items of these kinds.
    void UpdateUnitList();

    void Describe(engine::Fields& f);

private:
    void AddSubWaves(Wave& wave, std::span<const GenItem* const> candidates, std::span<const float> odds,
                     int creepCount, int subWaveCount) const;
};

} // namespace TDCore
