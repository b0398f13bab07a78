/*
 * Keeps a list of the enabled drawables and draws those that a view should show from back to
 * front. `DrawAll` collects the matching ones with their sort keys, sorts them and draws each one
 * so that an exception only costs that object its picture. The list itself is unordered, because
 * removal moves its last entry into the gap.
 */
#include "engine/world/Drawable.h"

#include "engine/core/Log.h"
#include "engine/drawing/PictureDrawing.h"

#include <tuple>

namespace engine {
namespace {

struct Turn {
    int sortingLayer, order;
    float depth;
    std::uint32_t turn;
    Drawable* drawable;
    // Whatever sorts first is drawn first and ends up below. Depth is negated so that far objects
    // come first: of the depths 3 and 8, -8 sorts before -3, and the nearer object covers the
    // other. `turn` decides ties, which `std::sort` alone would leave in any order.
    bool operator<(const Turn& other) const {
        return std::tuple(sortingLayer, order, -depth, turn) <
               std::tuple(other.sortingLayer, other.order, -other.depth, other.turn);
    }
};

std::vector<Drawable*> drawables;
std::vector<Turn> turns; // static, so that its memory is reused

} // namespace

void Drawable::Describe(Fields& f) {
    Component::Describe(f);
    f("sortingLayer", sortingLayer)("order", order);
}

void Drawable::OnEnable() {
    static std::uint32_t next = 0;
    turn = ++next;
    // Each enabling resets this, so a canvas has to claim the object afterwards.
    isPartOfCanvas = false;
    slot = static_cast<int>(drawables.size());
    drawables.push_back(this);
}

void Drawable::OnDisable() {
    if (slot < 0) return;
    // With three entries, disabling slot 0 moves the entry from slot 2 there and updates its
    // `slot`. If this is the last entry, it replaces itself, which is why its own slot is only
    // reset at the end.
    drawables[slot] = drawables.back();
    drawables[slot]->slot = slot;
    drawables.pop_back();
    slot = -1;
}

Placement Drawable::PlaceRectangle(const View& view, glm::vec2 size, bool facesCamera, glm::vec2 pivot) const {
    const glm::mat4& matrix = Transform().Matrix();
    glm::vec2 right = view.DirectionToPixels(glm::vec3(matrix[0])), up = view.DirectionToPixels(glm::vec3(matrix[1]));
    if (facesCamera) {
        const glm::vec3 scale = Transform().WorldScale() * view.scale;
        right = {scale.x, 0};
        up = {0, -scale.y};
    }
    Placement placement{.right = right / pictureUnitsPerUnit, .down = -up / pictureUnitsPerUnit};
    // The pivot counts y from the bottom, the rectangle from the top. A size of (200, 100) with
    // the pivot (0.5, 0) gives the point (100, 100), the middle of the lower edge, which then
    // lands on the object's origin.
    placement.origin = view.ToPixels(glm::vec3(matrix[3])) - placement.At(size * glm::vec2(pivot.x, 1 - pivot.y));
    return placement;
}

void Drawable::DrawAll(const View& view, LayerMask layers) {
    turns.clear();
    for (Drawable* drawable : drawables) {
        if (drawable->isPartOfCanvas || !layers.Has(drawable->object->layer)) continue;
        const float depth = view.Depth(drawable->Transform().Position());
        turns.push_back({drawable->sortingLayer, drawable->order, depth, drawable->turn, drawable});
    }
    std::sort(turns.begin(), turns.end());
    for (const Turn& each : turns) each.drawable->DrawSafely(view);
}

void Drawable::DrawSafely(const View& view) {
    try {
        Draw(view);
    } catch (...) {
        Log::CurrentException(DebugName());
    }
}

} // namespace engine
