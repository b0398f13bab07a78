#pragma once

#include "engine/window/Display.h"

namespace engine {

/// Draws without a graphics card, and only what has changed.
class MemoryDisplay : public Display {
public:
    explicit MemoryDisplay(SDL_Window* window) : window(window) {}

    glm::ivec2 Size() const override;
    const char* Name() const override { return "software"; }
    void Show(const Frame& frame, const FrameCells& cells) override;

private:
    void ShowStretched(glm::ivec2 frameSize, const FrameCells& cells);

    SDL_Window* window;
    Bitmap smaller;     // only while frames are
    Bitmap unconverted; // only for a desktop with an unusual kind of pixels
};

} // namespace engine
