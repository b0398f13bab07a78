// Shows testers the status of the ads, above the running game.

#include "game/ads/AdPrefs.h"
#include "game/ads/AdStatusTexts.h"
#include "game/core/testers/Overlay.h"
#include "game/persistence/prefs/PrefOption.h"

#include <fmt/core.h>

namespace {

constexpr Pref<bool> showsAdEventGui{"ShowAdEventGui"};

// Both id lines show the same word, since it only tells whether sample ad units are switched on.
std::string ListAdStatus() {
    const char* units = AdPrefs::useSampleAdUnits ? "sample" : "none";
    return fmt::format(
        "<color=#FFEB04>SDK : {}\nB : {}\nI : {}\nR : {}\nCanShowAdsStatus : {}\nB id : {}\nI id : {}</color>",
        AdStatusTexts::sdkStatus, AdStatusTexts::bannerStatus, AdStatusTexts::interstitialStatus,
        AdStatusTexts::rewardedStatus, AdStatusTexts::canShowAdsStatus, units, units);
}

const testers::PrefOption adEventGuiOption{"Ads", showsAdEventGui.key, false};
// The option above and this overlay share one pref, so switching the option shows or hides the
// text.
const testers::Overlay adEventOverlay{"AdEventGUIPrinter", [] { return showsAdEventGui.Get(); }, &ListAdStatus};

} // namespace
