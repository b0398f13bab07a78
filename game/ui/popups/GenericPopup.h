#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Layout.h"
#include "game/ui/framework/NbWindow.h"
#include "game/core/texts/LocText.h"

#include <functional>

namespace engine {
class Button;
class TextInput;
} // namespace engine
class LocalizedTMPro;

enum class TitleColours { Blue, Red, Green, Yellow, Purple, Grey };

/// A row of a popup: a text with an icon if it has one, or something of its own.
struct GenericPopupMessage {
    LocText text;
    engine::Picture icon;
    engine::TemplateName overridePrefab; ///< Shown instead.
};

/// What a popup shows and does. A button without a text isn't there.
struct PopupContent {
    LocText title;
    std::vector<GenericPopupMessage> messages;
    LocText okText = "txtOk", cancelText;
    std::function<void()> onOk, onCancel;

    TitleColours titleColour = TitleColours::Blue, okColour = TitleColours::Green, cancelColour = TitleColours::Red;
    bool okAdIcon = false, cancelAdIcon = false; ///< The button plays an ad first.
    bool okInteractable = true, cancelInteractable = true;
    bool showExitButton = false;
    bool manualCloseOnly = false;   ///< A tap beside the popup does nothing.
    bool callCancelOnTapOff = true; ///< Such a tap means cancel; otherwise it only closes.
    bool showTextInputField = false;
    bool allowedToClose = true; ///< Off, the buttons act and the popup stays.
    float seconds = 0;          ///< After these a mere notice closes by itself. 0: it waits for an answer.
};

/// The one popup for every question, warning and notice of a scene. Showing something else replaces what it shows.
class GenericPopup : public NbWindow {
public:
    void Show(PopupContent content);

    void OnOkButtonClick();
    void OnCancelButtonClick();
    /// Closes it without an answer.
    void GenericPopupCloseWindow();
    /// What the player had typed when OK was pressed.
    const std::string& GetInputFieldContent() const { return inputFieldContent; }

    void Describe(engine::Fields& f) override;

private:
    struct ButtonParts {
        engine::Ref<engine::Button> button;
        engine::Ref<LocalizedTMPro> label;
        engine::Ref<engine::SceneObject> adIcon;
        void Describe(engine::Fields& f);
        void Show(const LocText& text, TitleColours colour, bool showsAd, bool isInteractable) const;
    };
    void ShowMessages(const std::vector<GenericPopupMessage>& messages);
    void Answer(const std::function<void()>& chosen);

    engine::Ref<LocalizedTMPro> titleTextMesh;
    engine::Ref<engine::Image> titleImage;
    ButtonParts ok, cancel;
    engine::Ref<engine::Button> exitButton;
    engine::Ref<engine::TextInput> inputField;
    engine::Ref<engine::SceneObject> messageContainer;
    engine::TemplateName messagePrefab;

    std::function<void()> onOk, onCancel;
    std::string inputFieldContent;
    engine::RoutineHandle closing;
    bool windowClosing = false; ///< An answer was given: the buttons are dead.
};
