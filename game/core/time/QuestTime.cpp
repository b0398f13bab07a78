#include "game/core/time/QuestTime.h"

#include "engine/core/Fields.h"
#include "game/core/NbGameManager.h"

void QuestTime::Describe(engine::Fields& f) { f("timeRemaining", timeRemaining)("timeString", timeString); }

QuestTime QuestTime::Of(double seconds) { return {seconds, NbGameManager::GetUtcNow().ToText()}; }

void QuestTime::UpdateTimeRemaining() {
    engine::DateTime lastChecked, now;
    const std::string before = std::exchange(timeString, NbGameManager::GetUtcNow().ToText());
    now.FromText(timeString); // to the second, as it is stored, so that no fraction counts twice
    try {
        lastChecked.FromText(before);
        timeRemaining -= std::max(0.0, now.SecondsSince(lastChecked));
    } catch (const std::invalid_argument&) {
        engine::Log::Warning("Could not read time string for quest: {}", before);
    }
}
