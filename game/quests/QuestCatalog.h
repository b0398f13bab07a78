#pragma once

#include <string>
#include <vector>

class CatalogCheck;
namespace engine {
class Fields;
}

/// How many quests players get, and when. Catalog "questManager".
struct QuestManagerData {
    int dailyQuestCap = 0, dailyQuestGrant = 0;
    float dailyQuestDuration = 0; ///< In seconds, like all durations.
    int weeklyQuestCap = 0, weeklyQuestGrant = 0;
    float weeklyQuestDuration = 0;
    float extendedDuration = 0; ///< Has no effect.
    int specialQuestCap = 0, specialQuestGrant = 0;
    bool replaceAdQuest = false;    ///< If true, players get one more daily quest on days without an ad quest.
    int ftueDailyQuestSets = 0;     ///< How many sets players get first, in order.
    bool useDailyQuestSets = false; ///< If true, draws whole sets after the first ones, instead of single quests.
    int ftueWeeklyQuestSets = 0;
    bool useWeeklyQuestSets = false;
    bool disableWeeklyQuests = false; ///< If true, hides the tab of weekly quests.
    bool useSeasonQuests = false;
    /// The place in the player's list for season quests that are added later in the season. If below 0, at the end.
    int midseasonInsertIndex = 0;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    /// Returns nullptr if the content has no such catalog.
    static const QuestManagerData* Current();
};

/// A row of the catalog. `Quest` explains the fields. Lists that begin with "r" describe one reward at each index, and
/// those that begin with "s" one variant.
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

/// Catalog "quests", which the build creates from content/quests.toml.
struct QuestCatalog {
    std::vector<JSONQuest> quests;

    void Describe(engine::Fields& f);
    void Check(CatalogCheck& check) const;
    void Audit(CatalogCheck& check) const;
    static const QuestCatalog& Current();
};
