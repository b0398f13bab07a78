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

/// The frame in which house ads of one type play, above every scene. A rewarded one counts down, and lets the player
/// leave by its button after a few seconds, by the back key at any time.
class RandomNbAdPrefab : public engine::Component {
public:
    enum class NbAdType { NbBanner = 0, NbInterstitial = 1, NbRewarded = 2 };

    NbAdType type = NbAdType::NbRewarded;
    int rewardedCloseButtonTimeSeconds = 5;
    int rewardedFullDurationSeconds = 15;
    static constexpr double secondsAfterReward = 1; ///< Then it closes by itself.

    /// The one of this type, or none.
    static RandomNbAdPrefab* Of(NbAdType type) { return AdInstances[type].Get(); }

    /// Plays one of its ads. Answers its name; none while another one runs.
    std::optional<std::string> StartAd(services::AdDisplay::Callbacks callbacks);
    void StopAd();
    void OnClick();

    engine::Ref<engine::SceneObject> adBackdrop; ///< Holds all that is seen while an ad runs.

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
    int shownCount = -1; ///< The whole seconds that the timer was last written for.
    bool rewardGiven = false, isPaused = false;
};
