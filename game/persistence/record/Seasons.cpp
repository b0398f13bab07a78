/*
 * Numbers the seasons by calendar month in UTC: July 2021 is 0, January 2022 is 6.
 */
#include "game/persistence/record/Seasons.h"

#include "game/core/NbGameManager.h"

int Seasons::Of(engine::DateTime date) {
    constexpr int julyOf2021 = 12 * 2021 + 7;
    return 12 * date.Year() + date.Month() - julyOf2021;
}

int Seasons::Current() { return Of(NbGameManager::GetUtcNow()); }
