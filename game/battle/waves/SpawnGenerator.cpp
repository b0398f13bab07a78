/*
 * Builds a wave from rules whose values change with the wave's index and vary randomly. `Generate`
 * settles the interval and the counts, collects the kinds of creep that are available, and has
 * `AddSubWaves` draw a kind, a delay and a path for the sub-waves and share out the creeps. The
 * random values come from `MatchRandom`, so adding, removing or reordering draws can change what
 * later draws return.
 */
#include "game/battle/waves/SpawnGenerator.h"

#include "game/battle/fight/MatchRandom.h"
#include "game/battle/units/databases/Creep_DB.h"
#include "game/battle/units/stats/Rounding.h"

#include <numeric>

namespace TDCore {

constexpr float longestSubWaveDelay = 5;
constexpr float oddsOfUsedPath = 0.25f;

// With a start of 10, a rate of 2 and a deviation of 0.1, wave 3 gives 16 and then something from
// 14.4 to 17.6. The limits apply after the deviation, and the lower one wins if they contradict
// each other.
float GenAttribute::GetValue(int waveIdx) const {
    const float off = MatchRandom::Get().Range(-deviation, deviation);
    const float value = (incrementRate * static_cast<float>(waveIdx) + startValue) * (1 + off);
    if (limitMin >= 0 && value < limitMin) return limitMin;
    return limitMax >= 0 ? std::min(value, limitMax) : value;
}

int GenAttribute::GetValueInt(int waveIdx) const { return Rounding::HalfToEvenInt(GetValue(waveIdx)); }

bool GenItem::IsAvailable(int waveIdx) const {
    // The odds are tested last because `GetValue` draws a random number, which is thus spent only
    // on kinds that pass the other tests.
    return enabled && prefab && minWave <= waveIdx && (maxWave < 1 || waveIdx <= maxWave) &&
           attOdds.GetValue(waveIdx) > 0;
}

// A value whose switch is off keeps the default of `SubWave` and draws no random number.
SubWave GenItem::MakeSubWave(int waveIdx) const {
    SubWave subWave;
    subWave.prefab = prefab;
    subWave.spacing = attInterval.GetValue(waveIdx);
    if (enableHPOverride) subWave.HP = attHP.GetValue(waveIdx);
    if (enableSHOverride) subWave.SH = attSH.GetValue(waveIdx);
    if (enableSpeedOverride) subWave.speed = attSpeed.GetValue(waveIdx);
    subWave.overrideRscGain = enableRscOverride;
    for (std::size_t i = 0; enableRscOverride && i < attRscGain.size(); ++i)
        subWave.rscGain[i] = std::max(attRscGain[i].GetValueInt(waveIdx), 0);
    return subWave;
}

// Walks through the running sum until it exceeds the number drawn. For odds of 1, 0 and 3, the
// sums are 1, 1 and 4: a draw of 0.5 gives index 0, and a draw of 2 gives index 2.
int SpawnGenerator::ChooseOption(std::span<const float> odds) {
    const float total = std::accumulate(odds.begin(), odds.end(), 0.0f);
    if (total == 0) return -1;
    const float drawn = MatchRandom::Get().Range(0.0f, total);
    float sum = 0;
    for (int i = 0; i < std::ssize(odds); ++i)
        if (sum += odds[i]; sum > drawn) return i;
    // Reached if the draw isn't below the final sum, for example when it equals the total.
    return 0;
}

Wave SpawnGenerator::Generate(int waveIdx) const {
    Wave wave;
    wave.waveIdx = waveIdx;
    wave.subWaveList.clear();
    if (genItemList.empty()) {
        engine::Log::Error("Error generating wave-{}, there's no unit information", waveIdx);
        return wave;
    }
    wave.timeToNextWave = MatchRandom::Get().Range(waveIntervalMin, waveIntervalMax);
    const int creepCount = std::max(attTotalUnitCount.GetValueInt(waveIdx), 1);
    const int subWaveCount = attSubWaveCount.GetValueInt(waveIdx);

    std::vector<const GenItem*> candidates;
    std::vector<float> odds;
    for (const GenItem& item : genItemList) {
        if (!item.IsAvailable(waveIdx)) continue;
        candidates.push_back(&item);
        odds.push_back(item.attOdds.GetValue(waveIdx));
    }
    // The wave returned here has its interval but no sub-waves.
    if (candidates.empty()) {
        engine::Log::Error("Error generating wave-{}, no unit is eligible", waveIdx);
        return wave;
    }

    wave.lifeGainOnCleared = attLifeGainOnCleared.GetValueInt(waveIdx);
    for (std::size_t i = 0; i < attRscGainOnCleared.size(); ++i)
        wave.rscGainOnCleared[i] = attRscGainOnCleared[i].GetValueInt(waveIdx);
    wave.perkRscGainOnCleared = attPerkRscGainOnCleared.GetValueInt(waveIdx);
    wave.abilityRscGainOnCleared = attAbilityRscGainOnCleared.GetValueInt(waveIdx);
    // There are at most as many sub-waves as creeps: 3 creeps and a count of 5 give 3 sub-waves.
    AddSubWaves(wave, candidates, odds, creepCount, std::min(creepCount, subWaveCount));
    return wave;
}

void SpawnGenerator::AddSubWaves(Wave& wave, std::span<const GenItem* const> candidates, std::span<const float> odds,
                                 int creepCount, int subWaveCount) const {
    const std::vector<Path*> paths = Path::GetAllStartingPath();
    const int pathCount = static_cast<int>(paths.size());
    int pathIdx = MatchRandom::Get().Range(0, pathCount);
    std::vector<float> pathOdds(paths.size(), 1.0f), chosenOdds;
    // Without any starting path, this limit leaves no sub-waves.
    if (limitSubWaveCountToPath) subWaveCount = std::min(subWaveCount, pathCount);

    // A count of 0 or less skips the loop, so the division by `subWaveCount` below never divides
    // by 0.
    for (int i = 0; i < subWaveCount; ++i) {
        SubWave subWave;
        if (i > 0 && similarSubWave) {
            // Copies the path and the count as well; the path is replaced below.
            subWave = wave.subWaveList.front();
        } else {
            // If all odds are 0, `ChooseOption` returns -1, and the first candidate is taken.
            const int chosen = std::max(ChooseOption(odds), 0);
            const float delay = i == 0 ? 0 : MatchRandom::Get().Range(0.0f, longestSubWaveDelay);
            subWave = candidates[chosen]->MakeSubWave(wave.waveIdx);
            subWave.delay = delay;
            // For similar sub-waves this share is final and rounded down: 10 creeps in 3 sub-waves
            // make 3 each. Otherwise it is replaced after the loop, unless there is just one
            // sub-wave.
            subWave.spawnCount = creepCount / subWaveCount;
            chosenOdds.push_back(odds[chosen]);
        }
        if (pathCount > 0) {
            pathIdx = useAllPath && subWaveCount >= pathCount ? (pathIdx + 1) % pathCount
                                                              : std::max(ChooseOption(pathOdds), 0);
            // Makes a repeat less likely without ruling it out. Of two paths, the one used once
            // has odds of 0.25 against 1, so it is drawn again in 1 of 5 cases.
            pathOdds[pathIdx] *= oddsOfUsedPath;
            subWave.path = paths[pathIdx];
        }
        wave.subWaveList.push_back(std::move(subWave));
    }

    if (subWaveCount <= 1 || similarSubWave) return;
    // Shares the creeps by the odds of the chosen kinds: 8 creeps with odds of 1 and 3 become 2
    // and 6. Rounding and the minimum of 1 can change the sum, as three equal odds turn 10 creeps
    // into 3, 3 and 3.
    const float total = std::accumulate(chosenOdds.begin(), chosenOdds.end(), 0.0f);
    for (int i = 0; i < subWaveCount; ++i)
        wave.subWaveList[i].spawnCount =
            std::max(Rounding::HalfToEvenInt(chosenOdds[i] / total * static_cast<float>(creepCount)), 1);
}

void SpawnGenerator::UpdateUnitList() {
    std::vector<GenItem> items;
    for (const UnitCreep* kind : Creep_DB::GetList()) {
        // Items are matched by their prefab, and a kind without an item gets one with default
        // values.
        const auto known = std::ranges::find(genItemList, kind, [](const GenItem& item) { return item.prefab.Get(); });
        items.push_back(known != genItemList.end() ? *known : GenItem());
        items.back().prefab = TemplateOf<UnitCreep>(kind->object->name);
    }
    // The old list is searched until here, so it is replaced only now. Items whose kind is no
    // longer in the database are dropped with it.
    genItemList = std::move(items);
}

void GenAttribute::Describe(engine::Fields& f) {
    f("startValue", startValue)("incrementRate", incrementRate)("deviation", deviation);
    f("limitMin", limitMin)("limitMax", limitMax);
}

void GenItem::Describe(engine::Fields& f) {
    f("prefab", prefab)("enabled", enabled)("minWave", minWave)("maxWave", maxWave);
    f("attOdds", attOdds)("attInterval", attInterval);
    f("enableHPOverride", enableHPOverride)("attHP", attHP)("enableSHOverride", enableSHOverride)("attSH", attSH);
    f("enableSpeedOverride", enableSpeedOverride)("attSpeed", attSpeed);
    f("enableRscOverride", enableRscOverride)("attRscGain", attRscGain);
}

void SpawnGenerator::Describe(engine::Fields& f) {
    f("attSubWaveCount", attSubWaveCount)("attTotalUnitCount", attTotalUnitCount);
    f("attLifeGainOnCleared", attLifeGainOnCleared)("attRscGainOnCleared", attRscGainOnCleared);
    f("attPerkRscGainOnCleared", attPerkRscGainOnCleared)("attAbilityRscGainOnCleared", attAbilityRscGainOnCleared);
    f("waveIntervalMin", waveIntervalMin)("waveIntervalMax", waveIntervalMax);
    f("useAllPath", useAllPath)("limitSubWaveCountToPath", limitSubWaveCountToPath)("similarSubWave", similarSubWave);
    f("genItemList", genItemList);
}

} // namespace TDCore
