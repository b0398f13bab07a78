#include "engine/ui/widgets/Slider.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/battle/units/unit/Unit.h"
#include "game/battle/waves/SpawnManager.h"

#include <algorithm>
#include <array>

namespace TDCore {

/// During a boss fight, shows the remaining hit points of the bosses and their creeps on each road, as two bars with
/// the same scale.
class BossRace : public engine::Component {
public:
    engine::Ref<engine::SceneObject> bars;
    engine::Ref<engine::Slider> playerBar, opponentBar;

    void OnLateUpdate() override {
        std::array<float, 2> left{};
        for (const Unit* unit : ActiveUnits::GetActiveUnitList())
            if (unit->isBoss || SpawnManager::IsBossWave()) left[unit->IsPlayer] += std::max(unit->hp, 0.0f);
        const float most = std::max(left[false], left[true]);
        fullLength = most > 0 ? std::max(fullLength, most) : 0;
        bars->SetActive(most > 0);
        if (!(most > 0)) return;
        playerBar->SetValue(left[true] / fullLength);
        opponentBar->SetValue(left[false] / fullLength);
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("bars", bars)("playerBar", playerBar)("opponentBar", opponentBar);
    }

private:
    float fullLength = 0; ///< The most hit points that either bar has shown in this fight.
};

static const engine::Registered<BossRace> registeredBossRace;

} // namespace TDCore
