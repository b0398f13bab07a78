/*
 * Fills a `PlayerStat` with the fixed labels of one ad event and sends it. `RewardedAdSource` only
 * returns its stat, for the caller to pass on.
 */
#include "game/ads/reports/AdReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/device/FrameRateController.h"
#include "game/persistence/record/UserData.h"

PlayerStat Report::RewardedAdSource(const std::string& placement, const std::string& detail) {
    PlayerStat stat;
    stat.gameMode = placement;
    stat.gameMode2 = detail;
    stat.counter = "display_ad_rewarded_shown";
    // `price` carries the frame rate here, not money. `AdEventReporter` copies it into its
    // reports.
    stat.price = FrameRateController::CurrentFrameRate();
    return stat;
}

// Uses the same event and counter as `AdEventReporter::RewardedDisplayed`, so "unavailable" can be
// compared with its "filled".
void Report::RewardedAdUnavailable(const PlayerStat& source) {
    PlayerStat stat;
    stat.counter = "rewarded_ad_status";
    stat.type = "rewarded";
    stat.gameMode = source.gameMode;
    stat.endState = "unavailable";
    stat.price = FrameRateController::CurrentFrameRate();
    stat.SendEvent(StatConsts::addToCart);
}

void Report::HouseAdViewed() {
    PlayerStat stat;
    stat.type2 = "Nb_Ad";
    stat.SendEvent(StatConsts::adView);
}

void Report::AppLinkClicked(const std::string& app, bool installed, const std::string& adType) {
    PlayerStat stat;
    stat.counter = adType;
    stat.type2 = installed ? "open" : "get";
    stat.gameMode = app;
    stat.SendEvent(StatConsts::adClick);
}

void Report::RewardedCoinsGranted(int coins) {
    PlayerStat stat;
    stat.counter = StatConsts::counterGrant;
    stat.type = "rewarded_coins";
    // The amount takes the first of five places: 50 coins give "50_0_0_0_0".
    stat.gameMode = fmt::format("{}_0_0_0_0", coins);
    stat.currentLevel = UserData::Instance()->Arena();
    stat.SendEvent(StatConsts::search);
}
