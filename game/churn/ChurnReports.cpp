/*
 * Sends analytics events for the start and end of a treatment. Both use the same layout, and
 * differ in the type, the end case and the days: the duration at the start, the cooldown at the
 * end.
 */
#include "game/churn/ChurnReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"
#include "game/persistence/record/fields/ChurnTracker.h"

static void SendChurnEvent(const ChurnData& churn, const char* type, int days, std::string_view endCase) {
    PlayerStat stat;
    stat.counter = "churn";
    stat.type = type;
    // `:d` prints a bool as 1 or 0. `FireChurn` gives "1_0", and a case such as `NewUser` gives
    // "0_0".
    stat.type2 = fmt::format("{:d}_{:d}", churn.startCase == "FireChurn", churn.startCase == "FireChurnPayer");
    stat.gameMode = fmt::format("{:d}_{:d}", churn.dailyDealChurn, churn.newCardChurn);
    stat.gameMode2 = endCase;
    stat.bossInfo = std::to_string(churn.id);
    stat.endState = std::to_string(days);
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::achievement);
}

void Report::ChurnStarted(const ChurnData& churn) { SendChurnEvent(churn, "churn_active", churn.churnDays, {}); }

void Report::ChurnEnded(const ChurnData& churn, std::string_view endCase) {
    SendChurnEvent(churn, "churn_end", churn.cooldownDays, endCase);
}
