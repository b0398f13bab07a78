#include "game/ads/GameAdManager.h"
#include "game/ads/reports/AdReports.h"
#include "game/economy/Rewards.h"

/// Gives a few coins for every rewarded ad that is watched while this component exists. Its own button stays hidden,
/// and none of the players' screens contains it.
class RewardedButton : public engine::Component {
public:
    static constexpr int coins = 50;

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("rewardedButton", rewardedButton);
    }

    void OnStart() override {
        rewardedButton->SetActive(false);
        if (!GameAdManager::Available()) return;
        GameAdManager& ads = *GameAdManager::Instance();
        ads.OnRewardedVideoRewardGivenCallback.Subscribe(this, [this] { shouldReward = true; });
        ads.OnRewardedVideoDismissedCallback.Subscribe(this, [this] { shouldReward ? w2eSuccess() : w2eFailed(); });
        ads.OnRewardedAdFailedToDisplayCallback.Subscribe(this, &RewardedButton::w2eFailed);
    }

private:
    void w2eSuccess() {
        engine::Log::Info("w2e success");
        shouldReward = false;
        Rewards::GrantSilently({RewardLine::Coins(coins)});
        Report::RewardedCoinsGranted(coins);
    }
    void w2eFailed() { engine::Log::Info("w2e failed"); }

    engine::Ref<engine::SceneObject> rewardedButton;
    bool shouldReward = false;
};

static const engine::Registered<RewardedButton> registeredRewardedButton;
