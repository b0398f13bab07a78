#include "game/pass/PassReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

void Report::PassOpened() {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = "battle_pass";
    stat.gameMode = std::to_string(UserData::Instance()->BattlePassTier());
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::PassTierPurchase(int gems, bool isPaid) {
    PlayerStat stat;
    stat.counter = isPaid ? "currency_grant" : "pinch";
    stat.type = "pass_buytier";
    stat.gameMode = fmt::format("0_{}_0_0_0", isPaid ? -gems : gems);
    stat.SendEvent(isPaid ? StatConsts::search : StatConsts::registrationComplete);
}
