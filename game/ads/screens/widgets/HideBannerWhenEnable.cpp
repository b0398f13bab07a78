/*
 * Keeps the banner hidden for as long as the component is enabled. It hides the banner at once,
 * and again whenever one is loaded or shown or the screen turns, if the current orientation asks
 * for it. Disabling it ends the subscriptions and settles whether the banner stays hidden.
 */
#include "game/ads/GameAdManager.h"
#include "game/device/DeviceInfo.h"
#include "game/ui/layout/ScreenOrientationSwitcher.h"

/// Hides the banner while its screen is open, even if one is loaded or shown in the meantime.
class HideBannerWhenEnable : public engine::Component {
public:
    bool HideBannerInLandScape = true, HideBannerInPortrait = true;
    bool keepBannerHidingAfterCloseOnPhone = false, keepBannerHidingAfterCloseOnTablet = false;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("HideBannerInLandScape", HideBannerInLandScape)("HideBannerInPortrait", HideBannerInPortrait);
        f("keepBannerHidingAfterCloseOnPhone", keepBannerHidingAfterCloseOnPhone);
        f("keepBannerHidingAfterCloseOnTablet", keepBannerHidingAfterCloseOnTablet);
    }

    void OnEnable() override {
        if (!GameAdManager::Available()) return;
        // The callbacks only tell of later changes, so a banner that is already up must be handled
        // here.
        CheckToHideBanner();
        GameAdManager& ads = *GameAdManager::Instance();
        ads.OnBannerLoadedCallback.Subscribe(this, &HideBannerWhenEnable::CheckToHideBanner);
        ads.OnBannerShownCallback.Subscribe(this, &HideBannerWhenEnable::CheckToHideBanner);
        ScreenOrientationSwitcher::OnOrientationChange.Subscribe(this, [this](bool) { CheckToHideBanner(); });
    }

    void OnDisable() override {
        // Comes before the check, because this subscription doesn't depend on the ad manager and
        // must end even if the manager is gone.
        ScreenOrientationSwitcher::OnOrientationChange.Unsubscribe(this);
        if (!GameAdManager::Available()) return;
        GameAdManager& ads = *GameAdManager::Instance();
        ads.OnBannerLoadedCallback.Unsubscribe(this);
        ads.OnBannerShownCallback.Unsubscribe(this);
        // Passes false unless the flag for this kind of device is set, so by default closing the
        // screen lifts the hiding.
        ads.HideBanner((keepBannerHidingAfterCloseOnPhone && DeviceInfo::IsDevicePhone()) ||
                       (keepBannerHidingAfterCloseOnTablet && DeviceInfo::IsDeviceTablet()));
    }

private:
    // Only ever hides. Turning to an orientation that allows the banner doesn't bring it back,
    // which is left to `OnDisable`.
    void CheckToHideBanner() {
        if (ScreenOrientationSwitcher::isVertical ? HideBannerInPortrait : HideBannerInLandScape)
            GameAdManager::Instance()->HideBanner(true);
    }
};

static const engine::Registered<HideBannerWhenEnable> registeredHideBannerWhenEnable;
