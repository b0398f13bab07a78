/*
 * Collects objects whose layout is out of date and arranges them together. `Enqueue` climbs from a
 * changed object to the outermost one that its layout depends on, and `Run` passes the waiting
 * objects to `ArrangeNow`, outer ones first. `ArrangeNow` goes through the subtree once for widths
 * and once for heights and calls the enabled controllers, which can ask `SizeOf` and
 * `ContentSizeOf` what an object wants. The waiting list, the watched groups and the object being
 * arranged are shared in `queue`.
 */
#include "engine/ui/layout/LayoutQueue.h"

#include "engine/core/Log.h"
#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutGroup.h"
#include "engine/ui/layout/SizeFitter.h"

#include <algorithm>

namespace engine {
namespace {

struct {
    std::vector<Ref<SceneObject>> waiting;
    std::vector<LayoutGroup*> groups;
    // Null except during `ArrangeNow`.
    const SceneObject* arranging = nullptr;
} queue;

bool IsArrangedBy(const SceneObject& object, bool childrenOnly) {
    for (Component* component : object.Components()) {
        if (!component->IsEnabled()) continue;
        const auto* controller = detail::CastComponent<LayoutController>(component);
        if (controller != nullptr && (!childrenOnly || controller->ArrangesChildren())) return true;
    }
    return false;
}

/// Returns the outermost object whose arrangement depends on this one, or nullptr if there is none.
SceneObject* TopOf(SceneObject& object) {
    SceneObject* top = IsArrangedBy(object, false) ? &object : nullptr;
    // The climb ends at the first ancestor that doesn't arrange its children. For a label in a
    // list in a grid in a plain panel, the grid is the top.
    for (SceneObject* at = object.Parent(); at != nullptr && IsArrangedBy(*at, true); at = at->Parent()) top = at;
    return top;
}

void Enqueue(SceneObject& object) {
    SceneObject* top = object.IsDestroyed() ? nullptr : TopOf(object);
    if (top == nullptr) return;
    const Ref<SceneObject> ref = top;
    // Many changes below the same top lead to one entry.
    if (std::find(queue.waiting.begin(), queue.waiting.end(), ref) == queue.waiting.end()) queue.waiting.push_back(ref);
}

void Arrange(SceneObject& object, int axis) {
    if (!object.IsActiveSelf()) return;
    // The inner loop reads the components by index and asks for their number again each time,
    // since a controller may add or remove some.
    for (int children = 0; children < 2; ++children) // first its own size, then its children
        for (std::size_t i = 0; i < object.Components().size(); ++i) {
            Component* component = object.Components()[i];
            auto* controller = component->IsEnabled() ? detail::CastComponent<LayoutController>(component) : nullptr;
            if (controller == nullptr) continue;
            // A controller that throws is logged, and the others still get their turn.
            try {
                if (children) controller->ArrangeChildren(axis);
                else controller->ArrangeSelf(axis);
            } catch (...) {
                Log::CurrentException(component->DebugName() + " layout");
            }
        }
    // Children come last because their controllers may read the size that this object has just
    // given them.
    for (std::size_t i = 0; i < object.Children().size(); ++i) Arrange(*object.Children()[i], axis);
}

int DepthOf(const SceneObject& object) {
    int depth = 0;
    for (const SceneObject* at = object.Parent(); at != nullptr; at = at->Parent()) ++depth;
    return depth;
}

} // namespace

void LayoutQueue::ArrangeNow(SceneObject& object) {
    // Remembers the outer object, because a controller may call `ArrangeNow` during a pass.
    // `RectChanged` relies on this value to ignore changes that the pass itself makes.
    const SceneObject* outer = std::exchange(queue.arranging, &object);
    // Widths are finished in the whole subtree before heights begin, so a height may be calculated
    // from a width.
    Arrange(object, 0);
    Arrange(object, 1);
    queue.arranging = outer;
}

void LayoutQueue::WantedSizeChanged(SceneObject& object) { Enqueue(object); }

void LayoutQueue::RectChanged(RectTransform& rect) {
    // The pass that is running arranges this object anyway.
    if (queue.arranging != nullptr && rect.Owner().IsBelow(*queue.arranging)) return;
    Enqueue(rect.Owner());
}

LayoutSize LayoutQueue::ContentSizeOf(const SceneObject& object, int axis) {
    LayoutSize size;
    for (Component* component : object.Components()) {
        const auto* source = component->IsEnabled() ? detail::CastComponent<LayoutSource>(component) : nullptr;
        if (source == nullptr) continue;
        const LayoutSize wish = source->WantedSize(axis);
        // Several sources on one object overlap rather than add up: wishes of 100 and 300 give
        // 300.
        size = {std::max(size.min, wish.min), std::max(size.preferred, wish.preferred),
                std::max(size.flexible, wish.flexible)};
    }
    return size;
}

LayoutSize LayoutQueue::SizeOf(const RectTransform& rect, int axis) {
    const SceneObject& object = rect.Owner();
    const auto* fitter = object.GetComponent<SizeFitter>();
    LayoutSize size;
    // The current size of a stretched or fitted object is itself a result of layout, so the
    // content is asked instead.
    if (rect.IsStretched(axis) || (fitter != nullptr && fitter->Fits(axis))) {
        size = ContentSizeOf(object, axis);
        const bool hasContent = size.preferred > 0;
        // A stretched object shares spare width in any case, but spare height only if its content
        // has no preferred height.
        if (rect.IsStretched(axis) && (axis == 0 || !hasContent)) size.flexible = std::max(size.flexible, 1.0f);
    } else {
        size.min = size.preferred = rect.Size()[axis];
    }
    const auto* element = object.GetComponent<LayoutElement>();
    if (element == nullptr || !element->IsEnabled()) return size;
    if (element->Preferred()[axis] >= 0) {
        size.preferred = element->Preferred()[axis];
        // Without this, a larger minimum from the content would undo the override at the end: with
        // minimum 50 and override 30, the preferred size would return to 50.
        size.min = std::min(size.min, size.preferred);
    }
    if (element->Min()[axis] >= 0) size.min = element->Min()[axis];
    if (element->Flexible()[axis] >= 0) size.flexible = element->Flexible()[axis];
    // An explicit minimum wins over the preferred size: 80 and 30 give 80 for both.
    size.preferred = std::max(size.preferred, size.min);
    return size;
}

void LayoutQueue::Watch(LayoutGroup& group) { queue.groups.push_back(&group); }
void LayoutQueue::Unwatch(LayoutGroup& group) { std::erase(queue.groups, &group); }

void LayoutQueue::Run() {
    for (std::size_t i = 0; i < queue.groups.size(); ++i) { // by index, since a callback may enable and disable groups
        LayoutGroup& group = *queue.groups[i];
        if (group.HasOtherElements()) Enqueue(*group.object);
    }
    // If callbacks change anything, arrange that in the same frame, too. Stop after 8 passes, in case this never ends.
    for (int pass = 0; pass < 8 && !queue.waiting.empty(); ++pass) {
        // Whatever callbacks enqueue from here on goes into a new list for the next pass, while
        // `now` stays unchanged.
        auto now = std::exchange(queue.waiting, {});
        std::erase_if(now, [](const auto& ref) { return !ref || !ref->IsActive(); });
        // Ancestors must come first, as the check below looks for them only among earlier entries.
        std::stable_sort(now.begin(), now.end(),
                         [](const auto& a, const auto& b) { return DepthOf(*a) < DepthOf(*b); });
        for (std::size_t i = 0; i < now.size(); ++i) {
            // An object below an earlier entry was arranged along with it. The references are
            // tested again because a callback may have destroyed objects during this pass.
            const bool isDone = std::any_of(now.begin(), now.begin() + static_cast<std::ptrdiff_t>(i),
                                            [&](const auto& done) { return done && now[i] && now[i]->IsBelow(*done); });
            if (now[i] && !isDone) ArrangeNow(*now[i]);
        }
    }
}

} // namespace engine
