#pragma once

#include <functional>
#include <string>

/// How a feature offers a rewarded ad:
///
///     adButton->SetActive(AdOffer::IsReady());
///     AdOffer::Play("speed_up_chest", [slot](bool isRewarded) { if (isRewarded) ChestSlots::SpeedUp(slot); });
///
/// An ad takes 15 seconds and outlives windows and scenes. So `done` pays through a rule, and reaches a screen only by
/// a `Ref` that it tests.
namespace AdOffer {

using Done = std::function<void(bool isRewarded)>;

/// An ad is loaded, and none is playing.
bool IsReady();
bool IsPlaying();

/// The player has asked for an ad: plays it, or tells him that there is none. `done` is called exactly once, and a
/// watched ad counts for the quests. Reports name the placement, with its detail if it has one.
void Play(const char* placement, Done done, const std::string& detail = {});

/// Tells the player that the ad which he was promised is gone.
void ShowAdLoadFailedPopup();

} // namespace AdOffer
