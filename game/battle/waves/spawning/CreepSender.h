#pragma once

#include "engine/core/Routine.h"

namespace TDCore {

class SpawnManager;
class UnitCreep;

/// In a duel, a base creep that a side kills comes again on the other side's path, except while a boss is due or there.
/// These creeps come one after the other, and are as strong as those of the running wave.
class CreepSender {
public:
    explicit CreepSender(SpawnManager& manager) : manager(manager) {}

    static constexpr float defaultDelay = 0.4f; ///< Seconds between two creeps, in waves without a row in `WaveTables`.

    void Start();
    void CreepKilled(const UnitCreep& creep);
    /// Returns how many of the creeps that this side has killed still have to cross.
    int Waiting(bool isPlayer) const { return waiting[isPlayer]; }
    void Clear() { waiting[false] = waiting[true] = 0; }

private:
    engine::Routine QueueToSendUnitToOpponent();
    void SendUnitToOpponent(bool fromPlayer);

    SpawnManager& manager;
    engine::RoutineHandle sending;
    int waiting[2] = {}; // all are of the same kind, so a count is enough
};

} // namespace TDCore
