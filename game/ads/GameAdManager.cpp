/*
 * Turns the events of a rewarded ad into one call of either the success or the failure callback.
 * `ShowRewardedVideo` keeps the callbacks once the ad is accepted, the reward event only sets
 * `shouldReward`, and the end of the ad picks the callback in `Finish`. The handlers for closing
 * and failing call the base class first, which clears `IsFullScreenAdShowing`, so a callback can
 * already ask for another ad.
 */
#include "game/ads/GameAdManager.h"

#include "game/ads/AdPrefs.h"
#include "game/ads/reports/AdReports.h"
#include "game/core/settings/Deployment.h"
#include "game/persistence/record/UserData.h"

static const engine::Registered<GameAdManager> registeredGameAdManager;

void GameAdManager::OnCreate() {
    SceneSingleton::OnCreate();
    NbGameAdManager::OnCreate();
}

AdUnits GameAdManager::ChooseAdUnits() const {
    // Until the user data is available, the player counts as someone who hasn't paid. After that,
    // `IsPurchaser` must have been set.
    const bool hasPaid = UserData::Available() && IsPurchaser();
    AdUnits units{.rewarded = Deployment::Text(hasPaid ? "ads/rewardedUnit" : "ads/rewardedUnitNonPayer")};
    if (units.rewarded.empty()) units.rewarded = Deployment::Text("ads/rewardedUnit");
    if (AdPrefs::useSampleAdUnits) {
        units.banner = Deployment::Text("ads/sampleUnits/banner");
        units.interstitial = Deployment::Text("ads/sampleUnits/interstitial");
    }
    return units;
}

bool GameAdManager::IsRewardedAdReady() {
    return Available() && !Instance()->IsFullScreenAdShowing && Instance()->IsRewardedLoaded();
}

bool GameAdManager::ShowRewardedVideo(std::function<void()> success, std::function<void()> fail,
                                      const PlayerStat& info) {
    if (IsFullScreenAdShowing) return false;
    if (!IsRewardedLoaded()) {
        Report::RewardedAdUnavailable(info);
        return false;
    }
    if (showLoadedRewarded(&info) != AdCheckResult::ShowAds) return false;
    // A refused request never gets here, so it leaves the flags and callbacks of the previous ad
    // alone. The order requires that no hook of the ad runs inside `showLoadedRewarded`.
    shouldReward = wasLost = false;
    rewardedAdSuccess = std::move(success);
    rewardedAdFail = std::move(fail);
    return true;
}

void GameAdManager::RemovedRewardedVideoCallbacks() { rewardedAdSuccess = rewardedAdFail = nullptr; }

void GameAdManager::OnRewardedVideoReceivedReward() {
    NbGameAdManager::OnRewardedVideoReceivedReward();
    shouldReward = true;
}

void GameAdManager::OnRewardedVideoDismissed() {
    NbGameAdManager::OnRewardedVideoDismissed();
    Finish(shouldReward);
}

void GameAdManager::OnRewardedAdFailedToDisplay() {
    NbGameAdManager::OnRewardedAdFailedToDisplay();
    wasLost = true;
    Finish(false);
}

void GameAdManager::OnAppQuit() {
    // The flag stays set after a normal close, but `Finish` has emptied the callbacks by then, so
    // nothing is paid twice.
    if (shouldReward) Finish(true);
}

void GameAdManager::Finish(bool isRewarded) {
    // The callback is moved out and both members are cleared before the call. If they were cleared
    // afterwards, a callback that starts another ad would lose the new callbacks.
    const std::function<void()> callback = std::move(isRewarded ? rewardedAdSuccess : rewardedAdFail);
    RemovedRewardedVideoCallbacks();
    try {
        if (callback) callback();
    } catch (...) { // the caller still has to load the next ad
        engine::Log::CurrentException("The end of a rewarded ad");
    }
}
