#include "game/analytics/SmallSenders.h"

#include "game/analytics/EventNames.h"
#include "game/analytics/PlayerStat.h"
#include "game/core/NbGameManager.h"
#include "services/analytics/Analytics.h"

void AnalyticsManager::ReportRateApp(int stars) {
    services::Analytics::Instance().LogCustomEvent("rate_app", {{"rate_app", stars}});
}

void AnalyticsManager::ReportRateType(const std::string& type) {
    services::Analytics::Instance().LogCustomEvent("rate_type", {{"rate_type", type}});
}

void TrackingUtil::OnGamesMenuOpen(const std::function<void(PlayerStat&)>& hook) {
    PlayerStat stat;
    stat.counter = "xpromo";
    stat.type = "menu";
    if (hook) hook(stat);
    stat.SendEvent(StatConsts::registrationComplete);
}

KochavaIncentTracking& KochavaIncentTracking::Instance() {
    static KochavaIncentTracking tracking;
    return tracking;
}

std::string KochavaIncentTracking::GetInfo() const {
    const auto answerOf = [](bool (*ask)()) {
        return !NbGameManager::Available() ? "nbnull" : ask() ? "True" : "False";
    };
    return fmt::format("{}_{}_{}_{}_{}", answerOf(NbGameManager::IsOrganicUser), answerOf(NbGameManager::IsIncentUser),
                       networkName, engine::NameOf(attributionParsingStages), isIncentuser);
}
