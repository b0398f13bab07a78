#pragma once

#include "game/battle/units/stats/TargetMode.h"

#include <functional>
#include <vector>

namespace TDCore {

class Unit;

/// How a unit chooses whom to attack: a tower among the creeps in its range, a creep among the towers.
class TargetScan {
public:
    explicit TargetScan(Unit& unit) : unit(unit) {}
    void Run();

    /// The mode for one pick of a scan; 0 is the first.
    TargetMode GetTargetMode(int pick) const;

private:
    bool KeepsTarget() const;
    /// A boss that fights a recorded opponent attacks what it attacked then. True when that is settled.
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

/// The index of the unit that is nearest to where it wants to go, or -1. Units for which the test holds are passed
/// over.
int SearchTargetNearestToDestination(const std::vector<Unit*>& targetList,
                                     const std::function<bool(const Unit*)>& targetCheckingFunc = {});

} // namespace UnitHelper
} // namespace TDCore
