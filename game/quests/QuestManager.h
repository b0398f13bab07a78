#pragma once

#include "game/core/singletons/Singleton.h"
#include "game/goods/Goods.h"
#include "game/quests/QuestPool.h"
#include "game/quests/QuestTracker.h"

class SaveFile;
struct QuestManagerData;

/// Gives the player quests, removes expired ones, counts the player's actions for them and pays their rewards.
///
/// Reads the file when it is first needed. While the file can't be read, the player has no quests, and `SaveQuests`
/// writes nothing.
class QuestManager : public Singleton<QuestManager> {
public:
    /// Raised to update the screens that show quests.
    inline static engine::Event<> QuestsUpdated;
    /// Raised by `CheckQuests` and `NewSeason` if quests may have been added or removed.
    inline static engine::Event<> RefreshDisplay;
    inline static engine::Event<> onQuestCompleted;
    inline static engine::Event<> onNewQuests; ///< Raised when a new day or week has brought quests.
    inline static engine::Event<const ActiveQuest&> onRedeemed;

    QuestTracker& Tracker();
    bool WeeklyEnabled() const;

    // ------------------------------------------------ adding and removing quests
    /// Removes expired quests, and adds those that are due.
    void CheckQuests();
    /// Returns whether `CheckQuests` must run again, because new daily or weekly quests are due.
    bool IsCheckDue();
    /// Starts a season with the quests that `suspendedSeason` contains, or with new ones if there are none. Stores the
    /// replaced quests there.
    void NewSeason(SaveFile& suspendedSeason);
    /// Locks the weeks that haven't begun yet. Keeps the player's progress.
    void LockComingWeeks();
    /// Adds a main quest, or one from a week of the season.
    void AddQuestByID(int trackingID, QuestCategory category = QuestCategory::Main);

    /// A quest that isn't in the catalog. Fields that are below 0 or empty are ignored.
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
    /// Replaces an uncompleted daily or weekly quest with a randomly drawn one.
    void RefreshQuest(int questID);

    // ------------------------------------------------ collecting rewards
    /// Pays the reward and returns it without its hearts. Returns nothing if the quest isn't completed, or if its
    /// reward was already collected or can't be given.
    std::optional<Goods> RedeemQuest(int questID);
    /// Corrects quests that count other quests, if their progress is too low.
    void VerifyClearQuests();

    // ------------------------------------------------ queries
    int GetQuestProgress(QuestType type, QuestCategory category);
    int RedeemableCount();
    // These return whether a quest of this kind is completed, but its reward not collected yet.
    bool CompletedTutorialQuest();
    bool CompletedQuestWithID(int questID);
    bool CompletedQuestOfType(QuestType type);
    /// Weeks are counted from 1 to 4. Returns an empty string if the player has no quest of that week.
    std::string GetTimeUntilWeeklyQuest(int week);

    // ------------------------------------------------ the file
    void SaveQuests();
    std::string GetQuestsAsJson();
    /// Call this after the file has been replaced.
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
    /// Replaces the quests of the last season with `returning`, or with new ones if it is empty. Returns the replaced
    /// quests. If there are no quests or no dates for the season, changes nothing and returns `returning`.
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
