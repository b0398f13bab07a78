#pragma once

#include "game/quests/ActiveQuest.h"

/// The player's quests, as stored in their file.
struct QuestTracker {
    std::vector<ActiveQuest> activeQuests;    ///< In the order in which they are shown.
    std::vector<ActiveQuest> completedQuests; ///< Removed quests that were finished for good.
    QuestTime nextDailyQuest, nextWeeklyQuest;
    bool initialized = false;
    bool dailiesChecked = false, weekliesChecked = false; ///< Have no effect.
    bool assignedSeasonQuests = false;
    std::vector<int> questsToAdd; ///< The ids of the quests that follow removed ones, until they are added.

    ActiveQuest* Find(int questID);
    bool HasQuestActive(int trackingID) const;
    bool HasQuestCompleted(int trackingID) const;
    int CountOf(QuestCategory category) const;
    /// These return whether all daily or weekly quests are collected, or the player has none.
    bool DailiesRedeemed() const;
    bool WeekliesRedeemed() const;

    // These make the next `QuestManager::CheckQuests` replace daily or weekly quests.
    void ExpireQuests();
    void ExpireDailyQuests();
    void ExpireWeeklyQuests();

    /// Removes the quest and queues the one that follows it. Remembers the quest if it is finished for good.
    void RemoveActiveQuest(std::size_t index);
    /// Removes and returns all quests that a new season replaces.
    std::vector<ActiveQuest> TakeQuestsOfSeason();

    void Describe(engine::Fields& f);
};
