/*
 * Switches the ad banner on and off together with the object that carries the component. One pair
 * of flags decides about showing it and another about keeping it afterwards, and both are matched
 * against the kind of device. If the ad manager isn't available, enabling and disabling leave the
 * banner alone.
 */
#include "game/ads/GameAdManager.h"
#include "game/device/DeviceInfo.h"

/// Shows the banner while its screen is open, on phones, tablets or both.
class ShowBannerWhenEnable : public engine::Component {
public:
    bool showBannerWhenEnabledOnPhone = false, showBannerWhenEnabledOnTablet = false;
    bool keepBannerShownAfterCloseOnPhone = false, keepBannerShownAfterCloseOnTablet = false;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("showBannerWhenEnabledOnPhone", showBannerWhenEnabledOnPhone);
        f("showBannerWhenEnabledOnTablet", showBannerWhenEnabledOnTablet);
        f("keepBannerShownAfterCloseOnPhone", keepBannerShownAfterCloseOnPhone);
        f("keepBannerShownAfterCloseOnTablet", keepBannerShownAfterCloseOnTablet);
    }

    void OnEnable() override {
        if (GameAdManager::Available() && OnThisDevice(showBannerWhenEnabledOnPhone, showBannerWhenEnabledOnTablet))
            GameAdManager::Instance()->HideBanner(false);
    }

    // The keep flags work independently of the show flags. A phone with
    // `keepBannerShownAfterCloseOnPhone` set gets `HideBanner(false)` here, and a device without a
    // matching flag gets `HideBanner(true)`.
    void OnDisable() override {
        const bool keep = OnThisDevice(keepBannerShownAfterCloseOnPhone, keepBannerShownAfterCloseOnTablet);
        if (GameAdManager::Available()) GameAdManager::Instance()->HideBanner(!keep);
    }

private:
    static bool OnThisDevice(bool onPhone, bool onTablet) {
        return (onPhone && DeviceInfo::IsDevicePhone()) || (onTablet && DeviceInfo::IsDeviceTablet());
    }
};

static const engine::Registered<ShowBannerWhenEnable> registeredShowBannerWhenEnable;
