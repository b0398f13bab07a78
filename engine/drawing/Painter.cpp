/*
 * Lets registered layers draw into one shared frame, which is then handed to a target. While
 * `MakeFrame` runs the layers from the lowest order to the highest, their calls to clear, clip and
 * add triangles change that frame; at other times these calls do nothing. Frame, clips and layers
 * are static, so there is one set for the whole program.
 */
#include "engine/drawing/Painter.h"

#include "engine/core/Log.h"
#include "engine/drawing/Frame.h"
#include "engine/drawing/PictureStore.h"
#include "engine/window/Window.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <vector>

namespace engine {
namespace {

struct Layer {
    int order;
    std::function<void()> draw;
};
std::vector<Layer>& Layers() {
    // Created on first use and never destroyed, so layers can be added even while other static
    // objects are being constructed.
    static auto* layers = new std::vector<Layer>;
    return *layers;
}

struct {
    Frame frame;
    bool isActive = false;
    std::vector<PixelBox> clips; // only the last one applies
} painter;

void DrawLayer(const std::function<void()>& draw) {
    // Each layer starts with the whole screen, so a layer that throws between push and pop doesn't
    // narrow the next one.
    painter.clips = {{{0, 0}, painter.frame.Size()}};
    try {
        draw();
    } catch (...) {
        Log::CurrentException("Drawing");
    }
}

} // namespace

void Vertex::SetColor(const Color& color) {
    const auto byte = [](float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    r = byte(color.r), g = byte(color.g), b = byte(color.b), a = byte(color.a);
}

void Painter::AddLayer(int order, std::function<void()> draw) {
    const auto behind = [order](const Layer& layer) { return layer.order <= order; };
    // Goes behind layers of the same order in the list, so the one added last is drawn on top.
    Layers().insert(std::find_if_not(Layers().begin(), Layers().end(), behind), {order, std::move(draw)});
}

const Frame& Painter::MakeFrame(glm::ivec2 size) {
    PictureStore::BeginFrame(size);
    painter.isActive = true;
    // Layers run again if pictures had to be drawn first, so a layer's function may be called
    // several times per frame.
    do {
        painter.frame.Begin(size);
        for (const Layer& layer : Layers()) DrawLayer(layer.draw);
    } while (PictureStore::DrawMissing());
    painter.isActive = false;
    return painter.frame;
}

void Painter::DrawFrame(DrawTarget& target) { MakeFrame(target.Size()).DrawOnto(target); }

glm::ivec2 Painter::Size() { return Window::Size(); }
bool Painter::IsActive() { return painter.isActive; }
int Painter::DrawCalls() { return static_cast<int>(painter.frame.BatchCount()); }

void Painter::Clear(const Color& color) {
    if (IsActive()) painter.frame.Clear(color);
}

void Painter::Triangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                        Blend blend) {
    if (IsActive()) painter.frame.Add(texture, blend, painter.clips.back(), vertices, indices);
}

void Painter::PushClip(const PixelArea& area) {
    if (!IsActive()) return;
    const glm::vec2 from(area.x, area.y), to = from + glm::vec2(area.width, area.height);
    // Rounds both edges instead of the size, so that adjoining areas meet: x 0.4 with width 10.2
    // ends at pixel 11, where a neighbour from 10.6 begins.
    painter.clips.push_back(painter.clips.back().Within({glm::round(from), glm::round(to)}));
}

void Painter::PopClip() {
    if (IsActive() && painter.clips.size() > 1) painter.clips.pop_back();
}

} // namespace engine
