#include "tests/support/NbPlayTests.h"

#include "engine/core/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiScreen.h"
#include "engine/window/Window.h"
#include "game/ui/framework/NbButton.h"
#include "game/menu/shell/StandardUIController.h"

using namespace engine;

void NbPlayTests::StartGame(GameDriver& game) {
    SceneManager::Load("Splash");
    game.WaitUntil([] { return StandardUIController::MainMenuActive(); }, 60, "the menu");
    game.Wait(0.5);
}

namespace {

std::vector<Label*> FindLabels(std::string_view text) {
    const std::string wanted = text::Lower(text);
    const Rect screen{{0, 0}, Window::Size()};
    std::vector<Label*> found = SceneManager::FindAll<Label>();
    std::erase_if(found, [&](const Label* label) {
        return !screen.Overlaps(label->Rect().ScreenRect()) ||
               text::Lower(label->VisibleText()).find(wanted) == std::string::npos;
    });
    return found;
}

/// What a finger on the middle of the control would touch.
const SceneObject* Reached(const Control& control) {
    return UiScreen::ObjectAt(RectTransform::Of(*control.object).ScreenRect().Center());
}
bool CanBeTouched(const Control& control) {
    const SceneObject* reached = Reached(control);
    return reached != nullptr && reached->IsBelow(*control.object);
}

} // namespace

Label* NbPlayTests::FindText(std::string_view text) {
    const std::vector<Label*> found = FindLabels(text);
    return found.empty() ? nullptr : found.front();
}

NbButton* NbPlayTests::FindButtonWithText(std::string_view text) {
    NbButton* covered = nullptr;
    for (const Label* label : FindLabels(text)) {
        auto* button = label->object->Parent() != nullptr ? label->object->Parent()->GetComponent<NbButton>() : nullptr;
        if (button != nullptr && CanBeTouched(*button)) return button;
        if (button != nullptr) covered = button;
    }
    return covered;
}

void NbPlayTests::ClickButtonWithText(GameDriver& game, std::string_view text) {
    const NbButton* button = FindButtonWithText(text);
    if (button == nullptr) throw std::runtime_error("There is no button that says " + std::string(text));
    Click(game, *button);
}

glm::vec2 NbPlayTests::PlaceOf(const SceneObject& object) {
    const glm::vec2 centre = object.GetComponent<RectTransform>()->ScreenRect().Center();
    return {centre.x, static_cast<float>(Window::Size().y) - centre.y};
}

void NbPlayTests::Click(GameDriver& game, const Control& control) {
    if (!CanBeTouched(control)) {
        const SceneObject* reached = Reached(control);
        throw std::runtime_error(control.DebugName() + " can't be touched: " +
                                 (reached != nullptr ? reached->Path() : "nothing") + " is there");
    }
    game.Tap(PlaceOf(*control.object));
}
