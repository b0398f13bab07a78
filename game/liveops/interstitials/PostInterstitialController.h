#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

struct Order;

/// Base class for showing an offer after an interstitial. It counts the interstitials that the player has closed, and
/// is told about purchases. Players don't see any interstitials, so only testers use it.
class PostInterstitialController : public SceneSingleton<PostInterstitialController> {
public:
    enum class PostInterstitialPopups {
        InterstitialSkipButtonPopUp = 1,
        PremiumUserIAPPopup = 2,
        PointToIAPScreenPopup = 3,
        OpenShopPopup = 4,
        PremiumUserIAPForThisGameOnlyPopup = 5
    };

    static bool CanShowPostInterstitialPopups();
    static int totalInterstitialsWatched();

    /// Subscribes to closed interstitials and purchases, if the player sees ads and is in the experiment.
    void OnAdSdkInit();

    void OnCreate() override;
    void OnDisable() override;

protected:
    virtual void CheckForDismissedInterstitialCondition(int totalInterstitialsWatched) = 0;
    virtual void OnPurchaseSuccess(const Order& order) = 0;
    virtual void OnPurchaseFailed(const LocText& title, const LocText& message) = 0;

private:
    void OnInterstitialDismissed();
};
