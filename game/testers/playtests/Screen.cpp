/*
 * Finds labels by the text they show and buttons by the labels directly inside them. Both searches
 * share one list of labels that overlap the window and contain the wanted text in lower case. The
 * button search then asks what lies at a button's middle, to tell usable buttons from covered
 * ones.
 */
#include "game/testers/playtests/Screen.h"

#include "engine/core/Text.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiScreen.h"
#include "engine/window/Window.h"
#include "game/ui/framework/NbButton.h"

namespace NbPlayTests {

// An empty text matches each label on the screen, because `find` returns 0 for it.
static std::vector<engine::Label*> FindLabels(std::string_view text) {
    const std::string wanted = engine::text::Lower(text);
    const engine::Rect screen{{0, 0}, engine::Window::Size()};
    std::vector<engine::Label*> found = engine::SceneManager::FindAll<engine::Label>();
    std::erase_if(found, [&](const engine::Label* label) {
        return !screen.Overlaps(label->Rect().ScreenRect()) ||
               engine::text::Lower(label->VisibleText()).find(wanted) == std::string::npos;
    });
    return found;
}

engine::Label* FindText(std::string_view text) {
    const std::vector<engine::Label*> found = FindLabels(text);
    return found.empty() ? nullptr : found.front();
}

NbButton* FindButtonWithText(std::string_view text) {
    NbButton* covered = nullptr;
    for (const engine::Label* label : FindLabels(text)) {
        auto* button = label->object->Parent() != nullptr ? label->object->Parent()->GetComponent<NbButton>() : nullptr;
        if (button != nullptr && CanBeTouched(*button)) return button;
        if (button != nullptr) covered = button;
    }
    // Reached only if no match can be touched. A covered button still tells the caller that the
    // text was found.
    return covered;
}

bool CanBeTouched(const engine::Control& control) {
    const glm::vec2 middle = engine::RectTransform::Of(*control.object).ScreenRect().Center();
    const engine::SceneObject* reached = engine::UiScreen::ObjectAt(middle);
    return reached != nullptr && reached->IsBelow(*control.object);
}

} // namespace NbPlayTests
