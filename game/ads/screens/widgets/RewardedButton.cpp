#include "game/ads/GameAdManager.h"
#include "game/ads/reports/AdReports.h"
#include "game/economy/Rewards.h"

/// Pays a few coins for a rewarded ad that is watched while it is there. Its own button stays hidden, and no screen of
/// the players has one.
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
