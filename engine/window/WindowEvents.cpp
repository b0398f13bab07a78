#include "engine/window/WindowEvents.h"

#include "engine/scene/Component.h"
#include "engine/scene/Loop.h"
#include "engine/scene/SceneLoop.h"
#include "engine/window/Window.h"

#include <SDL.h>
#include <array>
#include <vector>

namespace engine {
namespace {

using Kind = WindowEvent::Kind;

std::vector<WindowEvent> waiting, delivering;

engine::Key KeyOf(SDL_Keycode code) {
    static constexpr std::array<SDL_Keycode, 20> named{
        SDLK_LEFT, SDLK_RIGHT, SDLK_UP, SDLK_DOWN, SDLK_HOME, SDLK_END, SDLK_PAGEUP, SDLK_PAGEDOWN, SDLK_F1,  SDLK_F2,
        SDLK_F3,   SDLK_F4,    SDLK_F5, SDLK_F6,   SDLK_F7,   SDLK_F8,  SDLK_F9,     SDLK_F10,      SDLK_F11, SDLK_F12};
    if (code == SDLK_KP_ENTER) return Key::Enter;
    if (code == SDLK_AC_BACK) return Key::Escape; // a phone's back key
    if (code > 0 && code < 128) return Key(code);
    const auto found = std::find(named.begin(), named.end(), code);
    return found != named.end() ? Key(int(Key::Left) + (found - named.begin())) : Key::None;
}

/// Returns our number for a finger. SDL's are long; ours are counted from 1 and reused.
int PointerOf(SDL_FingerID finger, bool ends) {
    static std::vector<std::optional<SDL_FingerID>> down;
    auto found = std::find(down.begin(), down.end(), finger);
    if (found == down.end()) found = std::find(down.begin(), down.end(), std::nullopt);
    if (found == down.end()) found = down.insert(found, std::nullopt);
    *found = ends ? std::nullopt : std::optional(finger);
    return static_cast<int>(found - down.begin()) + 1;
}

/// Converts a position to pixels. If the desktop scales windows, the mouse's positions are in larger units.
glm::vec2 ToPixels(Uint32 window, float x, float y) {
    glm::ivec2 size(1);
    if (SDL_Window* found = SDL_GetWindowFromID(window)) SDL_GetWindowSize(found, &size.x, &size.y);
    return glm::vec2(x, y) * glm::vec2(Window::Size()) / glm::vec2(glm::max(size, 1));
}

void PostWindowChange(const SDL_WindowEvent& event) {
    switch (event.event) {
    case SDL_WINDOWEVENT_EXPOSED: return Window::RedrawAll();
    case SDL_WINDOWEVENT_SIZE_CHANGED:
        Window::RedrawAll();
        return WindowEvents::Post({.kind = Kind::Resize, .size = Window::Size()});
    case SDL_WINDOWEVENT_FOCUS_GAINED: return WindowEvents::Post({.kind = Kind::Focus, .on = true});
    case SDL_WINDOWEVENT_FOCUS_LOST: return WindowEvents::Post({.kind = Kind::Focus, .on = false});
    case SDL_WINDOWEVENT_MINIMIZED: return WindowEvents::Post({.kind = Kind::Pause, .on = true});
    case SDL_WINDOWEVENT_RESTORED: return WindowEvents::Post({.kind = Kind::Pause, .on = false});
    default: return;
    }
}

void PostButton(Kind kind, const SDL_MouseButtonEvent& event) {
    static constexpr Uint8 buttons[] = {SDL_BUTTON_LEFT, SDL_BUTTON_RIGHT, SDL_BUTTON_MIDDLE};
    const auto found = std::find(std::begin(buttons), std::end(buttons), event.button);
    if (found == std::end(buttons)) return;
    WindowEvents::Post(
        {.kind = kind, .button = int(found - buttons), .position = ToPixels(event.windowID, event.x, event.y)});
}

void PostFinger(Kind kind, const SDL_TouchFingerEvent& event) {
    WindowEvents::Post({.kind = kind,
                        .pointer = PointerOf(event.fingerId, kind == Kind::PointerUp),
                        .position = glm::vec2(event.x, event.y) * glm::vec2(Window::Size())});
}

void PostKey(Kind kind, const SDL_KeyboardEvent& event) {
    const Uint16 held = event.keysym.mod;
    WindowEvents::Post({.kind = kind,
                        .key = KeyOf(event.keysym.sym),
                        .repeated = event.repeat != 0,
                        .control = (held & KMOD_CTRL) != 0,
                        .shift = (held & KMOD_SHIFT) != 0});
}

void Translate(const SDL_Event& event) {
    switch (event.type) {
    case SDL_MOUSEBUTTONDOWN: return PostButton(Kind::PointerDown, event.button);
    case SDL_MOUSEBUTTONUP: return PostButton(Kind::PointerUp, event.button);
    case SDL_MOUSEMOTION:
        return WindowEvents::Post(
            {.kind = Kind::PointerMove, .position = ToPixels(event.motion.windowID, event.motion.x, event.motion.y)});
    case SDL_MOUSEWHEEL:
        return WindowEvents::Post({.kind = Kind::Wheel,
                                   .position = ToPixels(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY),
                                   .wheel = {event.wheel.preciseX, event.wheel.preciseY}});
    case SDL_FINGERDOWN: return PostFinger(Kind::PointerDown, event.tfinger);
    case SDL_FINGERUP: return PostFinger(Kind::PointerUp, event.tfinger);
    case SDL_FINGERMOTION: return PostFinger(Kind::PointerMove, event.tfinger);
    case SDL_KEYDOWN: return PostKey(Kind::KeyDown, event.key);
    case SDL_KEYUP: return PostKey(Kind::KeyUp, event.key);
    case SDL_TEXTINPUT: return WindowEvents::Post({.kind = Kind::Text, .text = event.text.text});
    case SDL_WINDOWEVENT: return PostWindowChange(event.window);
    case SDL_RENDER_TARGETS_RESET: return Window::RedrawAll();
    case SDL_QUIT: return WindowEvents::Post({.kind = Kind::Quit});
    default: return;
    }
}

/// Notifies active components of events that concern them, even if they don't subscribe to the window's events.
void TellComponents(const WindowEvent& event) {
    if (event.kind == Kind::Focus) SceneLoop::ForEachActive([&](Component& each) { each.OnAppFocus(event.on); });
    if (event.kind == Kind::Pause) SceneLoop::ForEachActive([&](Component& each) { each.OnAppPause(event.on); });
    if (event.kind == Kind::Quit) Loop::Quit();
}

void Deliver() {
    delivering.swap(waiting);
    for (const WindowEvent& event : delivering) {
        TellComponents(event);
        WindowEvents::onEvent(event);
    }
    delivering.clear();
}

const bool deliversEveryFrame = (Loop::Add(Loop::Phase::Input, &Deliver), true);

} // namespace

constinit Event<const WindowEvent&> WindowEvents::onEvent; // constinit, since others subscribe before main

void WindowEvents::Post(WindowEvent event) { waiting.push_back(std::move(event)); }

bool WindowEvents::AreWaiting() { return !waiting.empty(); }

void WindowEvents::Collect() {
    SDL_Event event;
    while (SDL_PollEvent(&event)) Translate(event);
}

} // namespace engine
