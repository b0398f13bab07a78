/*
 * Keeps the lookup from towers to merge effects, which the effects' constructors fill, and holds
 * the rules for which towers may merge.
 */
#include "game/battle/board/merging/IMergeEffect.h"

#include "game/battle/board/UnitTower.h"

#include <map>

namespace TDCore {

// The map is created on first use, because effects in other files register during static
// initialization, whose order across files isn't defined.
template <class Key> static std::map<Key, const IMergeEffect*>& EffectsBy() {
    static std::map<Key, const IMergeEffect*> effects;
    return effects;
}

template <class Key> static const IMergeEffect* Find(Key key) {
    const auto found = EffectsBy<Key>().find(key);
    return found != EffectsBy<Key>().end() ? found->second : nullptr;
}

IMergeEffect::IMergeEffect(MergeEffect kind, Priority priority) : kind(kind), priority(priority) {
    EffectsBy<MergeEffect>()[kind] = this;
}

IMergeEffect::IMergeEffect(TowerType type) { EffectsBy<TowerType>()[type] = this; }

const IMergeEffect* IMergeEffect::GetEffect(const UnitTower& tower) {
    // The type comes first, so it overrides the card's own effect. The script is asked only if
    // neither is registered.
    if (const IMergeEffect* ofType = Find(tower.towerType)) return ofType;
    if (const IMergeEffect* ofCard = Find(tower.mergeEffect)) return ofCard;
    return tower.scripts.GetMergeEffect();
}

bool IMergeEffect::CanStandardMerge(const UnitTower& dragged, const UnitTower& target) {
    return dragged.level == target.level && (dragged.PlayerInfoStaticId == target.PlayerInfoStaticId ||
                                             OnlyOneHas(MergeEffect::Wildcard, dragged, target));
}

bool IMergeEffect::OnlyOneHas(MergeEffect kind, const UnitTower& dragged, const UnitTower& target) {
    // False if both or neither have it, so two wildcards don't match through this rule.
    return (dragged.mergeEffect == kind) != (target.mergeEffect == kind);
}

} // namespace TDCore
