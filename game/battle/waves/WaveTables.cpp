#include "game/battle/waves/WaveTables.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "game/core/bundles/AssetManager.h"

namespace TDCore {

static WaveTables Read(const AssetManager::Text& text) {
    if (!text) return {};
    try {
        return engine::FromJson<WaveTables>(*text);
    } catch (const std::exception& error) {
        engine::Log::Warning("A table of waves can't be read: {}", error.what());
        return {};
    }
}

WaveTables WaveTables::Load(int arena, bool isSpecialEvent) {
    const int version = arena >= firstArenaOfSecondTable && !isSpecialEvent ? 2 : -1;
    return {Read(AssetManager::LoadPVPWaveData(version)).pvpWaveData,
            Read(AssetManager::LoadCoopWaveData()).coopWaveData};
}

template <class Row> static const Row* RowOf(const std::vector<Row>& rows, int index) {
    return index >= 0 && index < std::ssize(rows) ? &rows[index] : nullptr;
}
const PvPWaveData* WaveTables::PvPRow(int waveIdx) const { return RowOf(pvpWaveData, waveIdx); }
const CoopWaveData* WaveTables::CoopRow(int waveIdx) const { return RowOf(coopWaveData, waveIdx); }

void WaveTables::Describe(engine::Fields& f) { f("pvpWaveData", pvpWaveData)("coopWaveData", coopWaveData); }

void PvPWaveData::Describe(engine::Fields& f) {
    f("waveTime", waveTime)("waveLength", waveLength)("creepCount", creepCount)("pvpBaseCreepHP", pvpBaseCreepHP);
    f("creepType", creepType)("sendCreepDelay", sendCreepDelay);
}

void CoopWaveData::Describe(engine::Fields& f) {
    f("isBossWave", isBossWave)("bossName", bossName)("creepCount", creepCount);
    f("coopBaseCreepHP", coopBaseCreepHP)("coopPerCreepHPInc", coopPerCreepHPInc);
    f("speederSpawnCount", speederSpawnCount)("coopMiniBossCreepHp", coopMiniBossCreepHp);
    f("coopTickets", coopTickets)("baseCreepRscGain", baseCreepRscGain);
}

} // namespace TDCore
