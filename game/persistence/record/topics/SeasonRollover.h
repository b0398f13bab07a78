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
///
/// A clock that is wrong for a moment may have ended it. So all of that is put away, in the place of what was put away
/// the time before last, and when the clock shows that month again the two seasons change places, whichever month was
/// the wrong one.
class SeasonRollover : RecordTopic {
public:
    static constexpr int trophyResetLevel = 4000;

    /// Quests of the last two weeks of a month can't be done before they begin.
    enum QuestCategory { WeekThree = 10, WeekFour = 11 };

    explicit SeasonRollover(UserData& user) : RecordTopic(user) {}

    /// The clock's month isn't the open season's, and is that of the season put away or later than one of the two.
    bool IsNewSeason() const;
    /// The clock shows the month of the season put away.
    bool IsInSuspendedSeason() const;
    /// Opens the season of the clock's month: the one put away if it is that, else a new one.
    NewSeasonInfo NewSeason();
    /// For a clock that is earlier than both: its next month ends the open season.
    void EndSeasonNextMonth();
    int GetResetTrophies() const;

    /// Whether there is progress that can't belong to this season. Names the categories of the quests that are done.
    bool HasStaleSeasonData(const std::vector<int>& completeQuestCategories) const;
    void ClearStaleSeasonData();
    static bool IsImpossibleQuestWeek(engine::DateTime date, int questCategory);

private:
    void ExchangeRoadClaims();
    bool HasTooManyCheckIns() const;
};
