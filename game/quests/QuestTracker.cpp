/*
 * Searches, expires and removes the player's quests. Expiring only sets the remaining time to 0,
 * and the quests stay in the list until they are removed. `RemoveActiveQuest` then keeps those
 * that are finished for good and queues the IDs of successors in `questsToAdd`.
 */
#include "game/quests/QuestTracker.h"

#include "game/conditions/StandardUIConditions.h"

// The pointer leads into `activeQuests`, so it must not be used after quests were added or
// removed.
ActiveQuest* QuestTracker::Find(int questID) {
    const auto found = std::ranges::find(activeQuests, questID, &ActiveQuest::questID);
    return found == activeQuests.end() ? nullptr : &*found;
}

bool QuestTracker::HasQuestActive(int trackingID) const {
    return std::ranges::count(activeQuests, trackingID, &Quest::trackingID) > 0;
}

bool QuestTracker::HasQuestCompleted(int trackingID) const {
    return std::ranges::count(completedQuests, trackingID, &Quest::trackingID) > 0;
}

int QuestTracker::CountOf(QuestCategory category) const {
    return static_cast<int>(std::ranges::count(activeQuests, category, &Quest::questCategory));
}

bool QuestTracker::DailiesRedeemed() const {
    return std::ranges::none_of(activeQuests, [](const ActiveQuest& each) { return each.IsDaily() && !each.redeemed; });
}

bool QuestTracker::WeekliesRedeemed() const {
    return std::ranges::none_of(activeQuests,
                                [](const ActiveQuest& each) { return each.IsWeekly() && !each.redeemed; });
}

void QuestTracker::ExpireQuests() {
    for (ActiveQuest& quest : activeQuests) quest.questTime.timeRemaining = 0;
    nextDailyQuest.timeRemaining = nextWeeklyQuest.timeRemaining = 0;
}

void QuestTracker::ExpireDailyQuests() {
    for (ActiveQuest& quest : activeQuests)
        if (quest.IsDaily()) quest.questTime.timeRemaining = 0;
    nextDailyQuest.timeRemaining = 0;
}

void QuestTracker::ExpireWeeklyQuests() {
    for (ActiveQuest& quest : activeQuests)
        if (quest.IsWeekly()) quest.questTime.timeRemaining = 0;
    nextWeeklyQuest.timeRemaining = 0;
}

void QuestTracker::RemoveActiveQuest(std::size_t index) {
    ActiveQuest& quest = activeQuests.at(index);
    // `quest` refers to an element of the list, so it must be copied, and its successor read,
    // before the erase below.
    if (quest.IsFinishedForGood()) completedQuests.push_back(quest);
    // A payer whose `replacedByIDPayer` is below 1 gets no successor, even if `replacedByID` is
    // set.
    const int successor = StandardUIConditions::IsPayer() ? quest.replacedByIDPayer : quest.replacedByID;
    if (successor >= 1) questsToAdd.push_back(successor);
    // Later quests move down one place, which a caller that loops over indexes must allow for.
    activeQuests.erase(activeQuests.begin() + static_cast<std::ptrdiff_t>(index));
}

std::vector<ActiveQuest> QuestTracker::TakeQuestsOfSeason() {
    // The condition holds for quests that stay. They move to the front, and `taken` is the rest,
    // both in their old order: if B and D of A, B, C, D belong to the season, the list becomes A,
    // C, B, D, and B, D are returned.
    const auto taken = std::ranges::stable_partition(activeQuests, [](const ActiveQuest& quest) {
        return !quest.IsSeasonBased() && !quest.IsReplacedBySeason() && quest.questExpire != QuestExpire::Season;
    });
    std::vector<ActiveQuest> quests(std::make_move_iterator(taken.begin()), std::make_move_iterator(taken.end()));
    activeQuests.erase(taken.begin(), taken.end());
    return quests;
}

void QuestTracker::Describe(engine::Fields& f) {
    f("activeQuests", activeQuests)("completedQuests", completedQuests);
    f("nextDailyQuest", nextDailyQuest)("nextWeeklyQuest", nextWeeklyQuest)("initialized", initialized);
    f("dailiesChecked", dailiesChecked)("weekliesChecked", weekliesChecked);
    f("assignedSeasonQuests", assignedSeasonQuests)("questsToAdd", questsToAdd);
}
