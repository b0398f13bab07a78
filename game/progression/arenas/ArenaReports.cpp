#include "game/progression/arenas/ArenaReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"

void Report::EntryFeeUnaffordable(int arena) {
    PlayerStat stat;
    stat.counter = "pinch";
    stat.type = "start_game";
    stat.price = static_cast<float>(arena);
    stat.SendEvent(StatConsts::registrationComplete);
}
