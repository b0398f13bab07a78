/*
 * Counts closed interstitials in a stored pref and hands each new total to the subclass, together
 * with purchase results. OnCreate waits for the ad manager's wake-up, OnAdSdkInit then subscribes
 * to the other three events if its conditions hold, and OnDisable removes those three again.
 */
#include "game/liveops/interstitials/PostInterstitialController.h"

#include "game/ads/GameAdManager.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/prefs/Pref.h"
#include "game/shop/purchases/Purchaser.h"

static constexpr Pref<int> interstitialsWatched{"totalInterstitialsWatched"};

bool PostInterstitialController::CanShowPostInterstitialPopups() {
    return NbGameManager::Available() && NbGameManager::GetExperimentValue("showPostInterstitialPopups") == 1;
}

int PostInterstitialController::totalInterstitialsWatched() { return interstitialsWatched; }

void PostInterstitialController::OnCreate() {
    SceneSingleton::OnCreate();
    NbGameAdManager::onWakeUp.Subscribe(this, &PostInterstitialController::OnAdSdkInit);
}

void PostInterstitialController::OnAdSdkInit() {
    if (!GameAdManager::Available() || !NbGameManager::showAds || !CanShowPostInterstitialPopups()) return;
    OnDisable(); // in case it is already subscribed
    GameAdManager::Instance()->OnInterstitialDismissedCallback.Subscribe(
        this, &PostInterstitialController::OnInterstitialDismissed);
    Purchaser::onItemPurchased.Subscribe(this, &PostInterstitialController::OnPurchaseSuccess);
    Purchaser::onPurchaseFailed.Subscribe(this, &PostInterstitialController::OnPurchaseFailed);
}

// Also runs before each subscription, so it must work when nothing is subscribed yet and when the
// ad manager is missing.
void PostInterstitialController::OnDisable() {
    if (GameAdManager::Available()) GameAdManager::Instance()->OnInterstitialDismissedCallback.Unsubscribe(this);
    Purchaser::onItemPurchased.Unsubscribe(this);
    Purchaser::onPurchaseFailed.Unsubscribe(this);
}

void PostInterstitialController::OnInterstitialDismissed() {
    // The count is raised before the subclass decides, so it includes the interstitial that was
    // just closed.
    CheckForDismissedInterstitialCondition(NbPrefs::Increment<std::int32_t>(interstitialsWatched.key));
}
