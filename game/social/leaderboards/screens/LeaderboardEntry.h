#pragma once

#include "engine/scene/Component.h"
#include "game/social/leaderboards/LeaderboardEntryData.h"

/// A row of a leaderboard, with the layout "social/boards/DuelRow" or "social/boards/CoopRow". Highlights the podium.
class LeaderboardEntry : public engine::Component {
public:
    void PopulateData(const LeaderboardEntryData& entry, int place);
    void PopulateData(const CoopLeaderboardEntryData& run, int place);

private:
    void ShowPlace(int place, bool isOwn);
    void ShowSide(const char* side, const std::string& name, int trophies, bool isVip, const LeaderboardDeck& deck);
};
