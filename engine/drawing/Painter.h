#pragma once

#include "engine/values/Color.h"

#include <cstdint>
#include <functional>
#include <glm/vec2.hpp>
#include <span>

namespace engine {

class DrawTarget;
class Frame;
class Texture;

/// A rectangle in pixels of the screen, with y pointing down.
struct PixelArea {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelArea&) const = default;
};

/// A corner of a triangle: its position in pixels, its tint, and its texture coordinates from 0 to 1.
struct Vertex {
    glm::vec2 position;
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    glm::vec2 uv{0};

    void SetColor(const Color& color);
};

/// The two triangles of a rectangle whose corners are given clockwise.
inline constexpr int rectangleIndices[] = {0, 1, 2, 0, 2, 3};

enum class Blend { Normal, Add };

/// Draws triangles on the screen, later ones on top of earlier ones. Consecutive calls are combined if their textures
/// share a sheet, and blend and clip are the same.
class Painter {
public:
    /// Adds a function that draws a part of every frame. Lower orders are further back: the world has 0, the UI 100.
    static void AddLayer(int order, std::function<void()> draw);

    static glm::ivec2 Size(); ///< Of the screen, in pixels.
    static void Clear(const Color& color);
    /// Without a texture, only the vertices' tints are drawn.
    static void Triangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                          Blend blend = Blend::Normal);

    /// Restricts drawing to this area, within the area that applied before.
    static void PushClip(const PixelArea& area);
    static void PopClip();

    /// Returns true only while the layers are being drawn. For whether anybody sees the game, use `Audience`.
    static bool IsActive();

    /// Draws all layers into a frame, which is valid until the next call.
    static const Frame& MakeFrame(glm::ivec2 size);
    /// Makes a frame and draws it onto a target.
    static void DrawFrame(DrawTarget& target);
    /// Returns the number of draw calls in the last frame.
    static int DrawCalls();
};

} // namespace engine
