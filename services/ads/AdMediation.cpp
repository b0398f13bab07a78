#include "services/ads/AdMediation.h"

#include "engine/core/Enumeration.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <array>

namespace services {
namespace {

class HouseAdMediation final : public AdMediation {
public:
    void Initialize(const std::string& sdkKey, std::vector<std::string> unitIds) override {
        if (sdkKey.empty()) return engine::Log::Warning("No ads: ads/sdkKey is missing in content/deployment.json.");
        Soon([this, unitIds = std::move(unitIds)] {
            if (!faults.error.empty()) return engine::Log::Warning("Can't start the ad mediation: {}", faults.error);
            if (std::exchange(initialized, true)) return;
            units = unitIds;
            onInitialized();
        });
    }
    bool IsInitialized() const override { return initialized; }

    void Shutdown() override {
        DestroyBanner();
        initialized = isFullScreenTaken = false;
        slots = {};
        ++generation;
    }

    void Load(AdFormat format, const std::string& unitId) override {
        if (SlotOf(format).isLoading) return;
        SlotOf(format) = {.unitId = unitId, .isLoading = true};
        Soon([this, format, unitId] {
            Slot& slot = SlotOf(format);
            if (!std::exchange(slot.isLoading, false)) return; // the banner has been destroyed in the meantime
            if (const auto error = WhyNoFill(unitId)) return onLoadFailed(InfoOf(format), *error);
            slot.isLoaded = true;
            Tell(onLoaded, "loaded", InfoOf(format));
            if (format == AdFormat::Banner) RefreshBanner();
        });
    }

    bool IsReady(AdFormat format, const std::string& unitId) const override {
        return SlotOf(format).isLoaded && SlotOf(format).unitId == unitId && !isFullScreenTaken;
    }

    void Show(AdFormat format, const std::string& unitId) override {
        const bool wasReady = IsReady(format, unitId);
        if (wasReady) SlotOf(format).isLoaded = false;
        const auto creative = wasReady && !market.displayFails ? Play(format) : std::nullopt;
        if (!creative) {
            return Soon([this, info = InfoOf(format)] {
                onDisplayFailed(info, {AdError::Code::DisplayFailed, "The ad could not be shown"});
            });
        }
        isFullScreenTaken = true;
        SlotOf(format).creativeId = *creative;
        TellSoon(onDisplayed, "displayed", format);
        TellSoon(onRevenuePaid, "revenue", format);
        if (!market.instant) return;
        if (format == AdFormat::Rewarded) TellSoon(onReward, "reward", format);
        Close(format);
    }

    void CreateBanner(const std::string& unitId, const BannerLook& look) override {
        bannerLook = look;
        Load(AdFormat::Banner, unitId);
    }
    void ShowBanner() override { WantBanner(true); }
    void HideBanner() override { WantBanner(false); }
    void DestroyBanner() override {
        SlotOf(AdFormat::Banner) = {};
        WantBanner(false);
    }
    float BannerHeightPixels() const override { return display != nullptr ? display->BannerHeightPixels() : 0; }

    std::string DebugReport() const override {
        std::string report = fmt::format("Initialized: {}\nConsent: {}\nMuted: {}", initialized, hasUserConsent, muted);
        for (const AdFormat format : {AdFormat::Banner, AdFormat::Interstitial, AdFormat::Rewarded}) {
            const Slot& slot = SlotOf(format);
            const char* state = slot.isLoaded ? "loaded" : slot.isLoading ? "loading" : "empty";
            report += fmt::format("\n{}: {}", engine::NameOf(format), state);
        }
        return report;
    }

private:
    struct Slot {
        std::string unitId, creativeId;
        bool isLoading = false, isLoaded = false;
    };
    Slot& SlotOf(AdFormat format) { return slots.at(static_cast<std::size_t>(format)); }
    const Slot& SlotOf(AdFormat format) const { return slots.at(static_cast<std::size_t>(format)); }

    AdInfo InfoOf(AdFormat format) const {
        return {.format = format,
                .unitId = SlotOf(format).unitId,
                .networkName = "House",
                .creativeId = SlotOf(format).creativeId,
                .networkPlacement = "house",
                .revenue = market.revenue};
    }

    std::optional<AdError> WhyNoFill(const std::string& unitId) const {
        if (!faults.error.empty()) return AdError{.message = faults.error};
        if (std::find(units.begin(), units.end(), unitId) == units.end()) return AdError{.message = "Unknown ad unit"};
        if (market.noFill) return AdError{AdError::Code::NoFill, "No ad for this unit"};
        return std::nullopt;
    }

    std::optional<std::string> Play(AdFormat format) {
        if (market.instant) return "Instant";
        if (display == nullptr) return std::nullopt;
        return display->Play(format, {.clicked = [this, format] { TellSoon(onClicked, "clicked", format); },
                                      .watched = [this, format] { TellSoon(onReward, "reward", format); },
                                      .closed = [this, format] { Close(format); }});
    }

    void Close(AdFormat format) {
        Soon([this, info = InfoOf(format)] {
            isFullScreenTaken = false;
            Tell(onHidden, "hidden", info);
        });
    }

    void WantBanner(bool wanted) {
        isBannerWanted = wanted;
        RefreshBanner();
    }

    void RefreshBanner() {
        Slot& banner = SlotOf(AdFormat::Banner);
        const bool shouldShow = isBannerWanted && banner.isLoaded && display != nullptr;
        if (std::exchange(isBannerShown, shouldShow) == shouldShow || display == nullptr) return;
        if (!shouldShow) return display->Stop(AdFormat::Banner);
        const auto clicked = [this] { TellSoon(onClicked, "clicked", AdFormat::Banner); };
        const auto creative = display->Play(AdFormat::Banner, {.clicked = clicked}, bannerLook);
        isBannerShown = creative.has_value();
        // A banner earns revenue once, however often it is hidden and shown.
        if (creative && std::exchange(banner.creativeId, *creative).empty())
            TellSoon(onRevenuePaid, "revenue", AdFormat::Banner);
    }

    void Tell(const engine::Event<const AdInfo&>& event, const char* what, const AdInfo& info) const {
        if (verboseLogging) engine::Log::Info("Ad mediation: {} {}", info.FormatName(), what);
        event(info);
    }
    void TellSoon(const engine::Event<const AdInfo&>& event, const char* what, AdFormat format) {
        Soon([this, &event, what, info = InfoOf(format)] { Tell(event, what, info); });
    }
    void Soon(std::function<void()> action) {
        Later([this, askedIn = generation, action = std::move(action)] {
            if (askedIn == generation) action();
        });
    }

    bool initialized = false;
    int generation = 0; // the number of shutdowns so far
    std::vector<std::string> units;
    std::array<Slot, 3> slots;
    bool isFullScreenTaken = false;
    BannerLook bannerLook;
    bool isBannerWanted = false, isBannerShown = false;
};

} // namespace

const char* AdInfo::FormatName() const {
    return format == AdFormat::Banner ? "BANNER" : format == AdFormat::Interstitial ? "INTER" : "REWARDED";
}

AdMediation& AdMediation::Instance() {
    static HouseAdMediation mediation;
    return mediation;
}

} // namespace services
