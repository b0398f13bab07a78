#pragma once

#include <deque>
#include <optional>
#include <vector>

class SharedState;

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

    /// A guest only keeps note of those who wait, and lets them come if he becomes the master.
    void Observe(SharedState& state);
    void TakeOver();

private:
    struct Pack {
        int prefabID, waveIdx, subWaveIdx;
        bool isPlayer; ///< Where it comes.
        float hpMul;
    };
    void Enqueue(int prefabID, bool isPlayer, float hpMul);
    std::optional<Pack> Prepare(int prefabID, bool callerIsPlayer, float hpMul);

    SpawnManager& manager;
    std::deque<Pack> conjurerSummonQueue;
    std::vector<Pack> told; ///< On a guest, without their waves.
};

} // namespace TDCore
