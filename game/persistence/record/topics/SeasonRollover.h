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

/// Changes the season. The pass starts again, and the player loses the trophies above the reset level, together with
/// the claims on that part of the trophy road.
///
/// A clock that is wrong for a moment may have ended the season. So the progress of the last two seasons that ended is
/// kept: they are suspended. When the clock shows the month of one of them again, that season is opened, and the open
/// one is suspended instead.
class SeasonRollover : RecordTopic {
public:
    static constexpr int trophyResetLevel = 4000;

    /// Quests for the third and fourth week of a month.
    enum QuestCategory { WeekThree = 10, WeekFour = 11 };

    explicit SeasonRollover(UserData& user) : RecordTopic(user) {}

    /// Returns whether the season must change because the clock shows another month. If the clock has gone back, the
    /// season may have to stay open: see `EndSeasonNextMonth`.
    bool IsNewSeason() const;
    /// Returns whether the clock shows the month of a suspended season.
    bool IsInSuspendedSeason() const;
    /// Opens the season of the clock's month: a suspended one if there is one for that month, or else a new one.
    NewSeasonInfo NewSeason();
    /// Call this while the clock is behind both the open and the suspended season. The open season can then end as soon
    /// as the clock shows a later month than now.
    void EndSeasonNextMonth();
    int GetResetTrophies() const;

    /// Returns whether there is progress that can't belong to this season. Pass the categories of completed quests.
    bool HasStaleSeasonData(const std::vector<int>& completeQuestCategories) const;
    void ClearStaleSeasonData();
    static bool IsImpossibleQuestWeek(engine::DateTime date, int questCategory);

private:
    void ExchangeRoadClaims();
    bool HasTooManyCheckIns() const;
};
