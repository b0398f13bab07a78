#pragma once

#include "engine/window/Display.h"

#include <memory>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine {

/// Draws with the graphics card, and waits for the display to refresh.
class CardDisplay : public Display, private DrawTarget {
public:
    explicit CardDisplay(SDL_Window* window);

    glm::ivec2 Size() const override;
    const char* Name() const override;
    bool IsImitated() const; ///< Returns whether the processor emulates the card.
    void Show(const Frame& frame, const FrameCells& cells) override;

private:
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;

    std::shared_ptr<SDL_Renderer> renderer;
    std::shared_ptr<SDL_Texture> smaller; // frames are drawn onto this while they are smaller than the window
    glm::ivec2 smallerSize{0};
};

} // namespace engine
