#pragma once

#include <functional>
#include <string>

/// Offers a rewarded ad to the player:
///
///     adButton->SetActive(AdOffer::IsReady());
///     AdOffer::Play("coop", [](bool isRewarded) { if (isRewarded) CoopEntries::IncreaseCoopCount(1); });
///
/// The window or scene may be gone before the ad ends. So `done` must give the reward through a rule, and must check a
/// `Ref` before it uses a screen.
namespace AdOffer {

using Done = std::function<void(bool isRewarded)>;

/// Returns whether an ad is loaded and none is playing.
bool IsReady();
bool IsPlaying();

/// Call this when the player has asked for an ad. Plays it, or tells the player if none is loaded. `done` is called
/// exactly once, and a watched ad counts for the quests. Reports name the placement, with its detail if it has one.
void Play(const char* placement, Done done, const std::string& detail = {});

/// Tells the player that the ad they were promised is gone.
void ShowAdLoadFailedPopup();

} // namespace AdOffer
