#pragma once

#include "engine/window/Display.h"

namespace engine {

/// Draws without a graphics card.
class MemoryDisplay : public Display {
public:
    explicit MemoryDisplay(SDL_Window* window) : window(window) {}

    glm::ivec2 Size() const override;
    const char* Name() const override { return "software"; }
    void Show(const Frame& frame, const FrameCells& cells) override;

private:
    void ShowStretched(glm::ivec2 frameSize, const FrameCells& cells);

    SDL_Window* window;
    Bitmap smaller;     // only used while frames are smaller than the window
    Bitmap unconverted; // only used for desktops with an unusual pixel format
};

} // namespace engine
