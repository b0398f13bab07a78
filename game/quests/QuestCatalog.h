#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// How many quests come, and when. Catalog "questManager".
struct QuestManagerData {
    int dailyQuestCap = 0, dailyQuestGrant = 0;
    float dailyQuestDuration = 0; ///< Seconds, as all durations.
    int weeklyQuestCap = 0, weeklyQuestGrant = 0;
    float weeklyQuestDuration = 0;
    float extendedDuration = 0; ///< Decides nothing.
    int specialQuestCap = 0, specialQuestGrant = 0;
    bool replaceAdQuest = false;    ///< A day without the ad quest has another daily one.
    int ftueDailyQuestSets = 0;     ///< So many sets come first, in their order.
    bool useDailyQuestSets = false; ///< After those a whole set is drawn, not single quests.
    int ftueWeeklyQuestSets = 0;
    bool useWeeklyQuestSets = false;
    bool disableWeeklyQuests = false; ///< Hides their tab.
    bool useSeasonQuests = false;
    int midseasonInsertIndex = 0; ///< Below 0: at the end.

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    /// None when the content has no such catalog.
    static const QuestManagerData* Current();
};

/// A row of the catalog; `Quest` tells what the fields mean. The lists of rewards and of variants go by index.
struct JSONQuest {
    int ID = 0, Set = 0;
    std::string qType, qCategory, qExpire;
    int qTarget = 0;
    std::string qDescription;
    bool newUsersOnly = false, allowAddMidseason = false;
    bool gameEndReset = false, pvpGameLossReset = false, coopGameLossReset = false;
    bool eventGameLossReset = false, seasonEndReset = false;
    int minArena = 0, maxArena = 0;
    std::vector<std::string> rType, rDisplay, rSpecial;
    std::vector<int> rQuantity;
    std::vector<int> sID;
    std::vector<std::string> sID2, sName;
    bool rerollOnComplete = false;
    int lockDuration = 0, hideDuration = 0;
    bool isPlaceholder = false, assignedByPlaceholder = false;
    int replacedByID = 0, replacedByIDPayer = 0;
    bool removeForPayers = false;

    void Describe(engine::Fields& f);
};

/// Catalog "quests", which the build makes of content/quests.toml.
struct QuestCatalog {
    std::vector<JSONQuest> quests;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    static const QuestCatalog& Current();
};
