#include "engine/window/Window.h"

#include "engine/drawing/PictureStore.h"
#include "engine/drawing/cells/MemoryTarget.h"
#include "engine/scene/Loop.h"
#include "engine/window/Display.h"
#include "engine/window/Program.h"
#include "engine/window/WindowEvents.h"

#include <SDL.h>
#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <utility>

namespace engine {
namespace {

struct {
    SDL_Window* window = nullptr;
    std::unique_ptr<Display> display;
    FrameCells cells;
    glm::ivec2 size{1080, 1920};
    float resolutionScale = 1;
    std::string clipboard; // used while there is no window
} screen;

/// Resizes the window to fit the display together with its borders, and keeps its proportions. The size of the borders
/// is only known once the window is shown.
void FitIntoDisplay(SDL_Window* window, glm::ivec2 size) {
    SDL_PumpEvents();
    SDL_Rect area;
    if (SDL_GetDisplayUsableBounds(SDL_GetWindowDisplayIndex(window), &area) != 0) return;
    int top = 0, left = 0, bottom = 0, right = 0;
    SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right);
    const glm::vec2 room(area.w - left - right, area.h - top - bottom);
    const float most = std::min(room.x / size.x, room.y / size.y);
    // Fill 80 % of a large display. On a smaller one, keep the window's size, or shrink it until it fits.
    const glm::ivec2 fitting = glm::vec2(size) * std::min(most, std::max(1.0f, 0.8f * most));
    const glm::ivec2 place = glm::ivec2(area.x + left, area.y + top) + (glm::ivec2(room) - fitting) / 2;
    SDL_SetWindowSize(window, fitting.x, fitting.y);
    SDL_SetWindowPosition(window, place.x, place.y);
}

} // namespace

void Window::Open(const std::string& title, glm::ivec2 size) {
    // Don't report a finger as a mouse as well, or the mouse as a finger.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
    if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0)
        throw std::runtime_error(fmt::format("The game needs a display: {}", SDL_GetError()));
    // SDL's last resorts are drivers whose windows are invisible.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (driver == "offscreen" || driver == "dummy") {
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error("The game needs a display");
    }
    constexpr Uint32 flags = SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI;
    screen.window =
        SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
    if (screen.window == nullptr) throw std::runtime_error(fmt::format("The window can't open: {}", SDL_GetError()));
    screen.display = Display::Open(screen.window);
    FitIntoDisplay(screen.window, size); // after `Display::Open`, which may recreate the window at its first position
    screen.cells.Forget();
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Background);
    SetTextInput(false); // SDL turns it on by default on a desktop
}

void Window::Close() {
    if (!IsOpen()) return;
    screen.size = FullSize();
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Near);
    PictureStore::WaitForBackground();
    screen.display.reset();
    SDL_DestroyWindow(std::exchange(screen.window, nullptr));
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

void Window::Minimize() {
    if (IsOpen()) SDL_MinimizeWindow(screen.window);
    else WindowEvents::Post({.kind = WindowEvent::Kind::Pause, .on = true});
}

bool Window::IsOpen() { return screen.window != nullptr; }

glm::ivec2 Window::FullSize() { return screen.display ? screen.display->Size() : screen.size; }

glm::ivec2 Window::Size() {
    const glm::ivec2 full = FullSize();
    if (screen.resolutionScale == 1) return full;
    const glm::vec2 scaled = glm::vec2(full) * screen.resolutionScale;
    return {std::max(std::lrint(scaled.x), 1L), std::max(std::lrint(scaled.y), 1L)};
}

void Window::SetResolutionScale(float scale) {
    const glm::ivec2 before = Size();
    screen.resolutionScale = std::min(scale, 1.0f);
    if (Size() == before) return;
    RedrawAll();
    WindowEvents::Post({.kind = WindowEvent::Kind::Resize, .size = Size()});
}

std::string Window::RendererName() { return screen.display ? screen.display->Name() : "software"; }

void Window::SetSize(glm::ivec2 pixels) {
    if (IsOpen()) {
        SDL_SetWindowSize(screen.window, pixels.x, pixels.y);
        return; // the desktop reports the new size once it has granted it
    }
    screen.size = pixels;
    WindowEvents::Post({.kind = WindowEvent::Kind::Resize, .size = Size()});
}

bool Window::IsVisible() {
    return IsOpen() && !(SDL_GetWindowFlags(screen.window) & (SDL_WINDOW_MINIMIZED | SDL_WINDOW_HIDDEN));
}

void Window::DrawFrame() {
    if (!IsVisible() || !Program::ShouldDrawFrame()) return;
    const Frame& frame = Painter::MakeFrame(Size());
    if (screen.cells.Take(frame)) screen.display->Show(frame, screen.cells);
}

void Window::RedrawAll() { screen.cells.Forget(); }

Bitmap Window::ReadPixels() {
    const auto sizePolicy = PictureStore::CurrentSizePolicy();
    PictureStore::SetSizePolicy(PictureStore::SizePolicy::Exact);
    FrameCells cells;
    cells.Take(Painter::MakeFrame(Size()));
    PictureStore::SetSizePolicy(sizePolicy);
    Bitmap bitmap(Size());
    MemoryTarget::Of(bitmap).Draw(cells);
    return bitmap;
}

void Window::SavePicture(const std::string& path) { ReadPixels().SavePng(path); }

void Window::LetScreenSleep(bool allowed) {
    if (IsOpen()) allowed ? SDL_EnableScreenSaver() : SDL_DisableScreenSaver();
}

std::string Window::Clipboard() {
    if (!IsOpen()) return screen.clipboard;
    const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
    return text ? text.get() : "";
}
void Window::SetClipboard(const std::string& text) {
    if (IsOpen()) SDL_SetClipboardText(text.c_str());
    else screen.clipboard = text;
}
void Window::SetTextInput(bool on) {
    if (IsOpen()) on ? SDL_StartTextInput() : SDL_StopTextInput();
}

const bool Window::drawsEveryFrame = (Loop::Add(Loop::Phase::Draw, &Window::DrawFrame), true);

} // namespace engine
