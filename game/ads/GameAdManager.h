#pragma once

#include "game/ads/NbGameAdManager.h"
#include "game/core/singletons/SceneSingleton.h"

/// The game's ads: rewarded ones only, which the player asks for. It lives for the whole run, so an ad pays even when
/// the screen that offered it is gone.
class GameAdManager : public SceneSingleton<GameAdManager, NbGameAdManager> {
public:
    inline static bool (*IsPurchaser)() = nullptr; ///< He has paid before, as the shop knows.

    /// An ad is loaded, and none is playing.
    static bool IsRewardedAdReady();

    /// False when no ad is loaded or one is playing; neither callback runs then. Otherwise exactly one runs, once:
    /// `success` when the ad closes after it was watched to its end, `fail` when it closes earlier or can't be shown.
    bool ShowRewardedVideo(std::function<void()> success, std::function<void()> fail, const PlayerStat& info);
    /// The ad that is playing will call nobody.
    void RemovedRewardedVideoCallbacks();

    /// The last ad failed because it couldn't be shown, not because the player left it.
    bool WasLastAdLost() const { return wasLost; }

    void OnRewardedVideoReceivedReward() override;
    void OnRewardedVideoDismissed() override;
    void OnRewardedAdFailedToDisplay() override;
    int GetGameProgress() const override { return -1; }

    void OnCreate() override;

protected:
    AdUnits ChooseAdUnits() const override;

private:
    void Finish(bool isRewarded);

    std::function<void()> rewardedAdSuccess, rewardedAdFail;
    bool shouldReward = false, wasLost = false;
};
