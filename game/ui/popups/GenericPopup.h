#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/Layout.h"
#include "game/core/texts/LocText.h"
#include "game/ui/framework/NbWindow.h"

#include <functional>

namespace engine {
class Button;
class TextInput;
} // namespace engine
class LocalizedTMPro;
class NbButton;

enum class TitleColours { Blue, Red, Green, Yellow, Purple, Grey };

/// A row of a popup: a text with an optional icon, or a layout of its own.
struct GenericPopupMessage {
    LocText text;
    engine::Picture icon;
    engine::TemplateName overridePrefab; ///< Shown instead of text and icon.
};

/// What a popup shows and does. Buttons without a text are hidden.
struct PopupContent {
    LocText title;
    std::vector<GenericPopupMessage> messages;
    LocText okText = "txtOk", cancelText;
    std::function<void()> onOk, onCancel;

    TitleColours titleColour = TitleColours::Blue, okColour = TitleColours::Green, cancelColour = TitleColours::Red;
    bool okAdIcon = false, cancelAdIcon = false; ///< Marks a button that plays an ad first.
    bool okInteractable = true, cancelInteractable = true;
    bool costs = false; ///< If on, a player who taps quickly must pause before they can answer.
    bool showExitButton = false;
    bool manualCloseOnly = false;   ///< If on, taps beside the popup are ignored.
    bool needsAnswer = false;       ///< If on, the back key doesn't close the popup.
    bool callCancelOnTapOff = true; ///< If on, a tap beside the popup cancels. If off, it only closes the popup.
    bool showTextInputField = false;
    bool allowedToClose = true; ///< If off, the buttons run their actions, but the popup stays.
    float seconds = 0;          ///< Seconds until the popup closes by itself. If 0, it waits for an answer.
};

/// The popup for the questions, warnings and notices of a scene. Showing new content replaces the current one.
class GenericPopup : public NbWindow {
public:
    void Show(PopupContent content);

    void OnOkButtonClick();
    void OnCancelButtonClick();
    /// Closes the popup without an answer.
    void GenericPopupCloseWindow();
    /// Returns what the player had typed when they pressed OK.
    const std::string& GetInputFieldContent() const { return inputFieldContent; }

    void Describe(engine::Fields& f) override;
    void OnCreate() override;

private:
    struct ButtonParts {
        engine::Ref<NbButton> button;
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
    bool needsAnswer = false;
    std::string inputFieldContent;
    engine::RoutineHandle closing;
};
