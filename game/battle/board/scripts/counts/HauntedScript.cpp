#include "game/battle/board/BuildPlatform.h"
#include "game/battle/board/ItemConstants.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/scripts/DamageBonusScript.h"

namespace TDCore {

/// Hits harder for each other tower of its card on its board, up to seven. Has a buff while none of them is next to it.
class HauntedScript : public DamageBonusScript {
public:
    static constexpr int maxCounted = 7;

    void OnBoardChanged() override {
        others = std::clamp(CountOwnKind() - 1, 0, maxCounted);
        if (!tower->buildPlatform) return;
        const bool isAlone = std::ranges::none_of(BuildPlatform::directions, [&](auto direction) {
            return tower->buildPlatform->GetNeighbourTower(tower->nodeID, direction, tower->prefabID) != nullptr;
        });
        SetLit(isAlone);
        Sign().badge = isAlone ? TowerSign::Badge::None : TowerSign::Badge::Crowd;
        if (isAlone) Buff(*tower, PerkedEffect(ItemConstants::LONER_BUFF));
    }

    float GetBonusDamage(float baseDamage, Unit&) override {
        return static_cast<float>(others) * (CustomStat() / 100) * baseDamage;
    }

private:
    int others = 0;
};

static const engine::Registered<HauntedScript> registeredHauntedScript;

} // namespace TDCore
