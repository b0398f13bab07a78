#pragma once

#include "game/persistence/record/RecordTopic.h"

#include <string>

struct RewardLine;

/// The points that the player collects in events, and the rewards claimed for them.
class PointEventProgress : RecordTopic {
public:
    explicit PointEventProgress(UserData& user) : RecordTopic(user) {}

    int GetEventPoints(const std::string& event) const;
    void GrantEventPoints(const std::string& event, int points);
    void SetEventPoints(const std::string& event, int points);

    bool HasReceivedPointEventReward(const std::string& event, int uniqueId) const;
    bool RequestPointEventReward(const std::string& event, const RewardLine& reward, int points = 0);
};
