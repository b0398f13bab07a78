#pragma once

#include "engine/core/Routine.h"

namespace TDCore {

class SpawnManager;
class UnitCreep;

/// In a duel each base creep that a side kills comes again on the other side's road, one after the other, and as
/// strong as those of the wave that runs then.
class CreepSender {
public:
    explicit CreepSender(SpawnManager& manager) : manager(manager) {}

    static constexpr float defaultDelay = 0.4f; ///< Seconds between two, where no table says it.

    void Start();
    void CreepKilled(const UnitCreep& creep);
    /// How many that this side has killed still wait to cross.
    int Waiting(bool isPlayer) const { return waiting[isPlayer]; }
    void Clear() { waiting[false] = waiting[true] = 0; }

private:
    engine::Routine QueueToSendUnitToOpponent();
    void SendUnitToOpponent(bool fromPlayer);

    SpawnManager& manager;
    engine::RoutineHandle sending;
    int waiting[2] = {}; // all are of one kind, so a count is a queue
};

} // namespace TDCore
