#pragma once

#include "engine/drawing/Bitmap.h"

#include <glm/vec2.hpp>
#include <string>

namespace engine {

/// The game's screen: a window on the desktop. While none is open, a picture in memory, drawn only on request.
class Window {
public:
    /// Opens a window that fits the display and has the proportions of `size`. Throws if there is no display.
    static void Open(const std::string& title, glm::ivec2 size);
    static void Close();
    static bool IsOpen();
    /// Takes the game off the screen, as when the player minimises the window.
    static void Minimize();

    static glm::ivec2 Size(); ///< In pixels.
    static void SetSize(glm::ivec2 pixels);
    /// If below 1, the game's screen has fewer pixels than its window, and is stretched over it.
    static void SetResolutionScale(float scale);
    static glm::ivec2 FullSize(); ///< In pixels of the window itself.
    /// Returns what draws the window: "opengl", for example, or "software" without a graphics card.
    static std::string RendererName();

    /// Call this when the desktop has lost the window's content. The next frame is then shown in full.
    static void RedrawAll();

    /// Draws the game in its current state, and returns what a player would see.
    static Bitmap ReadPixels();
    /// Saves the picture that `ReadPixels` returns as a PNG file. Throws if it can't be written.
    static void SavePicture(const std::string& path);

    /// Sets whether the screen may turn off while nobody touches the game. By default it may not.
    static void LetScreenSleep(bool allowed);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    /// While this is on, typed characters arrive as text events, and phones show their keyboard.
    static void SetTextInput(bool on);

private:
    friend class Program;
    static void DrawFrame();
    static const bool drawsEveryFrame;
    /// Returns false while the window is minimised or hidden, or if none is open.
    static bool IsVisible();
};

} // namespace engine
