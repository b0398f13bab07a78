#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/goods/Goods.h"
#include "game/quests/QuestPool.h"
#include "game/quests/QuestTracker.h"

class SaveFile;
struct QuestManagerData;

/// Gives the player his quests, takes them when their time is up, counts his deeds for them and pays them.
///
/// The file is read when it is first needed. While the disk doesn't give it out he has no quests, and nothing is
/// written.
class QuestManager : public Singleton<QuestManager> {
public:
    /// Quests have come or gone, or one was redeemed or swapped.
    inline static engine::Event<> QuestsUpdated;
    /// Others stand in the list than before.
    inline static engine::Event<> RefreshDisplay;
    inline static engine::Event<> onQuestCompleted;
    inline static engine::Event<> onNewQuests; ///< Those of a new day or week.
    inline static engine::Event<const ActiveQuest&> onRedeemed;

    QuestTracker& Tracker();
    bool WeeklyEnabled() const;

    // ------------------------------------------------ coming and going
    /// Removes what has expired, and gives what is due.
    void CheckQuests();
    /// A day or a week of quests has run out.
    bool IsCheckDue();
    /// The season's quests come from the file, if it has any, and those that have to go lie there afterwards.
    void NewSeason(SaveFile& putAway);
    /// For a clock that was ahead. What he has done stays.
    void LockComingWeeks();
    /// A main quest, or one of a week of the season.
    void AddQuestByID(int trackingID, QuestCategory category = QuestCategory::Main);

    /// A quest that no catalog has. It lasts until the season ends. What is below 0 or empty is left out.
    struct CustomQuest {
        int insertIndex = -1, tracking = -1;
        QuestCategory category{};
        QuestType type{};
        int target = -1, progress = -1;
        std::string description;
        int premiumRewards = 0, freemiumRewards = 0;
        std::string specificIDs, specificNames;
        bool gameEndReset = false, gameLossReset = false;
    };
    void AddCustomQuest(const CustomQuest& custom);
    /// Swaps a daily or weekly quest for a drawn one.
    void RefreshQuest(int questID);

    // ------------------------------------------------ paying
    /// Answers what was given besides hearts. None, and nothing changes, unless the quest is done and not yet paid.
    std::optional<Goods> RedeemQuest(int questID);
    /// Brings the bonus quests up to the number of redeemed ones.
    void VerifyClearQuests();

    // ------------------------------------------------ questions
    int GetQuestProgress(QuestType type, QuestCategory category);
    int RedeemableCount();
    // Done, and not yet redeemed.
    bool CompletedTutorialQuest();
    bool CompletedQuestWithID(int questID);
    bool CompletedQuestOfType(QuestType type);
    /// Empty when he holds no quest of that week, from 1 to 4.
    std::string GetTimeUntilWeeklyQuest(int week);

    // ------------------------------------------------ the file
    void SaveQuests();
    std::string GetQuestsAsJson();
    /// After the file has been replaced.
    void ReloadQuests();
    void ClearQuestTracker();

    void OnCreate() override;
    void OnAppPause(bool paused) override;
    void OnAppQuit() override { OnAppPause(true); }

private:
    void LoadQuests();
    QuestPool& Pool();
    void Add(const Quest* entry, int index = -1);
    int GenerateQuestID();
    void RemoveEndedQuests();
    void NewQuest(const QuestManagerData& settings);
    struct Period;
    void GivePeriod(const Period& period);
    /// New ones, or these. Answers those that they replace.
    std::vector<ActiveQuest> AddSeasonQuests(std::vector<ActiveQuest> returning = {});
    void AddUpdatedSeasonQuests(int insertIndex);
    void Swap(ActiveQuest& quest);

    void Count(const QuestAction& action);
    void Reset(bool Quest::*when);
    void ResetGameLossQuests();
    void UpdateWantedActions();

    QuestTracker questTracker;
    std::optional<QuestPool> questPool;
    std::pair<const QuestCatalog*, int /*arena*/> poolIsOf;
    bool triedReading = false;
    bool callRefreshDisplay = false;
};
