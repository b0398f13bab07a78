#pragma once

#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/quests/QuestManager.h"
#include "tests/support/GameDriver.h"

namespace Questing {

inline QuestManager& Quests() { return *QuestManager::Instance(); }
inline UserData& Record() { return *UserData::Instance(); }

inline std::vector<ActiveQuest> Held(QuestCategory category) {
    std::vector<ActiveQuest> held = Quests().Tracker().activeQuests;
    std::erase_if(held, [&](const ActiveQuest& quest) { return quest.questCategory != category; });
    return held;
}

/// Adds a special quest that pays ten coins. Returns a function that finds this quest again.
inline auto Hold(QuestType type, int target, const std::function<void(ActiveQuest&)>& change = {}) {
    Quests().AddCustomQuest(
        {.tracking = 9000, .category = QuestCategory::Special, .type = type, .target = target, .freemiumRewards = 10});
    ActiveQuest& quest = Quests().Tracker().activeQuests.back();
    if (change) change(quest);
    return [id = quest.questID]() -> ActiveQuest& { return *Quests().Tracker().Find(id); };
}

inline void PassDays(GameDriver& game, int days) {
    NbGameManager::advancingDays += days;
    game.Wait(1.1);
}

inline GameDriver::Settings On(int year, int month, int day) {
    return {.utcTicks = engine::DateTime::Of(year, month, day, 9).ticks};
}

} // namespace Questing
