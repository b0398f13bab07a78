#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/fight/MatchRandom.h"

namespace TDCore {

/// Adds or removes one or two stars of the tower that it merges with, at random.
class MathEffect : public IMergeEffect {
public:
    static constexpr std::array outcomes{+1, +2, -1, -2};

    MathEffect() : IMergeEffect(MergeEffect::Math, Priority::Replaces) {}

    bool CanTrigger(const UnitTower& dragged, const UnitTower& target) const override {
        return dragged.mergeEffect != MergeEffect::Wildcard && dragged.level == target.level;
    }

    bool Trigger(Merge& merge) const override {
        UnitTower& other = merge.PartnerOf(merge.Holder(kind));
        const int change = outcomes.at(MatchRandom::Get().Range(0, static_cast<int>(outcomes.size())));
        merge.LevelUpTowerToValue(other, std::min(other.level + change, other.HighestLevel()));
        return false;
    }
};

static const MathEffect registeredMathEffect;

} // namespace TDCore
