#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

#include <vector>

namespace TDCore {

class AtomicTrap;

/// Lets a tower's atoms circle around it: one more for each star.
class AtomicTower : public AbstractTowerScript {
public:
    float orbitRadius = 1;

    /// Brings the atoms in line with the tower's level and perks.
    void SetTrapCount();

    /// Degrees per second.
    float GetPivotSpeed() const;
    // What a perk adds to the speed of all atomic towers, or multiplies it by. The last one counts.
    static void SetPivotMod(float mod);
    static void SetPivotMul(float mul);

    void OnInit() override { SetTrapCount(); }
    void OnBoardChanged() override;
    void OnStep() override;
    void OnDisabled() override;
    void Describe(engine::Fields& f) override;

private:
    void RemoveLastTrap();
    void PlaceAtoms();

    std::vector<engine::Ref<AtomicTrap>> atomicTraps;
    int level = 0;
    unsigned perks = 0;
    float angle = 0;
    inline static float pivotMod = 0, pivotMul = 0;
};

} // namespace TDCore
