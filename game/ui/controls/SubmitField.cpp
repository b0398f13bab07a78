/*
 * Checks the label's length in every frame and switches the button to match.
 */
#include "game/ui/controls/SubmitField.h"

#include "engine/ui/widgets/Button.h"

static const engine::Registered<SubmitField> registeredSubmitField;

void SubmitField::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("text", text);
}

void SubmitField::OnUpdate() {
    // UTF-8 continuation bytes are 10xxxxxx, so the two bytes of "é" count once.
    const auto beginsLetter = [](unsigned char byte) { return (byte & 0xC0) != 0x80; }; // the text is in UTF-8
    GetComponent<engine::Button>()->SetInteractable(std::ranges::count_if(text->Text(), beginsLetter) > 1);
}
