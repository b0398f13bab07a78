#include "game/liveops/rating/RatingReports.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "game/core/diagnostics/NbNetworkUtils.h"

namespace {

PlayerStat RatingStat(const char* type) {
    PlayerStat stat;
    stat.counter = StatConsts::counterRate;
    stat.type = type;
    return stat;
}

std::string FirstCharacters(const std::string& text, int count) {
    // In UTF-8, bytes from 0x80 to 0xBF continue a character.
    const auto beginsOneTooMany = [&](unsigned char byte) { return (byte & 0xC0) != 0x80 && count-- == 0; };
    return {text.begin(), std::ranges::find_if(text, beginsOneTooMany)};
}

} // namespace

void Report::StarsGiven(int stars) {
    PlayerStat stat = RatingStat("rated");
    stat.score = stars;
    stat.currentBalance = NbGameManager::GetExperimentValue("showNewRatePopUpAndroid");
    stat.SendEvent(StatConsts::rating);
}

void Report::RatingDeclined() { RatingStat("not_rated").SendEvent(StatConsts::rating); }

void Report::RatingFeedback(bool wasSent, int stars, const std::string& text) {
    PlayerStat stat = RatingStat(wasSent ? "rated_mail" : "rated_skip");
    stat.endState = FirstCharacters(text, 200);
    stat.score = stars;
    stat.SendEvent(StatConsts::rating);
    if (wasSent) NbNetworkUtils::YeetMessageToAlertsChannel(fmt::format("Rated {} of 5 stars: {}", stars, text));
}
