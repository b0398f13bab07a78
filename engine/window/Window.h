#pragma once

#include "engine/drawing/Bitmap.h"

#include <glm/vec2.hpp>
#include <string>

namespace engine {

/// The game's screen: a window on the desktop or, as long as none is open, a picture in memory that is only drawn
/// when somebody asks to see it.
class Window {
public:
    /// Smaller where the display has no room for this size and the frame around it. Throws when there is no display.
    static void Open(const std::string& title, glm::ivec2 size);
    static void Close();
    static bool IsOpen();
    /// The game leaves the screen, as when the player puts the window away.
    static void Minimize();

    static glm::ivec2 Size(); ///< In pixels.
    static void SetSize(glm::ivec2 pixels);
    /// Below 1 the game's screen has fewer pixels than its window, and is stretched over it.
    static void SetResolutionScale(float scale);
    static glm::ivec2 FullSize(); ///< The window's own pixels.
    /// What draws the window: "opengl", or "software" without a graphics card.
    static std::string RendererName();

    /// The desktop has lost what the window showed. Otherwise only frames that differ from the last one are drawn.
    static void RedrawAll();

    /// Draws the game as it stands now and hands back what a player would see.
    static Bitmap ReadPixels();
    /// The same as a PNG file. Throws when it can't be written.
    static void SavePicture(const std::string& path);

    /// Whether the screen may go dark while nobody touches the game. It mustn't, until this is called.
    static void LetScreenSleep(bool allowed);

    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    /// Typed characters arrive as text events while this is on; phones show their keyboard.
    static void SetTextInput(bool on);

private:
    friend class Program;
    static void DrawFrame();
    static const bool drawsEveryFrame;
    /// False while the window is minimised.
    static bool IsVisible();
};

} // namespace engine
