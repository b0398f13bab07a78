#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

#include <array>

namespace TDCore {

/// A tower that a crowd of creeps enrages: it is ready, then has two effects for a while, then has to calm down.
/// Of its card's phases the first is the calming, the second the rage.
class RageScript : public AbstractTowerScript {
public:
    void OnBoardChanged() final;
    void OnSaveMigratedArgs(TowerArgs& args) const final;
    void OnRestoreMigratedArgs(const TowerArgs& args) final;

    /// It may rage again as soon as it has stopped.
    void SkipCalming() { calmingLeft = 0; }

protected:
    explicit RageScript(std::array<int, 2> effectIDs) : effectIDs(effectIDs) {}

    /// Those that live on the tower's side.
    int CountCreeps() const;
    bool IsRaging() const { return rageLeft > 0; }
    bool IsReady() const { return !IsRaging() && calmingLeft <= 0; }
    void Enrage();
    void CalmDown();
    /// Lets the step's time pass. While it is ready, it shows how near the crowd is to this size.
    void Advance(int threshold);

    float rageLeft = 0, calmingLeft = 0;

private:
    void SetRaging(bool raging);

    const std::array<int, 2> effectIDs;
    std::array<EffectPtr, 2> effects;
    float rageSeconds = 0, calmingSeconds = 0;
};

} // namespace TDCore
