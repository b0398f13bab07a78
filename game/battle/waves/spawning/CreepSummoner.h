#pragma once

#include <deque>
#include <optional>
#include <vector>

class SharedState;

namespace TDCore {

class SpawnManager;

/// Summons creeps for towers and event rules. The creeps come on the other side's path or, in co-op, on both paths.
/// Only one comes in each step, and none in a boss wave.
class CreepSummoner {
public:
    explicit CreepSummoner(SpawnManager& manager) : manager(manager) {}

    /// Sends a creep from the side `isPlayer` to the other side, or in co-op one to each side. Does nothing on a guest.
    static void SummonConjurerCreep(int prefabID, bool isPlayer, float hpMul);

    void Step();

    /// These let a guest remember creeps that the master hasn't spawned yet, and spawn them if it becomes the master.
    void Observe(SharedState& state);
    void TakeOver();

private:
    struct Pack {
        int prefabID, waveIdx, subWaveIdx;
        bool isPlayer; ///< The side on which the creep comes.
        float hpMul;
    };
    void Enqueue(int prefabID, bool isPlayer, float hpMul);
    std::optional<Pack> Prepare(int prefabID, bool callerIsPlayer, float hpMul);

    SpawnManager& manager;
    std::deque<Pack> conjurerSummonQueue;
    /// On a guest: the summoned creeps that the master hasn't spawned yet. Their wave and sub-wave are only chosen in
    /// `TakeOver`.
    std::vector<Pack> told;
};

} // namespace TDCore
