#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/Neighbours.h"
#include "game/battle/match/MergeGameStatTracker.h"

namespace TDCore {

/// Leads a ritual while there is a tower of its card on each of its four sides. It then has three effects and passes
/// two of them on to its neighbours.
class CultistScript : public AbstractTowerScript {
public:
    static constexpr int ritualSize = 5;
    enum SwitchList { OnlyItsOwn, FirstShared, SecondShared };

    void OnBoardChanged() override {
        leads = std::ranges::count(Neighbours::GetAdjacentTowers(*tower), tower->prefabID, &UnitTower::prefabID) >=
                ritualSize;
        tower->showUniqueShootObject = leads;
        EffectList given = tower->GetSupportEffect();
        if (leads) {
            for (const auto index : {OnlyItsOwn, FirstShared, SecondShared}) Buff(*tower, SwitchEffect(index));
            for (const auto index : {FirstShared, SecondShared}) given.push_back(SwitchEffect(index));
        }
        Support(given);
    }

    void OnBuffsGiven() override {
        if (!leads) return;
        const int leaders =
            TowerManager::CountTowersWithEffect(tower->IsPlayer, std::array{ItemConstants::MOTOR_VIBE_EFFECT_ID});
        MergeGameStatTracker::ActivateMotor(tower->IsPlayer, leaders);
    }

private:
    bool leads = false;
};

static const engine::Registered<CultistScript> registeredCultistScript;

} // namespace TDCore
