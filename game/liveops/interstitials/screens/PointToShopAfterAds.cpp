/*
 * Adds a tester action that attaches a sample offer to the ad manager's object. The base class
 * calls it with the running total of closed interstitials, and it answers with a popup whose OK
 * button opens the shop page.
 */
#include "game/ads/GameAdManager.h"
#include "game/core/settings/Experiments.h"
#include "game/core/settings/RemoteSettings.h"
#include "game/core/testers/Option.h"
#include "game/liveops/interstitials/PostInterstitialController.h"
#include "game/ui/shell/StandardUIController.h"

/// A sample for testers: shows the way to the shop after every second interstitial, until something is bought.
class PointToShopAfterAds : public PostInterstitialController {
protected:
    void CheckForDismissedInterstitialCondition(int total) override {
        // Totals 1 and 3 show nothing, 2 and 4 show the popup. The total is stored in the prefs,
        // but hasBought lasts only as long as this component.
        if (hasBought || total % 2 != 0) return;
        StandardUIController::ShowGenericPopup(
            {.title = LocText::Final("Sample offer"),
             .messages = {{LocText::Final(fmt::format("That was interstitial {}. Visit the shop?", total))}},
             .okText = "txtYes",
             .cancelText = "txtNo",
             .onOk = [] { StandardUIController::Instance()->ChangePage(StandardMenuPage::Shop); }});
    }
    void OnPurchaseSuccess(const Order&) override { hasBought = true; }
    void OnPurchaseFailed(const LocText& title, const LocText&) override {
        engine::Log::Info("The purchase after an interstitial failed: {}", title.Get());
    }

private:
    bool hasBought = false;
};

namespace {

/// Also adds this player to the experiment that the sample needs.
void AddPostInterstitialSample() {
    // Must come before OnAdSdkInit, which subscribes to nothing unless the experiment's value is
    // 1.
    Experiments::Apply({{.experiment = "Z", .stringname = "showPostInterstitialPopups"}},
                       [](const auto&) { return "1"; });
    // Running the action twice reuses the component, and OnAdSdkInit unsubscribes first, so no
    // event is handled twice.
    GameAdManager::Instance()->object->GetOrAddComponent<PointToShopAfterAds>()->OnAdSdkInit();
}

const testers::Action postInterstitialAction{
    "Ads", "AddPostInterstitialSample", &AddPostInterstitialSample, {.needs = &GameAdManager::Available}};

} // namespace
