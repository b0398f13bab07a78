/*
 * Names the fields under which treatments and their progress are read and stored. `ChurnData`
 * serves both the catalog and the record, because each running treatment contains its own
 * `ChurnData`. Renaming a key would therefore affect both.
 */
#include "game/churn/ChurnTracker.h"

#include "engine/core/Fields.h"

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

// Holds no treatment data, so a cooldown can be matched to its treatment only by id.
void ChurnCooldown::Describe(engine::Fields& f) { f("id", id)("time", time); }

void ChurnTracker::Describe(engine::Fields& f) { f("activeChurns", activeChurns)("churnCooldowns", churnCooldowns); }
