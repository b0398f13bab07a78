#pragma once

#include "game/battle/waves/Wave.h"

#include <span>

namespace TDCore {

/// A number that grows from wave to wave.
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
    // A value that isn't overridden stays that of the kind.
    bool enableHPOverride = true, enableSHOverride = true, enableSpeedOverride = true, enableRscOverride = true;
    GenAttribute attHP, attSH, attSpeed;
    GenRscGain attRscGain{GenAttribute::Disabled(), GenAttribute::Disabled()};

    bool IsAvailable(int waveIdx) const;
    /// Creates a sub-wave of this kind, without delay, count and path.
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
    bool useAllPath = false;             ///< Sub-waves take the starting paths in turn, if there are enough of them.
    bool limitSubWaveCountToPath = true; ///< No more sub-waves than starting paths.
    bool similarSubWave = false;         ///< All sub-waves are like the first.
    std::vector<GenItem> genItemList;

    Wave Generate(int waveIdx) const;
    /// Draws an index according to its odds. Returns -1 if all odds are 0.
    static int ChooseOption(std::span<const float> odds);
    /// Updates the list to one item for each kind in the database, in its order. Keeps existing items.
    void UpdateUnitList();

    void Describe(engine::Fields& f);

private:
    void AddSubWaves(Wave& wave, std::span<const GenItem* const> candidates, std::span<const float> odds,
                     int creepCount, int subWaveCount) const;
};

} // namespace TDCore
