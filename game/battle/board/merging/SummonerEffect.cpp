#include "game/battle/board/merging/IMergeEffect.h"
#include "game/battle/board/merging/Merge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/waves/spawning/CreepSummoner.h"

namespace TDCore {

/// Conjures a creep on the opponent's path, or in co-op one on each path.
class SummonerEffect : public IMergeEffect {
public:
    SummonerEffect() : IMergeEffect(MergeEffect::Summoner) {}

    bool Trigger(Merge& merge) const override {
        const UnitTower& summoner = merge.Holder(kind);
        const int creep =
            GameControl::IsCoopMode() ? summoner.MetastasissCreepForCoop : summoner.MetastasissCreepForPvp;
        CreepSummoner::SummonConjurerCreep(creep, merge.isPlayer, 1);
        return true;
    }
};

static const SummonerEffect registeredSummonerEffect;

} // namespace TDCore
