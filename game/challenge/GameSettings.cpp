/*
 * Provides the settings of the daily challenge from a content catalog. `Describe` names the fields
 * to read, and `Check` reports a start date that doesn't exist or rank thresholds out of order.
 */
#include "game/challenge/GameSettings.h"

#include "game/core/bundles/Catalog.h"

#include <algorithm>

static Catalog<GameSettings> gameSettingsCatalog("data/GameSettings");

const GameSettings& GameSettings::Instance() {
    if (!gameSettingsCatalog.Exists()) throw std::runtime_error("Asset can't found");
    return gameSettingsCatalog.Get();
}

void GameSettings::Describe(engine::Fields& f) {
    f("startDay", startDay)("startMonth", startMonth)("startYear", startYear);
    f("calendarRankLevelUp", calendarRankLevelUp);
    f("textAssetOneCard", textAssetOneCard)("textAssetThreeCards", textAssetThreeCards);
}

void GameSettings::Check(CatalogCheck& check) const {
    check.That(StartDate().IsPossible(), "invalid start date: {}-{}-{}", startYear, startMonth, startDay);
    // Looks for a neighbour that isn't larger: 5, 10, 10 is reported, while an empty list or a
    // single value passes.
    check.That(std::ranges::adjacent_find(calendarRankLevelUp, std::greater_equal()) == calendarRankLevelUp.end(),
               "the thresholds of the ranks don't rise");
}
