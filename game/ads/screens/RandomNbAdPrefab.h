#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"
#include "services/ads/AdDisplay.h"

#include <map>

class LocalizedTMPro;
class NbAdPrefab;
namespace engine {
class Button;
class Slider;
struct WindowEvent;
} // namespace engine

/// A frame on the screen that plays house ads of one type, above every scene. A rewarded ad counts down. The player can
/// leave it with its button after a few seconds, or with the back key at any time.
class RandomNbAdPrefab : public engine::Component {
public:
    enum class NbAdType { NbBanner = 0, NbInterstitial = 1, NbRewarded = 2 };

    NbAdType type = NbAdType::NbRewarded;
    int rewardedCloseButtonTimeSeconds = 5;
    int rewardedFullDurationSeconds = 15;
    static constexpr double secondsAfterReward = 1; ///< From the reward until the ad closes by itself.

    /// Returns the frame for this type, or nullptr.
    static RandomNbAdPrefab* Of(NbAdType type) { return AdInstances[type].Get(); }

    /// Plays one of the frame's ads and returns its name. Returns nothing if one is already running.
    std::optional<std::string> StartAd(services::AdDisplay::Callbacks callbacks);
    void StopAd();
    void OnClick();

    engine::Ref<engine::SceneObject> adBackdrop; ///< Contains everything that is visible while an ad runs.

    void Describe(engine::Fields& f) override;
    void OnCreate() override;
    void OnUpdate() override;
    void OnAppPause(bool paused) override { isPaused = paused; }

private:
    void CloseOnBackKey(const engine::WindowEvent&);
    void RewardedAdCountdown();

    inline static std::map<NbAdType, engine::Ref<RandomNbAdPrefab>> AdInstances;

    std::vector<engine::TemplateName> ads;
    engine::Ref<engine::SceneObject> hostCanvas;
    engine::Ref<engine::Button> closeButton;
    engine::Ref<LocalizedTMPro> timerText;
    engine::Ref<engine::Slider> timerBar;

    engine::Ref<NbAdPrefab> currentAd;
    services::AdDisplay::Callbacks callbacks;
    int lastAd = -1;
    double secondsShown = 0;
    int shownCount = -1; ///< The whole seconds that had passed when the timer last changed.
    bool rewardGiven = false, isPaused = false;
};
