#pragma once

#include "game/ads/NbGameAdManager.h"
#include "game/core/singletons/SceneSingleton.h"

/// The game's ads. Players only get rewarded ones, which they ask for. This object exists for the whole run, so players
/// get their reward even if the screen that offered the ad is gone.
class GameAdManager : public SceneSingleton<GameAdManager, NbGameAdManager> {
public:
    inline static bool (*IsPurchaser)() = nullptr; ///< Returns whether the player has paid before. Set by the shop.

    /// Returns whether an ad is loaded and none is playing.
    static bool IsRewardedAdReady();

    /// Shows a rewarded ad. Returns false, and calls neither callback, if this isn't possible now, for example because
    /// no ad is loaded or one is playing. Otherwise exactly one callback is called, once: `success` when the ad closes
    /// after it was watched to its end, `fail` if it closes earlier or can't be displayed.
    bool ShowRewardedVideo(std::function<void()> success, std::function<void()> fail, const PlayerStat& info);
    /// Removes the callbacks that were passed to `ShowRewardedVideo`.
    void RemovedRewardedVideoCallbacks();

    /// Returns whether the last ad failed because it couldn't be shown, and not because the player closed it.
    bool WasLastAdLost() const { return wasLost; }

    void OnRewardedVideoReceivedReward() override;
    void OnRewardedVideoDismissed() override;
    void OnRewardedAdFailedToDisplay() override;
    int GetGameProgress() const override { return -1; }

    void OnCreate() override;
    /// Pays for an ad that was watched, because the screen says so before the ad closes.
    void OnAppQuit() override;

protected:
    AdUnits ChooseAdUnits() const override;

private:
    void Finish(bool isRewarded);

    std::function<void()> rewardedAdSuccess, rewardedAdFail;
    bool shouldReward = false, wasLost = false;
};
