#include "engine/input/Input.h"

#include "engine/scene/Loop.h"
#include "engine/window/Window.h"

#include <algorithm>
#include <set>
#include <utility>
#include <vector>

namespace engine {
namespace {

using Kind = WindowEvent::Kind;

struct {
    // The mouse, then the fingers in the order in which they touched the screen.
    std::vector<Input::Pointer> pointers{{}};
    std::set<Key> pressed;
    std::set<int> ignoredFingers;
    bool wantsBack = false, multiTouch = true;
} state;

Input::Pointer& Find(int id) {
    for (Input::Pointer& pointer : state.pointers)
        if (pointer.id == id) return pointer;
    state.pointers.push_back({.id = id});
    return state.pointers.back();
}

void Advance() {
    std::erase_if(state.pointers,
                  [](const Input::Pointer& pointer) { return pointer.id != 0 && !pointer.buttons[0].held; });
    for (Input::Pointer& pointer : state.pointers) {
        pointer.movement = {0, 0};
        for (Input::Button& button : pointer.buttons) button.pressed = button.released = false;
    }
    state.pressed.clear();
    state.wantsBack = false;
}

void Release(Input::Button& button) {
    if (button.held) button.released = true;
    button.held = false;
}

void TakePointer(const WindowEvent& event) {
    Input::Pointer& pointer = Find(event.pointer);
    const glm::vec2 position = Input::ToScreen(event.position);
    const bool isNew = event.kind == Kind::PointerDown && event.pointer != 0;
    if (!isNew) pointer.movement += position - pointer.position;
    pointer.position = position;
    Input::Button& button = pointer.buttons[std::clamp(event.button, 0, 2)];
    if (event.kind == Kind::PointerDown) {
        button.held = button.pressed = true;
        pointer.pressedAt = position;
    }
    if (event.kind == Kind::PointerUp || event.kind == Kind::PointerCancel) {
        Release(button);
        pointer.releasedAt = position;
    }
}

bool IsOneFingerTooMany(const WindowEvent& event) {
    const auto isAnotherFinger = [&](const Input::Pointer& each) {
        return each.id != 0 && each.id != event.pointer && each.buttons[0].held;
    };
    if (event.kind == Kind::PointerDown && event.pointer != 0 && !state.multiTouch &&
        std::ranges::any_of(state.pointers, isAnotherFinger))
        state.ignoredFingers.insert(event.pointer);
    if (!state.ignoredFingers.contains(event.pointer)) return false;
    if (event.kind == Kind::PointerUp || event.kind == Kind::PointerCancel) state.ignoredFingers.erase(event.pointer);
    return true;
}

void Take(const WindowEvent& event) {
    switch (event.kind) {
    case Kind::PointerDown:
    case Kind::PointerMove:
    case Kind::PointerUp:
    case Kind::PointerCancel:
        if (IsOneFingerTooMany(event)) return;
        TakePointer(event);
        break;
    case Kind::KeyDown:
        if (event.repeated) break;
        state.pressed.insert(event.key);
        if (event.key == Key::Escape) state.wantsBack = true;
        break;
    default: break;
    }
    Input::onEvent(event);
}

const bool hooked = [] {
    Loop::Add(Loop::Phase::Messages, &Advance);
    WindowEvents::onEvent.Subscribe(&Take);
    return true;
}();

} // namespace

constinit Event<const WindowEvent&> Input::onEvent; // constinit, since other files subscribe before main

std::span<const Input::Pointer> Input::Pointers() { return state.pointers; }

const Input::Pointer* Input::FindPointer(int id) {
    const auto found =
        std::find_if(state.pointers.begin(), state.pointers.end(), [id](const Pointer& each) { return each.id == id; });
    return found != state.pointers.end() ? &*found : nullptr;
}

const Input::Pointer& Input::Primary() { return state.pointers[state.pointers.size() > 1 ? 1 : 0]; }

void Input::SetMultiTouch(bool on) { state.multiTouch = on; }

bool Input::WasPressed(Key key) { return state.pressed.contains(key); }
bool Input::ConsumeBackPress() { return std::exchange(state.wantsBack, false); }

glm::vec2 Input::ToScreen(glm::vec2 windowPixels) {
    return {windowPixels.x, static_cast<float>(Window::Size().y) - windowPixels.y};
}

} // namespace engine
