#include "game/multiplayer/screens/CustomMatchForm.h"

#include "engine/core/Text.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/multiplayer/lobby/CloudRegion.h"
#include "game/multiplayer/lobby/NbPhotonManager.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/notices/ToasterManager.h"
#include "game/ui/shell/StandardUIController.h"
#include "services/realtime/RoomClient.h"

using Error = CustomMatchBackend::CustomMatchError;

static const engine::Registered<CustomMatchForm> registeredCustomMatchForm;

static void Toast(Error error) { ToasterManager::Toast(CustomMatchBackend::GetToastMessage(error, false)); }

void CustomMatchForm::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("setRoomText", setRoomText)("joinRoomText", joinRoomText)("regionCodeText", regionCodeText);
    f("roomOptionsContainer", roomOptionsContainer)("errorContainer", errorContainer)("errorText", errorText);
    f.Method("JoinRoom", this, &CustomMatchForm::JoinRoom);
    f.Method("CreateRoom", this, &CustomMatchForm::CreateRoom);
    f.Method("ReturnToRoomOptions", this, &CustomMatchForm::ReturnToRoomOptions);
}

void CustomMatchForm::Open(MatchType matchType) {
    auto* form =
        StandardUIController::Instance()->OpenWindow("multiplayer/CustomMatch")->GetComponent<CustomMatchForm>();
    form->matchType = matchType;
    form->setRoomText->onSubmitted.Subscribe(form, [form](const std::string&) { form->JoinRoom(); });
    services::realtime::RoomClient::Instance().onDisconnected.Subscribe(
        form, [form](const std::string&) { form->regionCodeText->Show("txtUnableToConnect"); });
    NbPhotonManager::ConnectToPhotonServer();
    NbPhotonManager::Instance()->WhenReady(form, [form] {
        form->regionCodeText->SetText(
            CloudRegion::WhereFriendsMeet(services::realtime::RoomClient::Instance().Region()));
    });
}

void CustomMatchForm::JoinRoom() {
    if (std::exchange(isJoining, true)) return;
    joinRoomText->Show("txtJoiningRoom");
    std::string code(engine::text::Trim(setRoomText->Text()));
    for (char& letter : code)
        if (letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
    const auto onJoined = [this](const std::string&) {
        isJoining = false;
        FinishClose();
    };
    CustomMatchBackend::JoinRoom(code, {matchType, false, onJoined, [this](Error error) { ShowError(error); }});
}

void CustomMatchForm::CreateRoom() {
    FinishClose();
    CustomMatchBackend::CreatePhotonRoom({matchType, false, {}, Toast});
}

void CustomMatchForm::OnDestroy() {
    if (isJoining) CustomMatchBackend::Cancel();
}

void CustomMatchForm::ShowError(Error error) {
    isJoining = false;
    joinRoomText->Show("txtJoinRoom");
    errorText->Show(CustomMatchBackend::GetToastMessage(error, false));
    roomOptionsContainer->SetActive(false);
    errorContainer->SetActive(true);
}

void CustomMatchForm::ReturnToRoomOptions() {
    roomOptionsContainer->SetActive(true);
    errorContainer->SetActive(false);
    setRoomText->SetText("");
}
