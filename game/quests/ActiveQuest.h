#pragma once

#include "game/core/time/QuestTime.h"
#include "game/quests/Quest.h"

struct QuestAction;
struct Goods;

/// A quest that the player holds.
struct ActiveQuest : Quest {
    int questID = 0; ///< Of this copy, among those that he holds.
    int questProgress = 0;
    bool complete = false, redeemed = false;
    bool hasRefreshed = false;
    int specificIndex = -1;
    QuestTime questTime;            ///< Until it expires,
    QuestTime lockedTime, hideTime; ///< and until it opens and shows.
    std::vector<int> exclusiveIDs;  ///< What it has counted already.
    std::vector<std::string> exclusiveStrings;

    /// Starts its countdowns and draws its variant.
    static ActiveQuest Begin(const Quest& entry, int questID);
    /// Becomes another quest, on the countdowns that it has.
    void Refresh(Quest newQuest);

    /// False when the deed isn't for this quest.
    bool Count(const QuestAction& action);
    void Progress(int value);
    void SetProgress(int value);
    /// Without notice or report.
    void AutoFinish();
    bool IsRedeemable() const { return complete && !redeemed; }

    bool IsLocked() { return lockedTime.IsRunning(); }
    void LockUntilItsWeek();
    bool IsHidden() { return hideTime.IsRunning(); }
    /// It leaves the list before its time, and is remembered as done.
    bool IsFinishedForGood();
    bool ForceRemove() { return IsFinishedForGood() || (redeemed && questCategory == QuestCategory::Tutorial); }

    /// What it pays besides hearts. A card that is beyond the player's arena is drawn again. None when no card can be.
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
