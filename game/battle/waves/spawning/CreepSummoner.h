#pragma once

#include <deque>

namespace TDCore {

class SpawnManager;

/// Creeps that a tower or an event's rule calls up. They come on the other side's road, in co-op on both, one in each
/// step, and never while a boss is about.
class CreepSummoner {
public:
    explicit CreepSummoner(SpawnManager& manager) : manager(manager) {}

    /// Has a creep of this kind come for the side that calls it. Only the master does.
    static void SummonConjurerCreep(int prefabID, bool isPlayer, float hpMul);

    void Step();

private:
    struct Pack {
        int prefabID, waveIdx, subWaveIdx;
        bool isPlayer; ///< Where it comes.
        float hpMul;
    };
    void Enqueue(int prefabID, bool isPlayer, float hpMul);

    SpawnManager& manager;
    std::deque<Pack> conjurerSummonQueue;
};

} // namespace TDCore
