#pragma once

#include "game/multiplayer/lobby/CustomMatchBackend.h"
#include "game/ui/framework/NbWindow.h"

namespace engine {
class TextInput;
}
class LocalizedTMPro;

/// The window in which one player creates a room and the other enters its code.
class CustomMatchForm : public NbWindow {
public:
    static void Open(MatchType matchType);

    void JoinRoom();
    void CreateRoom();
    void ReturnToRoomOptions();

    void Describe(engine::Fields& f) override;
    void OnDestroy() override;

private:
    void ShowError(CustomMatchBackend::CustomMatchError error);

    engine::Ref<engine::TextInput> setRoomText;
    engine::Ref<LocalizedTMPro> joinRoomText, regionCodeText, errorText;
    engine::Ref<engine::SceneObject> roomOptionsContainer, errorContainer;
    MatchType matchType = MatchType::Multiplayer;
    bool isJoining = false;
};
