#include "engine/ui/widgets/TextInput.h"

#include "engine/input/Input.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Image.h"
#include "engine/ui/pointer/PointerRouter.h"
#include "engine/window/Window.h"
#include "engine/window/WindowEvents.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<TextInput> registeredTextInput;

void TextInput::Describe(Fields& f) {
    Control::Describe(f);
    f("text", text)("label", label)("placeholder", placeholder)("caret", caret)("selection", selection);
    f("activePicture", activePicture)("maxLength", maxLength)("kind", kind);
}

void TextInput::OnCreate() {
    Control::OnCreate();
    letters = unicode::Decode(text);
    Show();
}

void TextInput::OnDisable() {
    Deactivate();
    Control::OnDisable();
}

void TextInput::SetTextSilently(const std::string& newText) {
    letters = unicode::Decode(newText);
    if (maxLength > 0 && std::ssize(letters) > maxLength) letters.resize(maxLength);
    text = unicode::Encode(letters);
    caretAt = selectedFrom = static_cast<int>(letters.size());
    isProposed = !isActivated;
    Show();
}

void TextInput::SetText(const std::string& newText) {
    const std::string before = text;
    SetTextSilently(newText);
    if (text != before) onChanged(text);
}

// ---------------------------------------------------------------- editing

bool TextInput::Accepts(char32_t letter, std::size_t place) const {
    if (letter < 0x20 || letter == 0x7f) return false;
    const bool isDigit = letter >= '0' && letter <= '9';
    switch (kind) {
    case Kind::Integer: return isDigit || (letter == '-' && place == 0);
    case Kind::Decimal:
        return isDigit || (letter == '-' && place == 0) || (letter == '.' && letters.find(U'.') == letters.npos);
    case Kind::Name: return letter != '<' && letter != '>' && !(letter == ' ' && place == 0);
    case Kind::Email: return letter > ' ' && letter < 0x7f && !(letter == '@' && letters.find(U'@') != letters.npos);
    default: return true;
    }
}

void TextInput::RemoveSelected() {
    // The player can't see a hidden text, so the first edit replaces all of it.
    if (kind == Kind::Password && std::exchange(isProposed, false)) {
        selectedFrom = 0;
        caretAt = static_cast<int>(letters.size());
    }
    const auto [from, to] = std::minmax(caretAt, selectedFrom);
    letters.erase(from, to - from);
    caretAt = selectedFrom = from;
}

std::u32string TextInput::Selected() const {
    const auto [from, to] = std::minmax(caretAt, selectedFrom);
    return letters.substr(from, to - from);
}

void TextInput::Insert(const std::string& typed) {
    RemoveSelected();
    for (const char32_t letter : unicode::Decode(typed)) {
        if (maxLength > 0 && std::ssize(letters) >= maxLength) break;
        if (!Accepts(letter, caretAt)) continue;
        letters.insert(letters.begin() + caretAt, letter);
        selectedFrom = ++caretAt;
    }
    Changed();
}

void TextInput::MoveCaret(int letter, bool selects) {
    caretAt = std::clamp(letter, 0, static_cast<int>(letters.size()));
    if (!selects) selectedFrom = caretAt;
    Show();
}

void TextInput::Changed() {
    std::string now = unicode::Encode(letters);
    if (now == text) return Show();
    text = std::move(now);
    isProposed = false;
    Show();
    onChanged(text);
}

void TextInput::OnKey(const WindowEvent& event) {
    if (event.kind == WindowEvent::Kind::Text) return Insert(event.text);
    const bool hasSelection = caretAt != selectedFrom;
    if (event.control) {
        if (event.key == Key('a')) selectedFrom = 0, MoveCaret(static_cast<int>(letters.size()), true);
        if (event.key == Key('v')) Insert(Window::Clipboard());
        if ((event.key == Key('c') || event.key == Key('x')) && hasSelection && kind != Kind::Password) {
            Window::SetClipboard(unicode::Encode(Selected()));
            if (event.key == Key('x')) RemoveSelected(), Changed();
        }
        return;
    }
    switch (event.key) {
    case Key::Backspace:
        if (!hasSelection && caretAt > 0) --selectedFrom;
        RemoveSelected();
        return Changed();
    case Key::Delete:
        if (!hasSelection && caretAt < std::ssize(letters)) ++selectedFrom;
        RemoveSelected();
        return Changed();
    case Key::Left:
        return MoveCaret(hasSelection && !event.shift ? std::min(caretAt, selectedFrom) : caretAt - 1, event.shift);
    case Key::Right:
        return MoveCaret(hasSelection && !event.shift ? std::max(caretAt, selectedFrom) : caretAt + 1, event.shift);
    case Key::Home: return MoveCaret(0, event.shift);
    case Key::End: return MoveCaret(static_cast<int>(letters.size()), event.shift);
    case Key::Escape:
        Input::ConsumeBackPress(); // Escape only ends the typing
        return Deactivate();
    case Key::Tab: return onTabbed();
    case Key::Enter: {
        if (event.repeated) return; // a key that is held down must not submit again and again
        const std::string submitted = text;
        Deactivate();
        return onSubmitted(submitted);
    }
    default: return;
    }
}

// ---------------------------------------------------------------- keyboard and pointer

void TextInput::Activate() {
    if (IsInteractable() && IsActive()) PointerRouter::SetFocus(object);
}
void TextInput::Deactivate() {
    if (isActivated) PointerRouter::SetFocus(nullptr);
    if (isActivated) OnFocus(false); // a disabled component isn't notified by `SetFocus`
}

void TextInput::OnFocus(bool focused) {
    if (isActivated == focused) return;
    isActivated = focused;
    blinkStart = Time::Real();
    Window::SetTextInput(focused);
    if (Image* image = FaceImage(); image != nullptr && !activePicture.IsEmpty()) {
        Picture other = image->GetPicture();
        image->SetPicture(activePicture);
        activePicture = std::move(other);
    }
    if (!focused) selectedFrom = caretAt;
    if (!focused && kind == Kind::Password) { // the player can't see where to continue, so typing replaces it
        isProposed = true;
        selectedFrom = 0;
        caretAt = static_cast<int>(letters.size());
    }
    Show();
    if (!focused) onEnded(text);
}

int TextInput::LetterAt(const PointerEvent& event) const {
    if (!label) return 0;
    const engine::Rect area = label->TextArea();
    const glm::vec2 local = label->Rect().ScreenToLocal(event.position);
    return label->Block().LetterAt({local.x - area.min.x, area.max.y - local.y});
}

void TextInput::OnPointerDown(PointerEvent& event) {
    Control::OnPointerDown(event);
    if (!IsInteractable()) return;
    Activate();
    MoveCaret(LetterAt(event), false);
}

void TextInput::OnPointerClick(PointerEvent&) {
    if (!isActivated || !isProposed) return;
    isProposed = kind == Kind::Password;
    selectedFrom = 0; // typing now replaces the whole text
    MoveCaret(static_cast<int>(letters.size()), true);
}

void TextInput::OnDrag(PointerEvent& event) {
    if (isActivated) MoveCaret(LetterAt(event), true);
}

void TextInput::OnUpdate() {
    if (!isActivated || !caret) return;
    caret->Owner().SetActive(std::fmod(Time::Real() - blinkStart, 1.0) < 0.55);
}

void TextInput::Show() {
    if (placeholder) placeholder->SetActive(letters.empty());
    if (!label) return;
    label->SetPlainText(kind == Kind::Password ? unicode::Encode(std::u32string(letters.size(), U'•')) : text);

    blinkStart = Time::Real();
    // Shift the label so that the caret stays inside the field.
    RectTransform& rect = label->Rect();
    const RectTransform* window = rect.Parent();
    const TextBlock& block = label->Block();
    const float x = block.CaretAt(caretAt);
    const float room = window != nullptr ? window->Width() : rect.Width();
    const float end = block.CaretAt(static_cast<int>(letters.size()));
    glm::vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
    const float highest = std::min(0.0f, room - 8 - x);
    const float lowest = std::min(highest, std::max(-x, std::min(0.0f, room - 8 - end)));
    const float shift = std::clamp(min.x, lowest, highest);
    // The label must be as long as its text, or else it could be shifted out of the field and not be drawn.
    rect.SetOffsets({shift, min.y}, {shift + std::max(0.0f, end - room), max.y});

    const auto place = [&](const Ref<RectTransform>& bar, bool shown, float from, float to) {
        if (!bar) return;
        bar->Owner().SetActive(shown);
        const glm::vec2 place = bar->AnchoredPosition();
        bar->SetSize(0, to - from);
        bar->SetAnchoredPosition({from + shift + (to - from) * bar->Pivot().x, place.y});
    };
    place(caret, isActivated, x - 2, x + 2);
    const float other = block.CaretAt(selectedFrom);
    place(selection, isActivated && caretAt != selectedFrom, std::min(x, other), std::max(x, other));
}

} // namespace engine
