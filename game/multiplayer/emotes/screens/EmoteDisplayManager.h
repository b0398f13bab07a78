#pragma once

#include "engine/scene/Component.h"
#include "engine/scene/Layout.h"

class Emote;
struct EmoteCosmetic;

namespace engine {
class Button;
}

/// The panel from which the player sends emotes, and the speech bubbles of both sides. The player can't send another
/// emote while theirs is playing.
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
