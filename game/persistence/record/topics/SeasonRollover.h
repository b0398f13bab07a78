#pragma once

#include "engine/core/DateTime.h"
#include "game/persistence/record/RecordTopic.h"

#include <vector>

/// What changed when a season ended, for the window that tells the player.
struct NewSeasonInfo {
    int oldTrophy = 0, oldSeason = 0;
    int newTrophy = 0, newSeason = 0;
    int coinsBanked = 0;
};

/// What a new season takes and leaves: the pass begins anew, trophies above the reset level go, and with them the
/// claims of the trophy road there.
class SeasonRollover : RecordTopic {
public:
    static constexpr int trophyResetLevel = 4000;

    /// Quests of the last two weeks of a month can't be done before they begin.
    enum QuestCategory { WeekThree = 10, WeekFour = 11 };

    explicit SeasonRollover(UserData& user) : RecordTopic(user) {}

    bool IsNewSeason() const;
    NewSeasonInfo NewSeason();
    int GetResetTrophies() const;

    /// Whether there is progress that can't belong to this season. Names the categories of the quests that are done.
    bool HasStaleSeasonData(const std::vector<int>& completeQuestCategories) const;
    void ClearStaleSeasonData();
    static bool IsImpossibleQuestWeek(engine::DateTime date, int questCategory);

private:
    void ResetReceivedRewards();
    bool HasTooManyCheckIns() const;
};
