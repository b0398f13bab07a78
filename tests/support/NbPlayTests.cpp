/*
 * Taps controls by their label or reference, after checking that the touch would reach them.
 * `ClickButtonWithText` finds the button and leaves the check and the tap to `Click`.
 */
#include "tests/support/NbPlayTests.h"

#include "engine/ui/UiScreen.h"
#include "engine/window/Window.h"
#include "game/ui/framework/NbButton.h"

using namespace engine;

void NbPlayTests::ClickButtonWithText(GameDriver& game, std::string_view text) {
    const NbButton* button = FindButtonWithText(text);
    if (button == nullptr) throw std::runtime_error("There is no button that says " + std::string(text));
    Click(game, *button);
}

glm::vec2 NbPlayTests::PositionOf(const SceneObject& object) {
    const glm::vec2 centre = object.GetComponent<RectTransform>()->ScreenRect().Center();
    // Screen rectangles count y from the bottom, touches from the top: in a window 1080 high, a
    // centre at 200 becomes 880.
    return {centre.x, static_cast<float>(Window::Size().y) - centre.y};
}

void NbPlayTests::Click(GameDriver& game, const Control& control) {
    if (!CanBeTouched(control)) {
        const SceneObject* reached = UiScreen::ObjectAt(RectTransform::Of(*control.object).ScreenRect().Center());
        throw std::runtime_error(control.DebugName() + " can't be touched: " +
                                 (reached != nullptr ? reached->Path() : "nothing") + " is there");
    }
    game.Tap(PositionOf(*control.object));
}
