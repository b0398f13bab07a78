#pragma once

#include "engine/drawing/DrawTarget.h"

#include <memory>

struct SDL_Renderer;
struct SDL_Window;

namespace engine {

/// Draws into a window with the graphics card.
class WindowTarget : public DrawTarget {
public:
    explicit WindowTarget(SDL_Window* window);

    glm::ivec2 Size() const override;
    void Clear(const Color& color) override;
    void Draw(const Batch& batch) override;
    void Show(); ///< What was drawn so far; waits for the display.

private:
    std::shared_ptr<SDL_Renderer> renderer;
};

} // namespace engine
