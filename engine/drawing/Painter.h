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

/// A rectangle in pixels of the window, y down.
struct PixelArea {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const PixelArea&) const = default;
};

/// A corner of a triangle: place in pixels, tint, and place in the texture from 0 to 1.
struct Vertex {
    glm::vec2 position;
    std::uint8_t r = 255, g = 255, b = 255, a = 255;
    glm::vec2 uv{0};

    void SetColor(const Color& color);
};

/// The two triangles between four corners that are given clockwise.
inline constexpr int rectangleIndices[] = {0, 1, 2, 0, 2, 3};

enum class Blend { Normal, Add };

/// Draws triangles onto the screen. What is drawn later lies on top. Calls with the same texture that follow each other
/// become one.
class Painter {
public:
    /// Draws a part of every frame from now on. Lower orders lie further back: the world is at 0, the UI at 100.
    static void AddLayer(int order, std::function<void()> draw);

    static glm::ivec2 Size(); ///< Of the screen, in pixels.
    static void Clear(const Color& color);
    /// Without a texture the triangles have their plain colour.
    static void Triangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                          Blend blend = Blend::Normal);

    /// What lies outside isn't drawn. Clips narrow each other.
    static void PushClip(const PixelArea& area);
    static void PopClip();

    /// True inside the layers' drawing, and nowhere else. Whether anybody looks at all is known to `Audience`.
    static bool IsActive();

    /// Lets all layers draw. The frame is good until the next one is made.
    static const Frame& MakeFrame(glm::ivec2 size);
    /// Makes a frame and draws all of it.
    static void DrawFrame(DrawTarget& target);
    /// Draw calls that the last frame needed.
    static int DrawCalls();
};

} // namespace engine
