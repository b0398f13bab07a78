#include "engine/drawing/Painter.h"

#include "engine/core/Log.h"
#include "engine/drawing/DrawTarget.h"
#include "engine/drawing/PictureStore.h"
#include "engine/drawing/Texture.h"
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
    static auto* layers = new std::vector<Layer>;
    return *layers;
}

struct Clip {
    glm::ivec2 from, to;
    bool operator==(const Clip&) const = default;
};

/// Collects triangles until something changes that one draw call can't express.
struct {
    DrawTarget* target = nullptr;
    std::shared_ptr<TextureSheet> sheet; // stays until it is drawn, whatever its owner does
    Blend blend{};
    Clip clip{};
    std::vector<Clip> clips;
    std::vector<Vertex> vertices;
    std::vector<int> indices;
    int calls = 0;

    void Flush() {
        if (indices.empty()) return;
        try {
            target->Draw({sheet.get(), blend, clip.from, clip.to, vertices, indices});
        } catch (...) {
            Log::CurrentException("Drawing"); // what the graphics card refuses is left out, and the rest still comes
        }
        vertices.clear();
        indices.clear();
        ++calls;
    }
} batch;

void DrawLayer(const std::function<void()>& draw) {
    batch.clip = {{0, 0}, batch.target->Size()};
    batch.clips.clear();
    try {
        draw();
    } catch (...) {
        Log::CurrentException("Drawing");
    }
    batch.Flush();
}

} // namespace

void Vertex::SetColor(const Color& color) {
    const auto byte = [](float part) { return static_cast<std::uint8_t>(std::clamp(part, 0.0f, 1.0f) * 255 + 0.5f); };
    r = byte(color.r), g = byte(color.g), b = byte(color.b), a = byte(color.a);
}

void Painter::AddLayer(int order, std::function<void()> draw) {
    const auto behind = [order](const Layer& layer) { return layer.order <= order; };
    Layers().insert(std::find_if_not(Layers().begin(), Layers().end(), behind), {order, std::move(draw)});
}

void Painter::DrawFrame(DrawTarget& target) {
    PictureStore::BeginFrame();
    batch.target = &target;
    do {
        batch.calls = 0;
        target.Clear({0, 0, 0, 1});
        for (const Layer& layer : Layers()) DrawLayer(layer.draw);
    } while (PictureStore::DrawMissing());
    batch.sheet = nullptr;
    batch.target = nullptr;
}

glm::ivec2 Painter::Size() { return Window::Size(); }
bool Painter::IsActive() { return batch.target != nullptr; }
int Painter::Calls() { return batch.calls; }

void Painter::Clear(const Color& color) {
    if (!IsActive()) return;
    batch.Flush();
    batch.target->Clear(color);
}

void Painter::Triangles(const Texture* texture, std::span<const Vertex> vertices, std::span<const int> indices,
                        Blend blend) {
    if (!IsActive() || batch.clip.from.x >= batch.clip.to.x || batch.clip.from.y >= batch.clip.to.y) return;
    if ((texture != nullptr ? texture->Sheet().get() : nullptr) != batch.sheet.get() || blend != batch.blend) {
        batch.Flush();
        batch.sheet = texture != nullptr ? texture->Sheet() : nullptr;
        batch.blend = blend;
    }
    const int first = static_cast<int>(batch.vertices.size());
    batch.vertices.insert(batch.vertices.end(), vertices.begin(), vertices.end());
    if (texture != nullptr)
        for (std::size_t i = first; i < batch.vertices.size(); ++i)
            batch.vertices[i].uv = texture->OnSheet(batch.vertices[i].uv);
    for (const int index : indices) batch.indices.push_back(first + index);
}

void Painter::PushClip(const PixelArea& area) {
    if (!IsActive()) return;
    batch.Flush();
    batch.clips.push_back(batch.clip);
    const glm::vec2 from(area.x, area.y), to = from + glm::vec2(area.width, area.height);
    batch.clip.from = glm::max(batch.clip.from, glm::ivec2(glm::round(from)));
    batch.clip.to = glm::min(batch.clip.to, glm::ivec2(glm::round(to)));
}

void Painter::PopClip() {
    if (!IsActive()) return;
    batch.Flush();
    batch.clip = batch.clips.at(batch.clips.size() - 1);
    batch.clips.pop_back();
}

} // namespace engine
