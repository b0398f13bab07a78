#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

#include <vector>

namespace TDCore {

class AtomicTrap;

/// Lets atoms circle around a tower, one for each of its stars.
class AtomicTower : public AbstractTowerScript {
public:
    float orbitRadius = 1;

    /// Creates the atoms, or updates them to the tower's current level and perks.
    void SetTrapCount();

    /// Returns the speed of the atoms, in degrees per second.
    float GetPivotSpeed() const;
    // A perk changes the speed of all atomic towers, either by adding `mod` or by multiplying it by `mul`. Each call
    // replaces the previous change.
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
