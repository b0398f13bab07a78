/*
 * Reports visits to menu windows and social pages. The player's record must exist before
 * `MenuWindowOpened` is called, because the arena is read from it without a check and sent as the
 * price.
 */
#include "game/analytics/MenuReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/persistence/record/UserData.h"

void Report::MenuWindowOpened(const char* window) {
    PlayerStat stat;
    stat.counter = "menu";
    stat.type = window;
    stat.price = static_cast<float>(UserData::Instance()->Arena());
    stat.SendEvent(StatConsts::tutorialComplete);
}

void Report::SocialPageOpened(const char* network) {
    PlayerStat stat;
    stat.type = "SocialMedia";
    stat.endState = network;
    stat.SendEvent(StatConsts::addToCart);
}
