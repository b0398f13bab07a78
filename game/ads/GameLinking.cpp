/*
 * Finds advertised apps in `AppDict` and opens their store pages; the touch handler only writes to
 * the log and leaves `iOSPopupOpen` as it is.
 */
#include "game/ads/GameLinking.h"

#include "engine/core/Log.h"
#include "engine/window/Window.h"
#include "game/ads/reports/AdReports.h"
#include "services/links/Links.h"

void GameLinking::HandleTouch(float x, float y) {
    if (!iOSPopupOpen) return;
    const auto height = static_cast<float>(engine::Window::Size().y);
    engine::Log::Info("Handling touch - position is ({}, {}). Checking if that's > than {} * 0.2", x, y, height);
    // In a window 1000 pixels high, a `y` of 200 or less counts as close to the sheet.
    engine::Log::Info("{}", y > height * 0.2f ? "Closing popup" : "Click was close to popup, not closing popup");
}

void GameLinking::ToGame(const std::string& game, const std::string& adType) {
    const auto found = AppDict.find(game);
    if (found == AppDict.end()) return;
    engine::Log::Info("Opening game {}", game);
    services::Links::Open(found->second.storePage);
    Report::AppLinkClicked(found->second.AppName, false, adType);
}
