#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

#include <array>

namespace TDCore {

/// Base class for towers that can rage. A rage gives the tower two effects for a while, and then it has to calm down.
/// Its card has two phases: the time to calm down, and the length of the rage.
class RageScript : public AbstractTowerScript {
public:
    void OnBoardChanged() final;
    void OnSaveMigratedArgs(TowerArgs& args) const final;
    void OnRestoreMigratedArgs(const TowerArgs& args) final;

    /// Makes a tower that is calming down ready again.
    void SkipCalming() { calmingLeft = 0; }

protected:
    explicit RageScript(std::array<int, 2> effectIDs) : effectIDs(effectIDs) {}

    /// Returns the number of creeps on the tower's side.
    int CountCreeps() const;
    bool IsRaging() const { return rageLeft > 0; }
    bool IsReady() const { return !IsRaging() && calmingLeft <= 0; }
    void Enrage();
    void CalmDown();
    /// Advances the timers by one step. While the tower is ready, its sign shows how many of the required `threshold`
    /// creeps are there.
    void Advance(int threshold);

    float rageLeft = 0, calmingLeft = 0;

private:
    void SetRaging(bool raging);

    const std::array<int, 2> effectIDs;
    std::array<EffectPtr, 2> effects;
    float rageSeconds = 0, calmingSeconds = 0;
};

} // namespace TDCore
