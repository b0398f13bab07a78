#include "engine/world/WorldText.h"
#include "game/battle/looks/numbers/HealthDisplays.h"
#include "game/battle/units/stats/Rounding.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Each creep wears its hit points as a number.
class HealthTextPool : public HealthDisplays {
public:
    glm::vec3 bossUnitPos{0, 0, -0.6f}; ///< In place of the template's, during a boss wave.
    // A longer number shrinks: to the width of its creep, and to what the screen has room for beside the boards.
    float digitsOnCreep = 4.2f, digitsOnRoad = 7;
    float unhurtScale = 0.78f; ///< In a crowd, the numbers that change stand out.

    void Describe(engine::Fields& f) override {
        HealthDisplays::Describe(f);
        f("bossUnitPos", bossUnitPos)("digitsOnCreep", digitsOnCreep)("digitsOnRoad", digitsOnRoad)("unhurtScale",
                                                                                                    unhurtScale);
    }

private:
    bool IsChosen() const override { return Experiment() == 0; }
    glm::vec3 Place() const override {
        return SpawnManager::IsBossWave() ? bossUnitPos : (*prefab).transform.LocalPosition();
    }
    void Show(const Display& display) const override {
        std::string& text = display.look->GetComponent<engine::WorldText>()->text;
        text = std::to_string(Rounding::HalfToEvenInt(display.shownHP));
        const float creepScale = display.owner->renderObj->transform.LocalScale().x;
        const float fitting = std::min(digitsOnCreep, digitsOnRoad / creepScale) / static_cast<float>(text.size());
        const float wanted = (display.shownHP < display.maxHP ? 1 : unhurtScale) *
                             std::max(1.0f, 1 / creepScale); // on a small creep as large as on a plain one
        display.look->transform.SetLocalScale(std::min(fitting, wanted));
    }
};

static const engine::Registered<HealthTextPool> registered;

} // namespace TDCore
