#pragma once

#include "game/battle/fight/Stepped.h"

#include <vector>

namespace TDCore {

class AtomicTrap;

/// Lets a tower's atoms circle around it: one more for each star.
class AtomicTower : public Stepped {
public:
    AtomicTower() : Stepped(StepOrder::Towers) {}

    float orbitRadius = 1;

    /// To be called whenever the tower's level changes.
    void SetTrapCount();

    /// Degrees per second.
    float GetPivotSpeed() const;
    // What a perk adds to the speed of all atomic towers, or multiplies it by. The last one counts.
    static void SetPivotMod(float mod);
    static void SetPivotMul(float mul);

    void OnStep() override;
    void OnDisable() override;
    void Describe(engine::Fields& f) override;

private:
    void RemoveLastTrap();

    std::vector<engine::Ref<AtomicTrap>> atomicTraps;
    int level = 0;
    float angle = 0;
    inline static float pivotMod = 0, pivotMul = 0;
};

} // namespace TDCore
