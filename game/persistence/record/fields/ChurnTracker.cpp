/*
 * Describes the running treatments and their cooldowns for the record, and decides when a
 * treatment ends. Each ActiveChurn counts down its end cases apart from the definition in `data`.
 * The counters are saved too, so the count goes on after a restart.
 */
#include "game/persistence/record/fields/ChurnTracker.h"

#include "engine/core/Fields.h"

#include <algorithm>

void ChurnData::Describe(engine::Fields& f) {
    f("id", id)("enabled", enabled)("experimentChurn", experimentChurn)("experimentValue", experimentValue);
    f("startCase", startCase)("timeRestricted", timeRestricted)("startTime", startTime)("endTime", endTime);
    f("minTrophies", minTrophies)("maxTrophies", maxTrophies)("churnDays", churnDays)("cooldownDays", cooldownDays);
    f("dailyDealChurn", dailyDealChurn)("newCardChurn", newCardChurn)("cardOrigins", cardOrigins);
    f("cardRarities", cardRarities)("endCases", endCases)("endCaseCount", endCaseCount);
}

void ActiveChurn::Describe(engine::Fields& f) {
    f("data", data)("time", time)("activeEndCaseCount", activeEndCaseCount);
}

void ChurnCooldown::Describe(engine::Fields& f) { f("id", id)("time", time); }

void ChurnTracker::Describe(engine::Fields& f) { f("activeChurns", activeChurns)("churnCooldowns", churnCooldowns); }

bool ChurnData::GrantUnownedCard(std::string_view origin, std::string_view rarity) const {
    const auto has = [](const auto& names, std::string_view name) {
        return std::ranges::find(names, name) != names.end();
    };
    // "Any" works only for the origin. The rarity must be listed by name, so an empty cardRarities
    // rejects every card.
    return (has(cardOrigins, origin) || has(cardOrigins, "Any")) && has(cardRarities, rarity);
}

void ActiveChurn::SetEndCaseCounts() {
    activeEndCaseCount = data.endCaseCount;
    // Fills up missing counts with 1 and cuts surplus ones: 3 end cases with the counts {2} give
    // {2, 1, 1}.
    activeEndCaseCount.resize(data.endCases.size(), 1);
}

bool ActiveChurn::EndCaseMet(std::string_view endCase) {
    // The counters are filled on first use. A count of 2 then goes to 1, which isn't the end, and
    // at the second call to 0, which is.
    if (activeEndCaseCount.empty()) SetEndCaseCounts();
    for (std::size_t i = 0; i < data.endCases.size(); ++i)
        if (data.endCases[i] == endCase && (i >= activeEndCaseCount.size() || --activeEndCaseCount[i] < 1)) return true;
    return false;
}

bool ChurnTracker::ContainsID(int id) const {
    return std::ranges::any_of(activeChurns, [id](const ActiveChurn& churn) { return churn.data.id == id; }) ||
           std::ranges::find(churnCooldowns, id, &ChurnCooldown::id) != churnCooldowns.end();
}
