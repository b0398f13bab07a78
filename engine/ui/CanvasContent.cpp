#include "engine/ui/CanvasContent.h"

#include "engine/core/Log.h"
#include "engine/drawing/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectMask.h"
#include "engine/ui/widgets/Control.h"
#include "engine/world/Drawable.h"

#include <glm/common.hpp>

namespace engine {

void CanvasContent::Refresh() {
    const SceneObject& top = Canvas::Of(canvas->Owner())->Owner();
    const bool isSame =
        std::ranges::all_of(inner, [](const auto& each) { return each.first && each.first->ownOrder == each.second; });
    if (seenTop == &top && seenTree == top.TreeVersion() && isSame) return;
    entries.clear();
    groups.clear();
    masks.clear();
    inner = {{canvas, canvas->ownOrder}};
    seenTop = &top;
    seenTree = top.TreeVersion();
    if (!canvas->IsShown() || (!canvas->ownOrder && !canvas->IsRoot())) return;
    const auto [group, mask] = GatherOuter(canvas->Owner().Parent());
    Gather(canvas->Owner(), group, mask);
}

std::pair<int, int> CanvasContent::GatherOuter(const SceneObject* object) {
    if (object == nullptr) return {-1, -1};
    const auto [group, mask] = GatherOuter(object->Parent());
    return {GatherGroup(*object, group), GatherMask(*object, mask)};
}

int CanvasContent::GatherMask(const SceneObject& object, int outer) {
    auto* found = object.GetComponent<RectMask>();
    if (found == nullptr || !found->IsActive()) return outer;
    masks.push_back({found, outer});
    return static_cast<int>(masks.size()) - 1;
}

int CanvasContent::GatherGroup(const SceneObject& object, int outer) {
    auto* found = object.GetComponent<CanvasGroup>();
    if (found == nullptr || !found->IsActive()) return outer;
    groups.push_back({found, found->ignoreParents ? -1 : outer});
    return static_cast<int>(groups.size()) - 1;
}

void CanvasContent::Gather(SceneObject& object, int group, int mask) {
    if (!object.IsActive()) return;
    group = GatherGroup(object, group);
    for (Component* component : object.Components()) {
        if (!component->IsActive()) continue;
        if (auto* graphic = detail::CastComponent<Graphic>(component)) {
            entries.push_back({graphic, group, mask, object.transform.Version()});
        } else if (auto* drawable = detail::CastComponent<Drawable>(component)) {
            drawable->isPartOfCanvas = true;
            entries.push_back({.graphic = nullptr, .group = group, .mask = mask, .drawable = drawable});
        }
    }
    // The graphic on the mask's own object is shown whole: it may have a frame or a shadow.
    mask = GatherMask(object, mask);
    for (SceneObject* child : object.Children()) {
        Canvas* below = child->GetComponent<Canvas>();
        if (below != nullptr) inner.emplace_back(below, below->ownOrder);
        if (below == nullptr || (below->IsActive() && !below->ownOrder)) Gather(*child, group, mask);
    }
}

void CanvasContent::TellControls() {
    for (const Group& each : groups) {
        CanvasGroup& group = *each.group;
        if (group.toldInteractable == group.interactable) continue;
        group.toldInteractable = group.interactable;
        for (Control* control : group.Owner().GetComponentsInChildren<Control>()) control->RefreshLook();
    }
}

void CanvasContent::Measure() {
    screen = {{0, 0}, Painter::Size()};
    scale = canvas->ScaleFactor();
    for (Mask& mask : masks) {
        const Margins& margin = mask.mask->margin;
        const Rect own =
            RectTransform::Of(mask.mask->Owner())
                .ScreenRect()
                .Inset(-margin.left * scale, -margin.top * scale, -margin.right * scale, -margin.bottom * scale);
        mask.area = own.Intersection(mask.outer >= 0 ? masks[mask.outer].area : screen);
    }
}

void CanvasContent::Draw() {
    Measure();
    for (Group& group : groups) group.alpha = group.group->alpha * (group.outer >= 0 ? groups[group.outer].alpha : 1);

    int clip = -1;
    const auto clipTo = [&](int mask) {
        if (mask == clip) return;
        if (clip >= 0) Painter::PopClip();
        clip = mask;
        if (mask < 0) return;
        const Rect& area = masks[mask].area;
        Painter::PushClip({area.min.x, screen.max.y - area.max.y, area.Size().x, area.Size().y});
    };
    const View view = View::OfScreen();
    for (Entry& entry : entries) {
        clipTo(entry.mask);
        if (entry.drawable != nullptr) entry.drawable->DrawSafely(view);
        else DrawGraphic(entry);
    }
    clipTo(-1);
}

void CanvasContent::DrawGraphic(Entry& entry) {
    Graphic& graphic = *entry.graphic;
    const float alpha = graphic.color.a * (entry.group >= 0 ? groups[entry.group].alpha : 1);
    if (alpha <= 0) return;
    const engine::Transform& transform = graphic.Transform();
    const RectTransform& rect = graphic.Rect();
    const Rect visible = entry.mask >= 0 ? masks[entry.mask].area : screen;
    const float bleed = 48 * scale; // outlines and shadows reach over the edge
    if (!rect.ScreenRect().Inset(-bleed, -bleed, -bleed, -bleed).Overlaps(visible)) return;

    const Rect local = rect.LocalRect();
    const glm::mat4& matrix = transform.Matrix();
    const glm::vec2 corner = rect.LocalToScreen({local.min.x, local.max.y});
    Placement placement{{corner.x, screen.max.y - corner.y}, {matrix[0].x, -matrix[0].y}, {-matrix[1].x, matrix[1].y}};
    // What stands still is sharp; what moves slowly would tremble on whole pixels.
    if (entry.place == transform.Version()) placement = placement.OnWholePixels(local.Size());
    entry.place = transform.Version();
    try {
        graphic.Draw(placement, local.Size(), graphic.color.WithAlpha(alpha));
    } catch (...) {
        Log::CurrentException(graphic.DebugName() + " drawing");
    }
}

bool CanvasContent::TakesTouches(int group) const {
    for (; group >= 0; group = groups[group].outer)
        if (!groups[group].group->blocksPointer) return false;
    return true;
}

SceneObject* CanvasContent::ObjectAt(glm::vec2 point) {
    Refresh();
    Measure();
    for (std::size_t i = entries.size(); i-- > 0;) {
        const Entry& entry = entries[i];
        if (entry.graphic == nullptr || !entry.graphic->touchable) continue;
        const bool isFelt = (entry.mask < 0 || masks[entry.mask].area.Contains(point)) &&
                            entry.graphic->TakesTouch(point) && TakesTouches(entry.group);
        if (isFelt) return &entry.graphic->Owner();
    }
    return nullptr;
}

} // namespace engine
