#pragma once

#include "game/core/singletons/SceneSingleton.h"
#include "game/core/texts/LocText.h"

struct Order;

/// A base for following a closed interstitial with an offer. It counts them over the life of the installation, and
/// hears what is bought meanwhile. Players see no interstitials, so only testers have one.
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

    /// Begins to listen, for a player who sees ads and is in the experiment. The ads call it when they wake up.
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
