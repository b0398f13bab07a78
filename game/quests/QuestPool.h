#pragma once

#include "game/quests/Quest.h"

#include <map>

struct QuestCatalog;

/// The quests that a player of one arena can be given.
class QuestPool {
public:
    /// Each bonus quest counts the redeemed quests of one category.
    static constexpr std::pair<QuestCategory, QuestCategory> bonusOf[] = {
        {QuestCategory::Daily, QuestCategory::Bonus},
        {QuestCategory::Weekly, QuestCategory::WeeklyBonus},
        {QuestCategory::WeekOne, QuestCategory::WeekOneBonus},
        {QuestCategory::WeekTwo, QuestCategory::WeekTwoBonus},
        {QuestCategory::WeekThree, QuestCategory::WeekThreeBonus},
        {QuestCategory::WeekFour, QuestCategory::WeekFourBonus}};

    QuestPool(const QuestCatalog& catalog, int arena);

    const std::vector<Quest>& Of(QuestCategory category) const;
    /// Of a category that has only one, such as a bonus: the catalog's last.
    const Quest* Single(QuestCategory category) const;
    const Quest* Find(QuestCategory category, int trackingID) const;

    std::vector<Quest> Set(QuestCategory category, int set) const;
    /// Their numbers, in the catalog's order.
    std::vector<int> SetsAbove(QuestCategory category, int lowest) const;

    // Single draws. What is taken out of them stays in its set.
    const Quest* Draw(QuestCategory category, bool takeOut);
    void RemoveFromDraws(QuestCategory category, QuestType type);

    std::map<QuestCategory, std::vector<Quest>> byCategory;

private:
    std::map<QuestCategory, std::vector<std::size_t>> drawable;
};
