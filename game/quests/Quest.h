#pragma once

#include "game/stats/QuestType.h"

#include <optional>
#include <string>
#include <vector>

struct JSONQuest;
namespace engine {
class Fields;
}

// Saves hold the numbers of these.
/// Where a quest comes from, and which countdown it runs on.
enum class QuestCategory {
    Ad,
    Daily,
    Weekly,
    Special,
    Bonus,
    Sample,
    WeeklyBonus,
    Tutorial,
    WeekOne,
    WeekTwo,
    WeekThree,
    WeekFour,
    WeekOneBonus,
    WeekTwoBonus,
    WeekThreeBonus,
    WeekFourBonus,
    Main
};
/// When it leaves the player's list. `NextSession` and `Restart` have no rule of their own.
enum class QuestExpire { Season, Duration, Never, OnRedeem, NextSession, Restart, OnComplete };

struct QuestReward {
    enum class Type {
        Gold,
        Gems,
        Special, ///< One of the listed cards.
        Hearts,
        Cards ///< A card of one of the listed rarities: 1 rare, 2 epic, 3 legendary, else common.
    };
    Type rewardType = Type::Gold;
    int rewardQuantity = 0;
    std::vector<int> specialRewardIndex; ///< The candidates.
    int rolledRewardIndex = 0;           ///< The card that was drawn from them; -1 while there is none.
    std::string rewardDisplay;           ///< Follows the amount.

    /// The candidates are numbers joined by "_".
    static QuestReward Of(Type type, int quantity, const std::string& candidates, const std::string& display);
    bool IsCard() const { return rewardType == Type::Special || rewardType == Type::Cards; }
    void RollReward();
    void Describe(engine::Fields& f);
};

/// A quest as the pool holds it, before the player has it.
struct Quest {
    /// One of the variants in which it can be drawn, such as the card that it is about.
    struct SpecificEntry {
        int entryID = 0;
        std::string entryStringID;
        std::string entryName; ///< A tag of the quests' texts.
        void Describe(engine::Fields& f);
    };

    int trackingID = 0; ///< The same for every copy: texts, reports and successors go by it.
    int questSet = 0;
    QuestType questType{};
    QuestCategory questCategory{};
    QuestExpire questExpire{};
    std::vector<QuestReward> questRewards;
    int questTarget = 0;
    std::string questDescription; ///< For a quest without a text of its own. NUM is the target, REPLACE the variant.
    bool allowAddMidseason = false, newUsersOnly = false;
    bool resetOnGameEnd = false, resetOnPVPGameLoss = false, resetOnCoopGameLoss = false;
    bool resetOnEventGameLoss = false, resetOnSeasonEnd = false;
    bool rerollOnComplete = false; ///< Redeemed, it begins anew.
    int lockDuration = 0;          ///< Seconds from the season's start.
    int hideDuration = 0;          ///< Seconds from when it is given.
    bool isPlaceholder = false;
    bool assignedByPlaceholder = false;          ///< Only ever given by its id.
    int replacedByID = 0, replacedByIDPayer = 0; ///< The main quest that follows it.
    bool removeForPayers = false;
    std::vector<SpecificEntry> questSpecifics;

    /// None when the row names a type, category, expiry or reward that doesn't exist.
    static std::optional<Quest> From(const JSONQuest& json);
    /// Both are joined by "_".
    void AddSpecifics(const std::string& ids, const std::string& names);

    bool CanAdd() const;
    bool CanAddMidseason() const { return CanAdd() && allowAddMidseason; }

    bool IsDaily() const;  ///< With the ad quest and the day's bonus.
    bool IsWeekly() const; ///< With the special ones and the week's bonus.
    bool IsSeasonBased() const;
    bool IsReplacedBySeason() const { return IsDaily() || (IsWeekly() && questCategory != QuestCategory::Special); }
    /// The type of the bonus quest that counts this one when it is redeemed.
    std::optional<QuestType> CountsTowards() const;

    void Describe(engine::Fields& f);
};
