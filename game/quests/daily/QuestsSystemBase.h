#pragma once

#include "engine/scene/Component.h"

struct QuestDataBase {
    int QuestID = 0;
    std::string QuestTitle;
    int QuestType = 0; ///< The subclass defines the meaning.
    int NumRequired = 0;
    std::string Icon;

    void Describe(engine::Fields& f);
};

struct QuestsDataBaseSO {
    int version = 0; ///< A new version restarts the day's quests.
    std::vector<QuestDataBase> dailyQuests, bonusQuests;

    void Describe(engine::Fields& f);
};

/// A simple system of daily and bonus quests that start over at midnight UTC. Subclasses decide what the quests count
/// and pay. The game's own quests are in `QuestManager`; only the testers' sample uses this class.
class QuestsSystemBase : public engine::Component {
public:
    static constexpr const char* QUEST_DATA_NAME = "QuestData.asset";
    enum Kind { Daily, Bonus };

    int numDailyQuests = 3, numBonusQuests = 3;
    bool randomizeQuestsDaily = false; ///< If true, draws the quests by date, so every device has the same ones.

    engine::Event<int /*id*/> OnQuestProgressFinished, OnQuestRewardAccepted;
    engine::Event<> OnQuestsReset;
    /// Calls the handler when the quests are ready, and also immediately if they already are.
    void OnQuestDataReady(std::function<void()> handler);
    bool IsQuestDataReady() const { return questData.has_value(); }

    const std::vector<QuestDataBase>& GetQuests(Kind kind);
    void ResetQuests();
    static std::int64_t GetTimeUntilQuestsReset(); ///< Ticks.

    void AddQuestProgress(float increment, int questType,
                          const std::function<bool(const QuestDataBase&)>& isQuestValid = {});
    std::vector<float> GetCurrentQuestsProgress(Kind kind) const;
    bool IsQuestProgressCompleted(Kind kind, int questId);

    /// Pays the reward, but only once.
    void OnQuestRewardsAccepted(Kind kind, int questId);
    bool IsQuestRewardsAccepted(Kind kind, int questId);
    bool QuestsHaveOutstandingRewards(Kind kind);

    void Describe(engine::Fields& f) override;
    void OnStart() override;
    void OnDestroy() override { TearDownQuestsCallbacks(); }

protected:
    /// Loads the quests from the data bundle, unless a subclass overrides this.
    virtual std::optional<QuestsDataBaseSO> LoadQuestDataSO() const;
    virtual void InitializeQuestsCallbacks() = 0;
    virtual void TearDownQuestsCallbacks() = 0;
    virtual void AddQuestRewards(const QuestDataBase& quest) = 0;
    virtual void OnQuestsInitialized() = 0;

private:
    bool Initialize();
    void ChooseQuests();
    std::vector<QuestDataBase> GetQuestData(int count, const std::vector<QuestDataBase>& all) const;
    std::optional<std::size_t> PlaceOf(Kind kind, int questId);

    std::optional<QuestsDataBaseSO> questData;
    std::array<std::vector<QuestDataBase>, 2> currentQuests;
    engine::Event<> onQuestDataReady;
};
