#pragma once

#include "game/stats/QuestType.h"

#include <optional>
#include <string>
#include <vector>

struct JSONQuest;
namespace engine {
class Fields;
}

// Saves store these numbers, so don't change them.
/// Where a quest comes from, and which countdown applies to it.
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
/// When a quest leaves the player's list. `NextSession` and `Restart` have no effect.
enum class QuestExpire { Season, Duration, Never, OnRedeem, NextSession, Restart, OnComplete };

struct QuestReward {
    enum class Type {
        Gold,
        Gems,
        Special, ///< One of the cards in `specialRewardIndex`.
        Hearts,
        /// A card of one of the rarities in `specialRewardIndex`: 1 is rare, 2 epic, 3 legendary, any other common.
        Cards
    };
    Type rewardType = Type::Gold;
    int rewardQuantity = 0;
    std::vector<int> specialRewardIndex; ///< What the reward is drawn from.
    int rolledRewardIndex = 0;           ///< For cards: the drawn one, or -1 if there is none.
    std::string rewardDisplay;           ///< Shown after the amount.

    /// `candidates` are numbers joined by "_".
    static QuestReward Of(Type type, int quantity, const std::string& candidates, const std::string& display);
    bool IsCard() const { return rewardType == Type::Special || rewardType == Type::Cards; }
    void RollReward();
    void Describe(engine::Fields& f);
};

/// Describes a quest. `ActiveQuest` adds the player's progress.
struct Quest {
    /// A variant of the quest, such as the card that it is about.
    struct SpecificEntry {
        int entryID = 0;
        std::string entryStringID;
        std::string entryName; ///< A tag in the quests' texts.
        void Describe(engine::Fields& f);
    };

    /// All copies of a quest have the same id. Texts, reports and `replacedByID` refer to it.
    int trackingID = 0;
    int questSet = 0;
    QuestType questType{};
    QuestCategory questCategory{};
    QuestExpire questExpire{};
    std::vector<QuestReward> questRewards;
    int questTarget = 0;
    /// Shown if the texts database has no text for the quest. NUM stands for the target, REPLACE for the variant.
    std::string questDescription;
    bool allowAddMidseason = false, newUsersOnly = false;
    bool resetOnGameEnd = false, resetOnPVPGameLoss = false, resetOnCoopGameLoss = false;
    bool resetOnEventGameLoss = false, resetOnSeasonEnd = false;
    bool rerollOnComplete = false; ///< If true, the quest starts again after its reward was collected.
    int lockDuration = 0;          ///< Seconds from the start of the season until the quest can be played.
    int hideDuration = 0;          ///< Seconds until the quest is shown to the player who has received it.
    bool isPlaceholder = false;
    bool assignedByPlaceholder = false;          ///< If true, `CanAdd` returns false.
    int replacedByID = 0, replacedByIDPayer = 0; ///< The ids of the main quests that follow this one.
    bool removeForPayers = false;
    std::vector<SpecificEntry> questSpecifics;

    /// Returns nothing if the row has an unknown type, category, expiry or reward.
    static std::optional<Quest> From(const JSONQuest& json);
    /// `ids` and `names` are lists, joined by "_".
    void AddSpecifics(const std::string& ids, const std::string& names);

    bool CanAdd() const;
    bool CanAddMidseason() const { return CanAdd() && allowAddMidseason; }

    bool IsDaily() const;  ///< Also true for the ad quest and the daily bonus quest.
    bool IsWeekly() const; ///< Also true for special quests and the weekly bonus quest.
    bool IsSeasonBased() const;
    bool IsReplacedBySeason() const { return IsDaily() || (IsWeekly() && questCategory != QuestCategory::Special); }
    /// Returns the type of quest that counts this one when its reward is collected.
    std::optional<QuestType> CountsTowards() const;

    void Describe(engine::Fields& f);
};
