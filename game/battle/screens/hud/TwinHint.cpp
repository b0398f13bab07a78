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

/// Returns whether this merge makes room on the board. A swap leaves both towers. So does a clone, but its copy can
/// merge with the original, unless they have the highest level.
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
        // Only the oldest tower of each kind starts the animation, which then includes all its twins.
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
