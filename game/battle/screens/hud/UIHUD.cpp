#include "game/battle/screens/hud/UIHUD.h"

#include "engine/text/Look.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/perks/RscManager.h"
#include "game/battle/screens/hud/HealthBar.h"
#include "game/battle/screens/kit/FadeOutText.h"
#include "game/battle/waves/LivesAtStake.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/texts/AmountText.h"
#include "game/liveops/UIExperimentController.h"
#include "game/ui/effects/Pulse.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/localization/TextStyles.h"
#include "game/ui/notices/Ticker.h"
#include "game/ui/popups/GenericPopup.h"

namespace TDCore {

static const engine::Registered<UIHUD> registeredUIHUD;

void UIHUD::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("pvpUI", pvpUI)("coopUI", coopUI)("waveText", waveText)("lifeBar", lifeBar)("aiLifeBar", aiLifeBar);
    f("hammerText", hammerText)("hammerPulse", hammerPulse)("countDownText", countDownText)("intro", intro);
    f("surrenderButton", surrenderButton)("genericPopup", genericPopup);
    f("screenOverlayMessageGO", screenOverlayMessageGO)("screenOverlayMessage", screenOverlayMessage);
    f.Method("SurrenderGame", this, &UIHUD::SurrenderGame);
}

void UIHUD::OnEnable() {
    onMatchReadyE.Subscribe(this, &UIHUD::Init);
    onLifeChangedE.Subscribe(lifeBar.Get(), &HealthBar::UpdateHealth);
    onAiLifeChangedE.Subscribe(aiLifeBar.Get(), &HealthBar::UpdateHealth);
    onRscChangedE.Subscribe(this, &UIHUD::OnRscChanged);
    onNewWaveE.Subscribe(this, &UIHUD::OnNewWave);
    SpawnManager::onReturnToGameWaveE.Subscribe(this, &UIHUD::OnNewWave);
    onOpponentSurrenderedE.Subscribe(this, &UIHUD::OnOpponentSurrendered);
    onOpponentNeverJoinedE.Subscribe(this, &UIHUD::OnOpponentNeverJoined);
}

void UIHUD::OnDisable() {
    if (genericPopup && genericPopup->IsActive() && isAskingToSurrender) genericPopup->object->SetActive(false);
    onMatchReadyE.Unsubscribe(this);
    onLifeChangedE.Unsubscribe(lifeBar.Get());
    onAiLifeChangedE.Unsubscribe(aiLifeBar.Get());
    onRscChangedE.Unsubscribe(this);
    onNewWaveE.Unsubscribe(this);
    SpawnManager::onReturnToGameWaveE.Unsubscribe(this);
    onOpponentSurrenderedE.Unsubscribe(this);
    onOpponentNeverJoinedE.Unsubscribe(this);
}

void UIHUD::OnStart() {
    pvpUI->SetActive(!GameController::IsCoopGame());
    coopUI->SetActive(GameController::IsCoopGame());
    OnNewWave(1);
    OnRscChanged(RscManager::GetResourceList(), false);
    if (GameControl::IsReady()) return;
    surrenderButton->SetActive(false);
    if (!GameController::IsTutorialGame()) StartRoutine(ShowOpponentLoadingText());
}

void UIHUD::OnUpdate() {
    const int own = LivesAtStake(true), others = LivesAtStake(false);
    lifeBar->Tremble(GameControl::IsCoopMode() ? own + others : own); // partners share one life
    aiLifeBar->Tremble(others);
}

void UIHUD::Init() {
    countDownText->object->SetActive(false);
    surrenderButton->SetActive(true);
    lifeBar->SetStartingHealth(GameControl::GetLife(true));
    aiLifeBar->SetStartingHealth(GameControl::GetLife(false));
    OnRscChanged(RscManager::GetResourceList(), false);
    intro->SetActive(true);
}

engine::Routine UIHUD::ShowOpponentLoadingText() {
    for (int second = 0;; ++second) {
        co_await engine::Seconds(1);
        if (GameControl::IsReady()) co_return;
        countDownText->object->SetActive(true);
        countDownText->ShowText(LocText("txtWaitingForPlayers").Get() + std::string(second % 3 + 1, '.'), 100,
                                engine::Look::ColorNamed("accentLight"), 0, second == 0 ? 0.3f : 0);
    }
}

void UIHUD::OnRscChanged(std::span<const int> amounts, bool playEffect) {
    if (amounts.empty()) return;
    hammerText->SetText(GroupedText(amounts.front()));
    if (playEffect && amounts.front() > 0 &&
        UIExperimentController::CanPlayEffect(UIExperimentController::UIEffect::HammerPulse))
        hammerPulse->Play();
}

void UIHUD::OnNewWave(int wave) { waveText->Show({"txtWaveNumber", {std::to_string(wave)}}); }

// ---------------------------------------------------------------- questions and notices

void UIHUD::ShowGenericPopup(PopupContent content) {
    if (!Available()) return;
    Instance()->isAskingToSurrender = false;
    Instance()->genericPopup->Show(std::move(content));
}

void UIHUD::ShowMessage(const std::string& message) {
    if (!Available()) return;
    Instance()->screenOverlayMessage->SetText(message);
    Instance()->screenOverlayMessageGO->SetActive(!message.empty());
}

void UIHUD::SurrenderGame() {
    // The green button continues the match. Neither a tap beside the popup nor the back key surrenders.
    ShowGenericPopup({.title = "txtSurrenderPopupTitle",
                      .messages = {{"txtSurrenderPopupMessage", engine::Picture("Icons/surrender")}},
                      .okText = "txtSurrenderPopupOkBtn",
                      .cancelText = "txtSurrenderPopupCancelBtn",
                      .onCancel = GameControl::Surrender,
                      .titleColour = TitleColours::Red,
                      .manualCloseOnly = true,
                      .callCancelOnTapOff = false});
    isAskingToSurrender = true;
}

void UIHUD::OnOpponentSurrendered() {
    if (GameController::IsCoopGame())
        return Ticker::Show(
            {"txtOpponentSurrendered", {TextStyles::UsernameInText(GameController::match.opponent.name)}}, 2);
    ShowGenericPopup({.title = "OpponentSurrenderedTitle",
                      .messages = {{"OpponentSurrenderedMsg"}},
                      .okText = "txtOkay",
                      .seconds = 2}); // closes soon, to show the victory; the results repeat the message
}

void UIHUD::OnOpponentNeverJoined() {
    ShowGenericPopup({.title = "txtOpponentNeverJoined",
                      .messages = {{"txtOpponentNeverJoinedMsg"}},
                      .okText = "txtEndGame",
                      .onOk = [] { OverrideFader::FadeTo("StandardMenu"); }});
}

} // namespace TDCore
