#pragma once

#include "game/battle/board/scripts/AbstractTowerScript.h"

#include <array>

namespace TDCore {

/// Cycles through two or three phases: a calm one, and then one or two in which the tower has its own effect.
class SaiyanScript : public AbstractTowerScript {
public:
    /// Seconds left of each phase. The first time, the third phase begins with the 1 second given here.
    std::array<float, 3> secondsLeft{6, 4, 1};

    inline static engine::Event<SaiyanScript&, int /*phase*/> onSaiyanPhaseChangeE;

    void OnInit() override;
    void OnBoardChanged() override { lengths = Phases(); }
    void OnStep() override;
    float* ActiveCooldownParameter() override { return &secondsLeft[0]; }
    void OnSaveMigratedArgs(TowerArgs& args) const override;
    void OnRestoreMigratedArgs(const TowerArgs& args) override;

private:
    void SetPhase(int newPhase);
    void GoSuperSaiyan(std::optional<float> seconds);

    std::vector<float> lengths;
    int phase = 0;
    int superEffectID = -1;
};

} // namespace TDCore
