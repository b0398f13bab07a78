/*
 * Shows the cooldown as progress on the tower's sign and, when it has run out, pays the side,
 * records the gain and tells the tower's scripts about the harvest.
 */
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/signs/MiscEffect.h"
#include "game/battle/match/MergeGameStatTracker.h"
#include "game/battle/perks/RscManager.h"

namespace TDCore {

/// Gives its side hammers whenever its cooldown is over.
class HarvestScript : public AbstractTowerScript {
public:
    // Starts with a full cooldown, so that a new tower doesn't pay at once.
    void OnInit() override { tower->cooldown = tower->GetCooldown(); }

    void OnStep() override {
        const float interval = tower->GetCooldown();
        Sign().SetProgress(interval - tower->cooldown, interval);
        if (!IsWorking() || tower->cooldown > 0) return;
        FireMiscEffect(*tower);
        tower->GetRscGain(gain);
        RscManager::GainRsc(gain, RscManager::GainType::RscTower, tower->IsPlayer);
        MergeGameStatTracker::HarvestGainRsc(tower->IsPlayer, gain);
        // Must come before `OnHarvested`, because a script may set its own cooldown there, as
        // `GrowthScript` does, and this line would overwrite it.
        tower->cooldown = interval;
        tower->scripts.Call(&AbstractTowerScript::OnHarvested);
    }

private:
    std::vector<float> gain; // reused, so that a harvest doesn't allocate
};

static const engine::Registered<HarvestScript> registeredHarvestScript;

} // namespace TDCore
