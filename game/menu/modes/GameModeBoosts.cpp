#include "game/ads/screens/AdOffer.h"
#include "game/battle/match/stakes/Boosts.h"
#include "game/conditions/StandardUIConditions.h"
#include "game/core/NbGameManager.h"
#include "game/persistence/record/UserData.h"
#include "game/ui/shell/StandardUIController.h"

/// Offers an ad that boosts a duel.
class GameModeBoosts : public engine::Component {
public:
    static constexpr int MIN_BOOST_ARENA = 2;
    static constexpr auto mode = Boosts::BoostMode::PVP; ///< This button doesn't boost co-op matches.

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("pvpBoostButton", pvpBoostButton)("boostRewardsSprite", boostRewardsSprite);
        f.Method("ShowBoostPopup", this, &GameModeBoosts::ShowBoostPopup);
    }

    void OnUpdate() override {
        const bool isOffered = ShouldShowButton();
        if (isOffered == pvpBoostButton->IsActive()) return;
        pvpBoostButton->SetActive(isOffered);
        Boosts::isBoostAvailable = isOffered || Boosts::GetGameModeBoosted(mode);
    }

private:
    bool ShouldShowButton() const {
        return AdOffer::IsReady() && !showingAd && !StandardUIConditions::TutorialActive() &&
               UserData::Instance()->Arena() >= MIN_BOOST_ARENA && !Boosts::GetGameModeBoosted(mode);
    }

    void ShowBoostPopup() {
        if (!NbGameManager::ConnectionCheck()) return;
        if (!ShouldShowButton()) return AdOffer::ShowAdLoadFailedPopup();
        StandardUIController::ShowGenericPopup({.title = "PVPBoost",
                                                .messages = {{"BoostMessage", boostRewardsSprite}},
                                                .okText = "txtBoost",
                                                .onOk =
                                                    [self = engine::Ref<GameModeBoosts>(this)] {
                                                        if (self) self->StartBoostRewarded();
                                                    },
                                                .okAdIcon = true,
                                                .showExitButton = true});
    }

    void StartBoostRewarded() {
        showingAd = true;
        AdOffer::Play("boosted", [self = engine::Ref<GameModeBoosts>(this)](bool isRewarded) {
            if (isRewarded) {
                Boosts::Boost(mode);
                Boosts::isBoostAvailable = true;
            }
            if (self) self->showingAd = false;
        });
    }

    engine::Ref<engine::SceneObject> pvpBoostButton;
    engine::Picture boostRewardsSprite;
    bool showingAd = false;
};

static const engine::Registered<GameModeBoosts> registeredGameModeBoosts;
