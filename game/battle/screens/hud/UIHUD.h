#pragma once

#include "engine/ui/Label.h"
#include "game/core/singletons/SceneSingleton.h"

#include <span>

class GenericPopup;
class LocalizedTMPro;
class Pulse;
struct PopupContent;

namespace TDCore {

class FadeOutText;
class HealthBar;

/// Shows lives, hammers and the wave during a match, and also the match's questions and notices.
class UIHUD : public SceneSingleton<UIHUD> {
public:
    /// Shows a popup. This and `ShowMessage` do nothing in a match without screens.
    static void ShowGenericPopup(PopupContent content);
    /// Shows a text over the whole screen. An empty one removes it.
    static void ShowMessage(const std::string& message);

    /// Asks the player for confirmation first.
    void SurrenderGame();
    void SetActiveSurrenderButton(bool active) { surrenderButton->SetActive(active); }

    void Describe(engine::Fields& f) override;
    void OnEnable() override;
    void OnStart() override;
    void OnUpdate() override;
    void OnDisable() override;

private:
    void Init();
    void OnRscChanged(std::span<const int> amounts, bool playEffect);
    void OnNewWave(int wave);
    void OnOpponentSurrendered();
    void OnOpponentNeverJoined();
    engine::Routine ShowOpponentLoadingText();

    engine::Ref<engine::SceneObject> pvpUI, coopUI, intro, surrenderButton, screenOverlayMessageGO;
    engine::Ref<HealthBar> lifeBar, aiLifeBar;
    engine::Ref<LocalizedTMPro> waveText;
    engine::Ref<engine::Label> hammerText, screenOverlayMessage;
    engine::Ref<Pulse> hammerPulse;
    engine::Ref<FadeOutText> countDownText;
    engine::Ref<GenericPopup> genericPopup;
    /// Whether the popup asks about surrendering. It then closes when the match ends.
    bool isAskingToSurrender = false;
};

} // namespace TDCore
