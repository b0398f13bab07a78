/*
 * Keeps the points of each event and the ids of the rewards already claimed there, both in maps
 * with the event's name as key. Points are granted by way of `SetEventPoints`, which saves and
 * raises the event. Rewards go through the shared `Claim`, which saves by itself.
 */
#include "game/persistence/record/PointEventProgress.h"

#include "game/persistence/Saturating.h"
#include "game/persistence/record/UserData.h"

// Uses `find` because `[]` would add an entry to the record just for reading. An unknown event has
// 0 points.
int PointEventProgress::GetEventPoints(const std::string& event) const {
    const auto found = Info().eventPoints.find(event);
    return found == Info().eventPoints.end() ? 0 : found->second;
}

void PointEventProgress::GrantEventPoints(const std::string& event, int points) {
    // A plain `+` could overflow the `int`, which is undefined behaviour.
    SetEventPoints(event, SaturatingSum(GetEventPoints(event), points));
}

void PointEventProgress::SetEventPoints(const std::string& event, int points) {
    Info().eventPoints[event] = points;
    Save();
    UserData::OnPointEventChange();
}

bool PointEventProgress::HasReceivedPointEventReward(const std::string& event, int uniqueId) const {
    const auto found = Info().pointEventProgress.find(event);
    return found != Info().pointEventProgress.end() && Contains(found->second, uniqueId);
}

bool PointEventProgress::RequestPointEventReward(const std::string& event, const RewardLine& reward) {
    // `[]` is wanted here: the first claim of an event needs a list to which `Claim` can add the
    // id.
    if (!user.Claim(Info().pointEventProgress[event], reward.uniqueID, reward, RewardSource::PointEvent)) return false;
    UserData::OnPointEventChange();
    return true;
}
