#include "game/liveops/reports/ArenaReports.h"

#include "game/liveops/EventNames.h"
#include "game/liveops/PlayerStat.h"

void Report::EntryFeeTooHigh(int arena) {
    PlayerStat stat;
    stat.counter = "pinch";
    stat.type = "start_game";
    stat.price = static_cast<float>(arena);
    stat.SendEvent(StatConsts::registrationComplete);
}
