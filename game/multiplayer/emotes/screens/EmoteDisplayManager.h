#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class Emote;
struct EmoteCosmetic;

namespace engine {
class Button;
}

/// The panel from which the player sends an emote, and the bubbles of both sides. While his own plays he can't send
/// another.
class EmoteDisplayManager : public engine::Component {
public:
    static constexpr float autoCloseSeconds = 5;

    void OpenEmotePanel();
    void CloseEmotePanel();

    void Describe(engine::Fields& f) override;
    void OnStart() override;

private:
    void InitializeEmoteButtons(const std::vector<int>& emoteIds);
    void OnEmoteEvent(const EmoteCosmetic& emote, bool isPlayer);
    engine::Routine CloseLater();

    engine::Ref<Emote> playerEmote, opponentEmote;
    engine::Ref<engine::Button> openEmotePanelButton;
    engine::Ref<engine::SceneObject> panel, emoteButtonsContainer;
    engine::TemplateName emoteButtonPrefab;
    engine::RoutineHandle autoCloseRoutine;
};
