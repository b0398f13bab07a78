#pragma once

#include "game/core/time/QuestTime.h"
#include "game/quests/Quest.h"

struct QuestAction;
struct Goods;

/// A quest that the player has.
struct ActiveQuest : Quest {
    int questID = 0; ///< Unique in `QuestTracker::activeQuests`.
    int questProgress = 0;
    bool complete = false, redeemed = false;
    bool hasRefreshed = false;
    int specificIndex = -1;
    QuestTime questTime;            ///< The time until the quest expires.
    QuestTime lockedTime, hideTime; ///< The times until it can be played and until it is shown.
    /// The cards and names that no longer count, if the quest counts nothing twice.
    std::vector<int> exclusiveIDs;
    std::vector<std::string> exclusiveStrings;

    /// Creates a copy of the quest for the player, starts its countdowns and draws its variant.
    static ActiveQuest Begin(const Quest& entry, int questID);
    /// Replaces this with `newQuest`, without progress, but keeps the countdowns.
    void Refresh(Quest newQuest);

    /// Counts the player's action. Returns false if it doesn't apply to this quest, or the quest is locked or hidden.
    bool Count(const QuestAction& action);
    void Progress(int value);
    void SetProgress(int value);
    /// Completes the quest without raising an event or reporting it.
    void AutoFinish();
    bool IsRedeemable() const { return complete && !redeemed; }

    bool IsLocked() { return lockedTime.IsRunning(); }
    void LockUntilItsWeek();
    bool IsHidden() { return hideTime.IsRunning(); }
    /// Returns whether the quest must leave the list even if its time isn't up. It is then remembered as completed.
    bool IsFinishedForGood();
    bool ForceRemove() { return IsFinishedForGood() || (redeemed && questCategory == QuestCategory::Tutorial); }

    /// Returns the reward without its hearts. Draws a card again if it is from an arena that the player hasn't reached.
    /// Returns nothing if no card can be drawn.
    std::optional<Goods> SettleGoods();
    int Hearts() const;

    std::string GetDescription() const;
    std::string GetRewardString() const;

    void Describe(engine::Fields& f);

private:
    const SpecificEntry* Specific() const;
    void ChooseSpecific();
    bool Matches(const QuestAction& action);
};
