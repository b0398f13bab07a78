/*
 * Stands between the screens that offer a rewarded ad and the ad manager. A request ends in one of
 * four ways: it is refused because an ad is already playing, the ad is watched, the ad fails, or
 * no ad could be started. Each way passes its result to the caller's `done`, and the last one also
 * explains itself in a popup.
 */
#include "game/ads/screens/AdOffer.h"

#include "engine/core/Log.h"
#include "engine/scene/Scene.h"
#include "game/ads/GameAdManager.h"
#include "game/ads/reports/AdReports.h"
#include "game/analytics/PlayerStat.h"
#include "game/stats/GameStatTracker.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

/// Uses the popup of whichever scene is open, because ads are also offered after a match.
void TellAboutAd(const char* title, const char* message) {
    // If the scene has neither the standard UI nor a generic popup, the message is dropped
    // silently.
    PopupContent content{.title = title, .messages = {{message}}, .okText = "txtOK"};
    if (StandardUIController::Available()) StandardUIController::ShowGenericPopup(std::move(content));
    else if (auto* popup = engine::SceneManager::FindFirst<GenericPopup>(true)) popup->Show(std::move(content));
}

} // namespace

bool AdOffer::IsPlaying() { return GameAdManager::Available() && GameAdManager::Instance()->IsFullScreenAdShowing; }

bool AdOffer::IsReady() { return GameAdManager::IsRewardedAdReady(); }

void AdOffer::Play(const char* placement, Done done, const std::string& detail) {
    if (IsPlaying()) return done(false); // a second tap
    // Both callbacks hold their own copy of `done`, since the ad ends long after this function has
    // returned and the fallback below may need it too.
    const auto watched = [done] {
        done(true);
        GameStatTracker::AdRewarded();
    };
    const auto failed = [done] {
        engine::Log::Warning("Reward is not available, please try next time.");
        done(false);
        if (GameAdManager::Instance()->WasLastAdLost()) ShowAdLoadFailedPopup();
    };
    // Returning early leaves `done` to the callbacks. This keeps to one call only if
    // `ShowRewardedVideo` calls neither of them when it returns false.
    if (GameAdManager::Available() &&
        GameAdManager::Instance()->ShowRewardedVideo(watched, failed, Report::RewardedAdSource(placement, detail)))
        return;
    TellAboutAd("txtMessage", "txtLoadingAd");
    done(false);
}

void AdOffer::ShowAdLoadFailedPopup() { TellAboutAd("txtWhoops", "txtLostAd"); }
