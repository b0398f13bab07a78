#include "game/ui/popups/GenericPopupMessagePrefab.h"

#include "engine/ui/Image.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/popups/GenericPopup.h"

static const engine::Registered<GenericPopupMessagePrefab> registeredGenericPopupMessagePrefab;

void GenericPopupMessagePrefab::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("messageTextMesh", messageTextMesh)("messageIconImage", messageIconImage);
}

void GenericPopupMessagePrefab::SetPopupMessage(const GenericPopupMessage& message) {
    messageTextMesh->Show(message.text);
    messageIconImage->SetPicture(message.icon);
    messageIconImage->object->SetActive(!message.icon.IsEmpty());
}
