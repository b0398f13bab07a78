#include "game/battle/waves/LeadTracker.h"

#include "game/battle/fight/FightClock.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/units/ActiveUnits.h"
#include "game/core/NbGameManager.h"

namespace TDCore {

void LeadTracker::CheckActiveCreeps() {
    if (!GameControl::Available()) return;
    const int player = GameControl::Instance()->Life(true), opponent = GameControl::Instance()->Life(false);
    if (lifeLeader ? player < opponent : opponent < player) {
        lifeLeader = !lifeLeader;
        ++lifeLeadChanges;
    }

    // This looks at every creep, so it isn't repeated for each of many creeps that die together.
    if (FightClock::Now() < nextCheck) return;
    nextCheck = FightClock::Now() + secondsBetweenChecks;

    // The side whose creeps are further from the end leads.
    const float playerDistance = ActiveUnits::GetAverageCreepDistance(true, 3, true, 100);
    const float opponentDistance = ActiveUnits::GetAverageCreepDistance(false, 3, true, 100);
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    const double since = static_cast<double>(now - lastDistLeadChange) / engine::Clock::ticksPerSecond;
    const bool changes = distLeader ? playerDistance < opponentDistance : playerDistance > opponentDistance;
    if (!changes || since <= distLeaderCooldown) return;
    distLeader = !distLeader;
    ++distLeadChanges;
    lastDistLeadChange = now;
}

} // namespace TDCore
