#include "game/ads/GameLinking.h"

#include "engine/core/Log.h"
#include "game/ads/reports/AdReports.h"
#include "services/links/Links.h"

void GameLinking::ToGame(const std::string& game, const std::string& adType) {
    const auto found = AppDict.find(game);
    if (found == AppDict.end()) return;
    engine::Log::Info("Opening game {}", game);
    services::Links::Open(found->second.storePage);
    Report::AppLinkClicked(found->second.AppName, false, adType);
}
