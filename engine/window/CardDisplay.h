#pragma once

#include "engine/window/Display.h"

#include <memory>

struct SDL_Renderer;

namespace engine {

/// Draws with the graphics card, and waits for the display.
class CardDisplay : public Display, private DrawTarget {
public:
    explicit CardDisplay(SDL_Window* window);

    glm::ivec2 Size() const override;
    void Show(const Frame& frame, const FrameCells& cells) override;

private:
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;

    std::shared_ptr<SDL_Renderer> renderer;
};

} // namespace engine
