#include "tools/monkey/Monkey.h"

#include "engine/scene/Loop.h"
#include "engine/ui/widgets/Control.h"
#include "engine/window/Window.h"
#include "game/battle/match/GameControl.h"
#include "game/menu/shell/StandardUIController.h"
#include "game/ui/framework/NbModal.h"
#include "tests/support/NbPlayTests.h"

using engine::Window;

void Monkey::Note(std::string deed) {
    constexpr std::size_t longestTrail = 8;
    trail.push_back(std::move(deed));
    if (trail.size() > longestTrail) trail.pop_front();
}

std::string Monkey::Trail() const { return fmt::format("{}", fmt::join(trail, "\n    ")); }

glm::vec2 Monkey::Anywhere() {
    return glm::vec2(Window::Size()) * glm::vec2(chance.Range(0.0f, 1.0f), chance.Range(0.0f, 1.0f));
}

bool Monkey::IsInMatch() const { return TDCore::GameControl::Available(); }

/// Rather something of the window on top: most of what lies beneath can't be reached.
void Monkey::TapSomething() {
    const NbModal* top = chance.Range(0, 10) > 0 ? NbModal::Top() : nullptr;
    std::vector<engine::Control*> controls = top ? top->object->GetComponentsInChildren<engine::Control>()
                                                 : engine::SceneManager::FindAll<engine::Control>();
    std::erase_if(controls, [](const engine::Control* control) {
        const glm::vec2 place = NbPlayTests::PlaceOf(*control->object), size = Window::Size();
        return !control->IsActive() || place.x < 0 || place.y < 0 || place.x > size.x || place.y > size.y;
    });
    if (controls.empty()) return game.Tap(Anywhere());
    const engine::SceneObject& chosen = *controls[chance.Range(0, static_cast<int>(controls.size()))]->object;
    const glm::vec2 place = NbPlayTests::PlaceOf(chosen);
    const bool twice = chance.Range(0, 8) == 0;
    Note(fmt::format("tap{} {}", twice ? " twice" : "", chosen.Path()));
    game.Tap(place);
    if (twice) game.Tap(place);
}

void Monkey::Act() {
    static const glm::ivec2 sizes[] = {{540, 960}, {320, 480}, {1280, 720}, {768, 1024}};
    static const char* const typed[] = {"Rosalind", "1234", "<b>{0}</b>", "名前", "a@b.example", " "};
    const int roll = chance.Range(0, 1000);
    if (roll < 720) {
        TapSomething();
    } else if (roll < 780) {
        Note("tap anywhere");
        game.Tap(Anywhere());
    } else if (roll < 900) {
        Note("drag");
        const glm::vec2 from = Anywhere();
        game.Drag(from, Anywhere());
    } else if (roll < 950) {
        Note("back");
        game.PressKey(engine::Key::Escape);
    } else if (roll < 980) {
        Note("type");
        game.Type(typed[chance.Range(0, static_cast<int>(std::size(typed)))]);
    } else if (roll < 988) {
        Note("resize");
        Window::SetSize(sizes[chance.Range(0, static_cast<int>(std::size(sizes)))]);
    } else if (roll < 994) {
        Note("minimise");
        game.Pause(true);
        game.Pause(false);
    } else {
        const int hours = chance.Range(1, 24 * 9);
        Note(fmt::format("{} hours pass", hours));
        engine::Clock::AdvanceForTest(hours * 3600.0);
    }
    game.Wait(chance.Range(0.0f, IsInMatch() ? 3.0f : 1.0f));
}

bool Monkey::FindHome() {
    constexpr int mostTries = 2000; // a match has to end meanwhile
    for (int tried = 0; tried < mostTries && !engine::Loop::IsQuitting(); ++tried) {
        if (StandardUIController::MainMenuActive() && !NbModal::ModalOpen()) return true;
        if (tried % 2 == 0) game.PressKey(engine::Key::Escape);
        else TapSomething();
        game.Wait(1);
    }
    return engine::Loop::IsQuitting();
}
