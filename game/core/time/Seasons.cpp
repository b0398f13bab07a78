/*
 * Counts months as 12 * year + month, less the count for July 2021, so August 2022 is 13.
 */
#include "game/core/time/Seasons.h"

#include "game/core/NbGameManager.h"

constexpr int julyOf2021 = 12 * 2021 + 7;

int Seasons::Of(engine::DateTime date) { return 12 * date.Year() + date.Month() - julyOf2021; }

int Seasons::MonthOf(int season) { return (season + julyOf2021 - 1) % 12 + 1; }

int Seasons::Current() { return Of(NbGameManager::GetUtcNow()); }
