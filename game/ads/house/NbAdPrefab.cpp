/*
 * Logs and reports a view whenever the ad is enabled, and passes taps on to GameLinking with the
 * game set in the layout.
 */
#include "game/ads/house/NbAdPrefab.h"

#include "game/ads/GameLinking.h"
#include "game/ads/reports/AdReports.h"

static const engine::Registered<NbAdPrefab> registeredNbAdPrefab;

void NbAdPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("game", game);
}

void NbAdPrefab::OnEnable() {
    engine::Log::Info("Nb Ad {} started", object->name);
    Report::HouseAdViewed();
}

void NbAdPrefab::OnClick(const std::string& adType) const { GameLinking::ToGame(game, adType); }
