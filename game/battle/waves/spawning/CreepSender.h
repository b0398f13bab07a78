#pragma once

#include "engine/core/Routine.h"

namespace TDCore {

class SpawnManager;
class UnitCreep;

/// In a duel, each base creep that a side kills comes again on the other side's path, one after the other. It is then
/// as strong as the creeps of the running wave.
class CreepSender {
public:
    explicit CreepSender(SpawnManager& manager) : manager(manager) {}

    static constexpr float defaultDelay = 0.4f; ///< Seconds between two creeps, where the table has no row.

    void Start();
    void CreepKilled(const UnitCreep& creep);
    /// Returns how many creeps that this side has killed still wait to cross.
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
