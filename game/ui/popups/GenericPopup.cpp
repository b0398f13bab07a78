#include "game/ui/popups/GenericPopup.h"

#include "engine/text/Look.h"
#include "engine/ui/Image.h"
#include "engine/ui/widgets/TextInput.h"
#include "game/ui/framework/NbButton.h"
#include "game/ui/localization/LocalizedTMPro.h"
#include "game/ui/popups/GenericPopupMessagePrefab.h"
#include "game/ui/popups/PopupControl.h"

static const engine::Registered<GenericPopup> registeredGenericPopup;

namespace {

struct Paint {
    const char* ribbon;
    const char* button;
    const char* buttonText;
    float outline;
};
const Paint& PaintOf(TitleColours colour) {
    static constexpr Paint paints[] = {
        {"UI/ribbon_blue", "UI/button_secondary", "text", 4}, {"UI/ribbon_red", "UI/button_danger", "text", 4},
        {"UI/ribbon_green", "UI/button_price", "text", 4},    {"UI/ribbon", "UI/button_primary", "textOnAccent", 0},
        {"UI/ribbon_purple", "UI/button_quiet", "text", 0},   {"UI/ribbon_grey", "UI/button_quiet", "text", 0}};
    return paints[static_cast<std::size_t>(colour)];
}

} // namespace

void GenericPopup::ButtonParts::Describe(engine::Fields& f) { f("button", button)("label", label)("adIcon", adIcon); }

void GenericPopup::Describe(engine::Fields& f) {
    NbWindow::Describe(f);
    f("titleTextMesh", titleTextMesh)("titleImage", titleImage)("ok", ok)("cancel", cancel)("exitButton", exitButton);
    f("inputField", inputField)("messageContainer", messageContainer)("messagePrefab", messagePrefab);
    f.Method("OnOkButtonClick", this, &GenericPopup::OnOkButtonClick);
    f.Method("OnCancelButtonClick", this, &GenericPopup::OnCancelButtonClick);
    f.Method("GenericPopupCloseWindow", this, &GenericPopup::GenericPopupCloseWindow);
}

void GenericPopup::OnCreate() {
    NbWindow::OnCreate();
    OnFinishOpen.Subscribe(this, [this] { OverrideCanNativeClose(!needsAnswer); });
}

void GenericPopup::ButtonParts::Show(const LocText& text, TitleColours colour, bool showsAd,
                                     bool isInteractable) const {
    button->object->SetActive(!text.IsEmpty());
    button->RestartClickDelay(); // a double click must not answer the next question, too
    const Paint& paint = PaintOf(colour);
    button->SetPictures(engine::Picture(paint.button), engine::Picture(std::string(paint.button) + "_pressed"));
    button->SetInteractable(isInteractable);
    label->Show(text);
    label->color = engine::Look::ColorNamed(paint.buttonText);
    label->SetOutline(paint.outline, engine::Look::ColorNamed("ink"));
    adIcon->SetActive(showsAd);
    engine::RectTransform& room = label->Rect();
    room.SetOffsets({showsAd ? 104 : -room.OffsetMax().x, room.OffsetMin().y}, room.OffsetMax());
}

void GenericPopup::Show(PopupContent content) {
    allowedToClose = content.allowedToClose;
    needsAnswer = content.needsAnswer;
    onOk = std::move(content.onOk);
    onCancel =
        // Without a cancel button, drop the action: a tap beside the popup would still run it.
        content.cancelText.IsEmpty() ? nullptr : std::move(content.onCancel);

    titleTextMesh->Show(content.title);
    titleImage->SetPicture(PaintOf(content.titleColour).ribbon);
    ShowMessages(content.messages);
    inputField->object->SetActive(content.showTextInputField);
    inputField->SetTextSilently({});
    ok.Show(content.okText, content.okColour, content.okAdIcon, content.okInteractable);
    cancel.Show(content.cancelText, content.cancelColour, content.cancelAdIcon, content.cancelInteractable);
    ok.button->waitsForPause = cancel.button->waitsForPause = content.costs;
    exitButton->object->SetActive(content.showExitButton);
    popupControl->manualCloseOnly = content.manualCloseOnly;
    popupControl->CloseButton = content.callCancelOnTapOff ? cancel.button : exitButton;

    if (object->IsActive()) OpenAnimation(); // even if it was just closing
    else object->SetActive(true);
    closing.Stop(); // the timer of the previous content
    if (content.seconds > 0) closing = CallLater(content.seconds, &GenericPopup::GenericPopupCloseWindow);
}

void GenericPopup::ShowMessages(const std::vector<GenericPopupMessage>& messages) {
    const std::vector<engine::SceneObject*> old(messageContainer->Children().begin(),
                                                messageContainer->Children().end());
    for (engine::SceneObject* row : old) engine::Destroy(row);
    for (const GenericPopupMessage& message : messages) {
        if (message.overridePrefab) engine::Instantiate(*message.overridePrefab, messageContainer.Get());
        else
            engine::Instantiate(*messagePrefab, messageContainer.Get())
                ->GetComponent<GenericPopupMessagePrefab>()
                ->SetPopupMessage(message);
    }
}

void GenericPopup::OnOkButtonClick() {
    inputFieldContent = inputField->Text();
    Answer(onOk);
}
void GenericPopup::OnCancelButtonClick() { Answer(onCancel); }

/// Closes the window first, so that the action can show the next question in the same popup.
void GenericPopup::Answer(const std::function<void()>& chosen) {
    const std::function<void()> action = chosen; // a copy, because new content replaces the original
    GenericPopupCloseWindow();
    if (action) action();
}

void GenericPopup::GenericPopupCloseWindow() { CloseWindow(); }
