/*
 * Runs one house ad at a time in a frame that outlives its ads. `StartAd` picks a layout, creates
 * the ad and keeps the callbacks. `OnUpdate` then moves the time forward, for the ad's own
 * animation and for the rewarded countdown. The close button, the back key, the end of the
 * countdown and outside calls all finish in `StopAd`, which reports the closing once.
 */
#include "game/ads/screens/RandomNbAdPrefab.h"

#include "engine/core/Random.h"
#include "engine/input/Input.h"
#include "engine/ui/widgets/Button.h"
#include "engine/ui/widgets/Slider.h"
#include "game/ads/house/NbAdPrefab.h"
#include "game/device/FrameRateController.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/popups/NativeDialog.h"

static const engine::Registered<RandomNbAdPrefab> registeredRandomNbAdPrefab;

void RandomNbAdPrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("type", type)("ads", ads)("adBackdrop", adBackdrop)("hostCanvas", hostCanvas)("closeButton", closeButton);
    f("timerText", timerText)("timerBar", timerBar)("rewardedCloseButtonTimeSeconds", rewardedCloseButtonTimeSeconds);
    f("rewardedFullDurationSeconds", rewardedFullDurationSeconds);
    f.Method("StopAd", this, &RandomNbAdPrefab::StopAd).Method("OnClick", this, &RandomNbAdPrefab::OnClick);
}

void RandomNbAdPrefab::OnCreate() {
    // The first frame of a type stays, and a later one removes itself before it can replace the
    // entry or subscribe to input.
    if (Of(type) != nullptr) {
        engine::Log::Info("{} already running, destroying this one", engine::NameOf(type));
        return engine::Destroy(object);
    }
    AdInstances[type] = this;
    // Handles the back key as soon as it is pressed, before any window beneath the ad can.
    if (type != NbAdType::NbBanner) engine::Input::onEvent.Subscribe(this, &RandomNbAdPrefab::CloseOnBackKey);
}

std::optional<std::string> RandomNbAdPrefab::StartAd(services::AdDisplay::Callbacks newCallbacks) {
    if (currentAd) {
        engine::Log::Error("a nb ad of type {} already has a currentAd running named {}", engine::NameOf(type),
                           currentAd->object->name);
        return std::nullopt;
    }
    // Avoid playing the same ad twice in a row.
    const int count = static_cast<int>(ads.size());
    // A step from 1 to `count` - 1 can't come back to the same ad. With 3 ads and `lastAd` 1,
    // steps 1 and 2 lead to 2 and 0. The first time, `lastAd` is -1, and a step up to `count`
    // makes every ad possible.
    const int step = engine::Random::Decoration().Range(1, lastAd < 0 ? count + 1 : count);
    lastAd = (lastAd + step) % count;
    const engine::SceneObject& layout = *ads.at(static_cast<std::size_t>(lastAd));

    adBackdrop->SetActive(true);
    currentAd = engine::Instantiate(layout, hostCanvas.Get())->GetComponent<NbAdPrefab>();
    callbacks = std::move(newCallbacks);
    secondsShown = 0;
    // No whole second equals -1, so the first countdown always fills in the text and sets the
    // button.
    shownCount = -1;
    rewardGiven = false;
    // Sets the timer at once, so that the texts of the previous ad aren't seen until the next
    // update.
    if (type == NbAdType::NbRewarded) RewardedAdCountdown();
    return layout.name;
}

void RandomNbAdPrefab::OnUpdate() {
    if (!currentAd || isPaused || type == NbAdType::NbBanner) return;
    FrameRateController::TrackedAction(); // watching an ad isn't idling
    // Unscaled time keeps the ad running even if the game beneath it has slowed or stopped its
    // clock.
    secondsShown += engine::Time::UnscaledDelta();
    currentAd->onTime(secondsShown);
    // Comes after `onTime`, because the countdown may stop the ad, and then `currentAd` can't be
    // used any more.
    if (type == NbAdType::NbRewarded) RewardedAdCountdown();
}

// With the default 5 and 15 seconds, the text counts "skip in" from 5 to 1, then "reward in" from
// 10 to 1. The reward comes at 15, and the ad closes by itself at 16.
void RandomNbAdPrefab::RewardedAdCountdown() {
    if (!rewardGiven && secondsShown >= rewardedFullDurationSeconds) {
        // Set before the callback, so that the reward is given once per ad.
        rewardGiven = true;
        engine::Log::Info("RandomNbAdPrefab: Full ad watched, giving reward");
        if (callbacks.watched) callbacks.watched();
    }
    if (secondsShown >= rewardedFullDurationSeconds + secondsAfterReward) return StopAd();

    if (timerBar) timerBar->SetValue(static_cast<float>(secondsShown / rewardedFullDurationSeconds));
    const int whole = static_cast<int>(secondsShown);
    // The bar moves with every update, but the button and the text change only when a new whole
    // second begins.
    if (std::exchange(shownCount, whole) == whole) return;
    const bool mayLeave = whole >= rewardedCloseButtonTimeSeconds;
    closeButton->SetInteractable(mayLeave);
    if (!timerText) return;
    if (rewardGiven) timerText->Show("txtAdRewardReceived");
    else if (mayLeave) timerText->Show({"txtAdRewardIn", {std::to_string(rewardedFullDurationSeconds - whole)}});
    else timerText->Show({"txtAdSkipIn", {std::to_string(rewardedCloseButtonTimeSeconds - whole)}});
}

void RandomNbAdPrefab::CloseOnBackKey(const engine::WindowEvent&) {
    // Consuming the press comes last, so that without an ad, or under a native dialog, the key is
    // left for others.
    if (currentAd && NativeDialog::Current() == nullptr && engine::Input::ConsumeBackPress()) StopAd();
}

void RandomNbAdPrefab::StopAd() {
    if (!currentAd) return;
    engine::Destroy(currentAd->object);
    adBackdrop->SetActive(false);
    if (type == NbAdType::NbInterstitial)
        engine::Log::Info("It took the user {:.1f} seconds to close the ad", secondsShown);
    if (type == NbAdType::NbRewarded && !rewardGiven)
        engine::Log::Info("RandomNbAdPrefab: Ad closed early, no reward given");
    // The callbacks are emptied before `closed` runs, so it may start the next ad in this frame
    // without losing that ad's callbacks.
    if (const auto closed = std::exchange(callbacks, {}).closed) closed();
}

// Reports the click to the ad and to the caller, but leaves the ad open and its countdown running.
void RandomNbAdPrefab::OnClick() {
    if (!currentAd) return;
    engine::Log::Info("NbAdPrefab Ad clicked");
    currentAd->OnClick(std::string(engine::NameOf(type)));
    if (callbacks.clicked) callbacks.clicked();
}
