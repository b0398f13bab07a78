#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/widgets/Control.h"

namespace engine {

/// A line of text that the player types. Tags in it have no effect.
class TextInput : public Control, public ClickHandler, public DragHandler, public KeyHandler {
public:
    enum class Kind { Any, Integer, Decimal, Name, Email, Password };

    const std::string& Text() const { return text; }
    void SetText(const std::string& newText);
    void SetTextSilently(const std::string& newText);

    /// These give the keyboard to this field, or take it away.
    void Activate();
    void Deactivate();
    bool IsActivated() const { return isActivated; }

    Event<const std::string&> onChanged;
    Event<const std::string&> onSubmitted; ///< Raised when Enter is pressed.
    Event<> onTabbed;                      ///< Raised when Tab is pressed.
    Event<const std::string&> onEnded;     ///< Raised when the field loses the keyboard, for whatever reason.

    Ref<Label> label;
    Ref<SceneObject> placeholder; ///< Shown while the field is empty.
    Ref<RectTransform> caret, selection;
    Picture activePicture; ///< The face's picture while the field has the keyboard.
    int maxLength = 0;     ///< In characters; 0 for no limit.
    Kind kind = Kind::Any;

    void OnPointerClick(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnKey(const WindowEvent& event) override;
    void OnFocus(bool focused) override;
    void OnUpdate() override;
    void OnCreate() override;
    void OnDisable() override;
    void Describe(Fields& f) override;

private:
    bool Accepts(char32_t letter, std::size_t place) const;
    void Insert(const std::string& typed);
    void RemoveSelected();
    void MoveCaret(int letter, bool selects);
    int LetterAt(const PointerEvent& event) const;
    std::u32string Selected() const;
    void Changed();
    void Show();

    std::string text;
    std::u32string letters;
    int caretAt = 0, selectedFrom = 0;
    bool isActivated = false;
    /// Whether the player hasn't edited the text since the game set it or, for a password, since they left the field.
    bool isProposed = true;
    double blinkStart = 0;
};

} // namespace engine
