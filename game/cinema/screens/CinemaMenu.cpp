// Checks for a new path when the menu opens and when the countdown ends. Also provides the cinema's badges.

#include "game/cinema/AdCinema.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/StartupCheck.h"
#include "game/core/time/Calendar.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/badges/BadgeSource.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

/// Checks for a new path only at the moment when the countdown ends. Later checks could replace a finished path while
/// the player still looks at the prizes that they missed.
void CheckWhenCountdownEnds() {
    static bool wasWaiting = false;
    const bool isWaiting = UserData::Available() && NbGameManager::GetUtcNow() < AdCinema::NextReset();
    if (std::exchange(wasWaiting, isWaiting) && !isWaiting && StandardUIController::MainMenuActive())
        AdCinema::CheckForNewPath();
}

int CountUntouchedPaths() { return !AdCinema::ProgressOver() && AdCinema::GetCurrentPathIndex() == 0 ? 1 : 0; }

const StartupCheck cinemaCheck{StartupCheck::Step::AdCinema, &AdCinema::CheckForNewPath};
const engine::PermanentSubscription watchesCinemaCountdown(Calendar::onSecond, &CheckWhenCountdownEnds);

const BadgeSource cinemaPrizeBadge("Cinema", BadgeKind::Claim, &AdCinema::ClaimableCount, AdCinema::onEntriesUpdated);
const BadgeSource cinemaNewsBadge("Cinema", BadgeKind::News, &CountUntouchedPaths, AdCinema::onEntriesUpdated);

} // namespace
