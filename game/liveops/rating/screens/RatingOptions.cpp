#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/liveops/rating/UnityRate.h"
#include "game/liveops/rating/screens/RateGame.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void QueueRatePopup() { RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), true); }
void OpenPlainRatePopup() { StandardUIController::Instance()->OpenWindow("rating/RatePopup"); }

void OpenRateMarketPanel() {
    StandardUIController::Instance()->OpenWindow("rating/PanelAppRating")->GetComponent<RateGame>()->ShowRateMarket();
}

void ResetRatingHistory() {
    engine::Log::Info("Resetting rating history..");
    UnityRate::ResetHistory();
}

constexpr testers::Details opensRatingWindow{.needs = &StandardUIController::MainMenuActive, .closes = true};
const testers::Action ratingActions[] = {{"Test Rate", "ShowRatePopup", &QueueRatePopup, opensRatingWindow},
                                         {"Test Rate", "ShowPlainRatePopup", &OpenPlainRatePopup, opensRatingWindow},
                                         {"Test Rate",
                                          "ShowRatePopupAnywhere",
                                          [] { RatingPrompt::ShowRatePopup(nullptr); },
                                          {.needs = &NbGameManager::Available, .closes = true}},
                                         {"Test Rate", "ShowRateMarket", &OpenRateMarketPanel, opensRatingWindow},
                                         {"Rate Testing", "ResetRatingHistory", &ResetRatingHistory}};

} // namespace
