/*
 * Sorts the catalog's quests that fit one arena into lists by category, then answers look-ups and
 * random draws from them. Next to each list of quests stands a list of the places that can still
 * be drawn. Taking a quest out of the draws removes only its place, so look-ups by ID or set still
 * find it.
 */
#include "game/quests/QuestPool.h"

#include "game/core/utilities/Lists.h"
#include "game/quests/QuestCatalog.h"

QuestPool::QuestPool(const QuestCatalog& catalog, int arena) {
    for (const JSONQuest& row : catalog.quests) {
        // Both bounds are inclusive: a row for arenas 3 to 5 is kept in arena 3 and in arena 5.
        if (arena < row.minArena || arena > row.maxArena) continue;
        std::optional<Quest> quest = Quest::From(row);
        if (!quest || quest->questCategory == QuestCategory::Sample) continue;
        std::vector<Quest>& list = byCategory[quest->questCategory];
        // Runs before the quest is appended, so the size is the place that the quest will get,
        // starting with 0.
        drawable[quest->questCategory].push_back(list.size());
        list.push_back(std::move(*quest));
    }
}

const std::vector<Quest>& QuestPool::Of(QuestCategory category) const {
    // Static, because the function returns a reference that must outlive the call.
    static const std::vector<Quest> none;
    const auto found = byCategory.find(category);
    return found == byCategory.end() ? none : found->second;
}

const Quest* QuestPool::Single(QuestCategory category) const {
    return Of(category).empty() ? nullptr : &Of(category).back();
}

const Quest* QuestPool::Find(QuestCategory category, int trackingID) const {
    const auto found = std::ranges::find(Of(category), trackingID, &Quest::trackingID);
    return found == Of(category).end() ? nullptr : &*found;
}

std::vector<Quest> QuestPool::Set(QuestCategory category, int set) const {
    std::vector<Quest> quests;
    for (const Quest& quest : Of(category))
        if (quest.questSet == set) quests.push_back(quest);
    return quests;
}

std::vector<int> QuestPool::SetsAbove(QuestCategory category, int lowest) const {
    std::vector<int> sets;
    for (const Quest& quest : Of(category))
        if (quest.questSet > lowest) Lists::AddUnique(sets, {quest.questSet});
    return sets;
}

const Quest* QuestPool::Draw(QuestCategory category, bool takeOut) {
    std::vector<std::size_t>& left = drawable[category];
    if (left.empty()) return nullptr;
    // This is a place in `Of(category)`, not in `left`: if 0 and 2 are left, it is 0 or 2.
    const std::size_t drawn = Lists::RandomElement(left);
    if (takeOut) std::erase(left, drawn);
    return &Of(category)[drawn];
}

void QuestPool::RemoveFromDraws(QuestCategory category, QuestType type) {
    std::erase_if(drawable[category], [&](std::size_t index) { return Of(category)[index].questType == type; });
}
