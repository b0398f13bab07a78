#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "game/battle/match/MatchResult.h"

class LocalizedTMPro;

namespace engine {
class Slider;
}

namespace TDCore {

class MatchRewards;
class SideResult;

/// The screen after a match: who won and why, how the cards did, what the player gets, and what they can do next.
class PostGameUIController : public engine::Component {
public:
    void MultiplayerGameOver(MatchResult result);
    /// Raised after a match that counts, if the player has won or has got far in co-op.
    inline static engine::Event<> onPleasingMatch;

    void ShowMainMenu();
    /// Starts a match against the same opponent.
    void StartRematch();
    /// Starts another match, with a new opponent or partner.
    void StartNewRound();
    /// Returns to the menu, which then starts the second tutorial match.
    void StartTutorial2();
    /// Plays an ad, after which the win brings more trophies, coins and gems.
    void BoostButtonClicked();

    void Describe(engine::Fields& f) override;

private:
    void ShowHeader();
    void ShowTrophies();
    void ShowMVP();
    void ShowPraise();
    engine::Routine WarnAboutFullDisk();
    void ShowOptions();
    bool MayBoost() const;
    void OnAdDone(bool isRewarded);

    engine::Ref<engine::Image> ribbon, mvpIcon;
    engine::Ref<LocalizedTMPro> resultHeader, reasonText, adviceText, vsText, arenaText, mvpCardName, mvpPlayerName;
    engine::Ref<engine::Label> mvpDamageOutput;
    engine::Ref<SideResult> player, opponent;
    engine::Ref<MatchRewards> rewards;
    engine::Ref<engine::SceneObject> rays, mvpContainer, advicePanel;
    engine::Ref<engine::Slider> trophyProgress;
    engine::Ref<engine::SceneObject> trophyParticles;
    engine::Ref<engine::SceneObject> postGameOptions, standardOkButton, rematchButtonContainer, rematchButton,
        BoostButton;

    engine::Ref<engine::SceneObject> canvasMultiplayer, canvasMultiplayerTutorial, praise, continueHand;
    std::vector<engine::Ref<engine::SceneObject>> tutorial2Elements, tutorialCardSlots;
    MatchResult endStateResult = MatchResult::None;
    bool showingAd = false;
};

} // namespace TDCore
