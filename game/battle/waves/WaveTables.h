#pragma once

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace TDCore {

/// One wave of a duel.
struct PvPWaveData {
    /// The wave starts early if the boss is due in no more than this many seconds.
    int waveTime = 0;
    int waveLength = 0; ///< Seconds to the next wave.
    int creepCount = 0;
    float pvpBaseCreepHP = 0;
    std::string creepType;    ///< "Speed" or "Big": one such creep can join the wave on each board.
    float sendCreepDelay = 0; ///< Seconds between two killed creeps that cross to the other board.

    void Describe(engine::Fields& f);
};

/// One wave of a co-op match.
struct CoopWaveData {
    bool isBossWave = false;
    std::string bossName;      ///< The title of a boss record, or a name with "Mini" in it.
    float coopBaseCreepHP = 0; ///< The creeps' hit points at the start of the wave, or the boss's.
    int coopPerCreepHPInc = 0;
    int creepCount = 0;
    int speederSpawnCount = 0;
    float coopMiniBossCreepHp = 0;
    int coopTickets = 0; ///< All tickets that the match has earned when this wave begins.
    int baseCreepRscGain = 0;

    /// Returns whether a big creep leads the wave and speeders end it.
    bool IsMiniBossRound() const { return bossName.find("Mini") != std::string::npos; }
    void Describe(engine::Fields& f);
};

/// The parts of the generated waves that operators can change. Rows are indexed by wave, boss waves included.
/// For waves without a row, the parts of the spawn manager have their own values.
struct WaveTables {
    static constexpr int firstArenaOfSecondTable = 9;

    std::vector<PvPWaveData> pvpWaveData;
    std::vector<CoopWaveData> coopWaveData;

    static WaveTables Load(int arena, bool isSpecialEvent);

    /// These return nullptr if the table has no such row.
    const PvPWaveData* PvPRow(int waveIdx) const;
    const CoopWaveData* CoopRow(int waveIdx) const;

    void Describe(engine::Fields& f);
};

/// Returns the entry for `round` from a list with one entry per round. The last entry applies to all later rounds.
template <class T> T ForRound(const std::vector<T>& list, int round) {
    if (list.empty()) return T();
    return round < 0 ? list.front() : round < std::ssize(list) ? list[round] : list.back();
}

} // namespace TDCore
