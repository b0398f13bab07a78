#pragma once

#include "game/quests/Quest.h"

#include <map>

struct QuestCatalog;

/// The quests that a player in one arena can get.
class QuestPool {
public:
    /// Categories of quests, each with the category of its bonus quest.
    static constexpr std::pair<QuestCategory, QuestCategory> bonusOf[] = {
        {QuestCategory::Daily, QuestCategory::Bonus},
        {QuestCategory::Weekly, QuestCategory::WeeklyBonus},
        {QuestCategory::WeekOne, QuestCategory::WeekOneBonus},
        {QuestCategory::WeekTwo, QuestCategory::WeekTwoBonus},
        {QuestCategory::WeekThree, QuestCategory::WeekThreeBonus},
        {QuestCategory::WeekFour, QuestCategory::WeekFourBonus}};

    QuestPool(const QuestCatalog& catalog, int arena);

    const std::vector<Quest>& Of(QuestCategory category) const;
    /// Returns the only quest of a category such as a bonus. If the catalog has several, returns the last one.
    const Quest* Single(QuestCategory category) const;
    const Quest* Find(QuestCategory category, int trackingID) const;

    std::vector<Quest> Set(QuestCategory category, int set) const;
    /// Returns the numbers of the sets in the catalog's order.
    std::vector<int> SetsAbove(QuestCategory category, int lowest) const;

    // These are for drawing single quests. Quests that were taken out of the draws remain in their sets.
    const Quest* Draw(QuestCategory category, bool takeOut);
    void RemoveFromDraws(QuestCategory category, QuestType type);

    std::map<QuestCategory, std::vector<Quest>> byCategory;

private:
    std::map<QuestCategory, std::vector<std::size_t>> drawable;
};
