#include "game/ads/screens/AdOffer.h"

#include "engine/core/Log.h"
#include "game/stats/GameStatTracker.h"
#include "game/menu/shell/StandardUIController.h"

void AdOffer::Play(const char* placement, RewardedAds::Done done) {
    if (!RewardedAds::IsReady()) {
        StandardUIController::ShowGenericPopup(
            {.title = "txtMessage", .messages = {{"txtLoadingAd"}}, .okText = "txtOK"});
        return done(false);
    }
    RewardedAds::show(placement, [done = std::move(done)](bool isRewarded) {
        if (isRewarded) GameStatTracker::AdRewarded();
        else engine::Log::Warning("Reward is not available, please try next time.");
        done(isRewarded);
    });
}
