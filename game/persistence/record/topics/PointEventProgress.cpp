/*
 * Keeps the points and claimed rewards of events, both stored by the name of the event. Granting
 * points goes through the setter, which saves and tells listeners, while rewards go through the
 * claim shared by the whole record.
 */
#include "game/persistence/record/topics/PointEventProgress.h"

#include "game/core/utilities/Saturating.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/EventFields.h"

int PointEventProgress::GetEventPoints(const std::string& event) const {
    // Searching instead of using `[]` keeps a mere question from adding an entry to the record.
    const auto found = Info().events.eventPoints.find(event);
    return found == Info().events.eventPoints.end() ? 0 : found->second;
}

void PointEventProgress::GrantEventPoints(const std::string& event, int points) {
    // A sum beyond the range of int stays at its limit instead of overflowing.
    SetEventPoints(event, SaturatingSum(GetEventPoints(event), points));
}

void PointEventProgress::SetEventPoints(const std::string& event, int points) {
    Info().events.eventPoints[event] = points;
    Save();
    UserData::OnPointEventChange();
}

bool PointEventProgress::HasReceivedPointEventReward(const std::string& event, int uniqueId) const {
    const auto found = Info().events.pointEventProgress.find(event);
    return found != Info().events.pointEventProgress.end() && Contains(found->second, uniqueId);
}

bool PointEventProgress::RequestPointEventReward(const std::string& event, const RewardLine& reward, int points) {
    // `[]` creates an empty list for an event without claims, and the claim adds the id to it
    // directly.
    if (!user.Claim(Info().events.pointEventProgress[event], reward.uniqueID, reward, RewardSource::PointEvent, points))
        return false;
    UserData::OnPointEventChange();
    return true;
}
