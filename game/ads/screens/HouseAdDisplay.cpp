/*
 * Connects the ad mediation to the house ad frames. While enabled, the component is the
 * mediation's display, and it passes each request to the frame of the matching type. Playing an ad
 * or asking for the banner height creates a missing frame, while stopping and cleaning up only
 * look for an existing one.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ads/screens/RandomNbAdPrefab.h"
#include "services/ads/AdMediation.h"

using services::AdFormat;

/// Plays our own ads. The frame for each format is created when it is first needed, and kept.
class HouseAdDisplay : public engine::Component, public services::AdDisplay {
public:
    void OnEnable() override { services::AdMediation::Instance().display = this; }
    void OnDisable() override { services::AdMediation::Instance().display = nullptr; }

    // Returns the name of the ad that was started, or nothing if the frame was busy or something
    // threw. Exceptions end here, so the mediation sees them as an ad that didn't start.
    std::optional<std::string> Play(AdFormat format, Callbacks callbacks, const services::BannerLook& look) override {
        try {
            RandomNbAdPrefab& frame = FrameOf(format);
            if (format == AdFormat::Banner) Dock(*frame.adBackdrop, look);
            return frame.StartAd(std::move(callbacks));
        } catch (...) {
            engine::Log::CurrentException("A house ad");
            // Looks the frame up without creating it, because creating it may be what failed. The
            // backdrop may already be showing by now, and would otherwise stay on the screen
            // without an ad.
            if (RandomNbAdPrefab* frame = RandomNbAdPrefab::Of(TypeOf(format))) frame->adBackdrop->SetActive(false);
            return std::nullopt;
        }
    }

    void Stop(AdFormat format) override {
        if (RandomNbAdPrefab* frame = RandomNbAdPrefab::Of(TypeOf(format))) frame->StopAd();
    }

    float BannerHeightPixels() const override {
        const RandomNbAdPrefab& frame = FrameOf(AdFormat::Banner);
        // The strip's height is in canvas units, so a height of 50 at a scale factor of 2 gives
        // 100 pixels.
        return engine::RectTransform::Of(*frame.adBackdrop).Height() * engine::Canvas::Of(*frame.object)->ScaleFactor();
    }

private:
    static RandomNbAdPrefab::NbAdType TypeOf(AdFormat format) {
        using enum RandomNbAdPrefab::NbAdType;
        return format == AdFormat::Banner ? NbBanner : format == AdFormat::Interstitial ? NbInterstitial : NbRewarded;
    }

    // A new frame enters itself in the lookup in its `OnCreate`, which is how the next call finds
    // it instead of creating another. The layout is named after the type, as in "ads/NbBanner".
    RandomNbAdPrefab& FrameOf(AdFormat format) const {
        if (RandomNbAdPrefab* frame = RandomNbAdPrefab::Of(TypeOf(format))) return *frame;
        const std::string layout = fmt::format("ads/{}", engine::NameOf(TypeOf(format)));
        return *engine::Instantiate(engine::Layout::Template(layout), object)->GetComponent<RandomNbAdPrefab>();
    }

    // Stretches the strip across the full width and keeps it just inside the edge. For a strip 100
    // high with its pivot in the middle, the offset is -50 at the top, 0 in the centre and 50 at
    // the bottom.
    static void Dock(engine::SceneObject& strip, const services::BannerLook& look) {
        using enum services::BannerPosition;
        const float height = look.position == TopCenter ? 1 : look.position == Centered ? 0.5f : 0;
        auto& rect = engine::RectTransform::Of(strip);
        rect.SetAnchors({0, height}, {1, height});
        rect.SetAnchoredPosition({0, (0.5f - height) * rect.Height()});
        strip.GetComponent<engine::Image>()->color = look.background;
    }
};

static const engine::Registered<HouseAdDisplay> registeredHouseAdDisplay;
