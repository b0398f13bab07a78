#include "game/tutorial/lessons/screens/MenuTutorialMessage.h"

#include "game/ui/coach/SpeechBubble.h"

static const engine::Registered<MenuTutorialMessage> registeredMenuTutorialMessage;

void MenuTutorialMessage::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("bubble", bubble)("lit", lit)("defaultLocalPosition", defaultLocalPosition);
}

void MenuTutorialMessage::Show(const LocText& message, std::optional<glm::vec2> position) {
    const glm::vec2 place = position.value_or(defaultLocalPosition);
    bubble->StandAt(place);
    if (!position || place == glm::vec2(0)) bubble->KeepClearOf(*lit);
    bubble->Say(message);
}

void MenuTutorialMessage::Close() { bubble->Hide(); }
