#pragma once

#include "game/quests/ActiveQuest.h"

/// The player's quests, as their file holds them.
struct QuestTracker {
    std::vector<ActiveQuest> activeQuests;    ///< In the order in which they are shown.
    std::vector<ActiveQuest> completedQuests; ///< Those that never come again.
    QuestTime nextDailyQuest, nextWeeklyQuest;
    bool initialized = false;
    bool dailiesChecked = false, weekliesChecked = false; ///< Decide nothing.
    bool assignedSeasonQuests = false;
    std::vector<int> questsToAdd; ///< Successors of the quests that have just left.

    ActiveQuest* Find(int questID);
    bool HasQuestActive(int trackingID) const;
    bool HasQuestCompleted(int trackingID) const;
    int CountOf(QuestCategory category) const;
    /// Also when he holds none.
    bool DailiesRedeemed() const;
    bool WeekliesRedeemed() const;

    // The next check brings new ones.
    void ExpireQuests();
    void ExpireDailyQuests();
    void ExpireWeeklyQuests();

    /// Remembers it if it is done for good, and queues its successor.
    void RemoveActiveQuest(std::size_t index);
    /// All that a new season replaces.
    std::vector<ActiveQuest> TakeQuestsOfSeason();

    void Describe(engine::Fields& f);
};
