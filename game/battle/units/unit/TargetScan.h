#pragma once

#include "game/battle/units/stats/TargetMode.h"

#include <functional>
#include <vector>

namespace TDCore {

class Unit;

/// Chooses a unit's targets: for a tower the creeps in its range, for a creep the towers.
class TargetScan {
public:
    explicit TargetScan(Unit& unit) : unit(unit) {}
    void Run();

    /// Returns the target mode for one of the targets that a scan picks. `pick` is 0 for the first target.
    TargetMode GetTargetMode(int pick) const;

private:
    bool KeepsTarget() const;
    /// Makes a boss attack the same tower as in the recording that is replayed. Returns false if the boss has
    /// to choose a target itself.
    bool TakeRecordedTarget(const std::vector<Unit*>& candidates);
    void DropUnseen(std::vector<Unit*>& candidates) const;
    void Pick(const std::vector<Unit*>& candidates);
    Unit* PickOne(const std::vector<Unit*>& candidates, int pick, int extraTargets) const;
    Unit* PickRandom(const std::vector<Unit*>& candidates, int extraTargets) const;
    Unit* PickHighestLevel(const std::vector<Unit*>& candidates) const;
    bool IsFree(const Unit* candidate) const;

    Unit& unit;
};

namespace UnitHelper {

/// Returns the index of the unit nearest to its destination, or -1. Skips those that pass `targetCheckingFunc`.
int SearchTargetNearestToDestination(const std::vector<Unit*>& targetList,
                                     const std::function<bool(const Unit*)>& targetCheckingFunc = {});

} // namespace UnitHelper
} // namespace TDCore
