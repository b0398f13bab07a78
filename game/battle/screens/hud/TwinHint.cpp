#include "game/battle/screens/hud/TwinHint.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/board/drag/TowerDrag.h"
#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"

#include <algorithm>

namespace TDCore {

static const engine::Registered<TwinHint> registeredTwinHint;

static bool AreTwins(const UnitTower* one, const UnitTower* other) {
    return one->prefabID == other->prefabID && Merge::CanMergeTower(*one, *other);
}

std::optional<std::pair<UnitTower*, UnitTower*>> TwinHint::FindTwins() {
    const auto towers = TowerManager::GetActiveTowerList(true);
    for (UnitTower* dragged : towers)
        for (UnitTower* target : towers)
            if (AreTwins(dragged, target)) return std::pair(dragged, target);
    return {};
}

/// A swap leaves both towers, and so does a clone; but a copy below the top can merge with its original.
static bool MakesRoom(const UnitTower& dragged, const UnitTower& target) {
    if (!Merge::CanMergeTower(dragged, target)) return false;
    const IMergeEffect* effect = Merge::GetPriorityMergeEffect(dragged, target);
    if (effect == nullptr) return true;
    if (effect->kind == MergeEffect::Duplicate) return target.level < target.HighestLevel();
    return effect->kind != MergeEffect::Swap;
}

bool TwinHint::CanMakeRoom() {
    const auto towers = TowerManager::GetActiveTowerList(true);
    return std::ranges::any_of(towers, [&](const UnitTower* dragged) {
        return std::ranges::any_of(towers, [&](const UnitTower* target) { return MakesRoom(*dragged, *target); });
    });
}

void TwinHint::OnUpdate() {
    if (TowerDrag::InDragNDropPhase()) waited = 0;
    if ((waited += engine::Time::UnscaledDelta()) < interval) return;
    waited = 0;
    if (TowerManager::IsBoardFull(true)) StirNext();
}

void TwinHint::StirNext() {
    const auto towers = TowerManager::GetActiveTowerList(true);
    for (std::size_t tried = 0; tried < towers.size(); ++tried) {
        const std::size_t first = ++turn % towers.size();
        const auto isTwin = [&](const UnitTower* other) { return AreTwins(towers[first], other); };
        // The oldest of each kind stands for all of them.
        if (std::ranges::any_of(towers.first(first), isTwin) || std::ranges::none_of(towers, isTwin)) continue;
        for (UnitTower* tower : towers)
            if (tower == towers[first] || isTwin(tower)) tower->animations.TileAnimationTrigger("Stir");
        return;
    }
}

void TwinHint::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("interval", interval);
}

} // namespace TDCore
