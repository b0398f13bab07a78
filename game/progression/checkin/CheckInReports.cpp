#include "game/progression/checkin/CheckInReports.h"

#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

void Report::CheckInOpened(int day) {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "daily_check_in";
    stat.type2 = std::to_string(day);
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent("Tutorial Complete");
}
