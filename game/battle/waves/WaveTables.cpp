/*
 * Keeps the duel rows and the co-op rows in two catalogs with separate files, and `Load` puts one
 * list from each into a single `WaveTables`. Both catalog types inherit the fields and `Describe`
 * from `WaveTables` and add a check of their own list. Callers then ask for a row by wave index
 * and must handle nullptr for a wave past the end.
 */
#include "game/battle/waves/WaveTables.h"

#include "game/core/bundles/Catalog.h"

namespace TDCore {

namespace {

struct DuelWaveTable : WaveTables {
    void Check(CatalogCheck& check) const {
        check.That(!pvpWaveData.empty(), "there are no waves");
        for (const PvPWaveData& row : pvpWaveData)
            check.That(row.waveLength > 0, "a wave has no length, so the next would never come");
    }
};
struct CoopWaveTable : WaveTables {
    void Check(CatalogCheck& check) const { check.That(!coopWaveData.empty(), "there are no waves"); }
};

Catalog<DuelWaveTable> duelWaveTables("data/PVPWaveData", &AssetManager::LoadPVPWaveData);
Catalog<CoopWaveTable> coopWaveTables("data/CoopWaveData", &AssetManager::LoadCoopWaveData);

} // namespace

WaveTables WaveTables::Load(int arena, bool isSpecialEvent) {
    // Arena 9 gives version 2 in a normal match and -1 in a special event; arena 8 gives -1 in
    // both. The co-op list has no such choice.
    const int version = arena >= firstArenaOfSecondTable && !isSpecialEvent ? 2 : -1;
    return {duelWaveTables.Get(version).pvpWaveData, coopWaveTables.Get().coopWaveData};
}

// The pointer leads into the vector, so it must not be kept after the table is changed or
// destroyed.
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
