// Lets the menu ask for a rating after a match that the player enjoyed.

#include "game/battle/screens/results/PostGameUIController.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/liveops/rating/screens/RatingPrompt.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void AskInTheMenu() { RatingPrompt::checkRateOnReturnToMenu = true; }
const engine::PermanentSubscription hearsOfPleasingMatches(TDCore::PostGameUIController::onPleasingMatch,
                                                           &AskInTheMenu);

void CheckRateDialog() {
    if (RatingPrompt::checkRateOnReturnToMenu)
        RatingPrompt::ShowRateDialog(StandardUIController::Instance()->ContentContainer(), false);
}

const StartupCheck rateCheck{StartupCheck::Step::RateDialog, &CheckRateDialog};

} // namespace
