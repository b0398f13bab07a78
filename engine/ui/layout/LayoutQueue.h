#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

class LayoutGroup;
class RectTransform;

/// Arranges the parts of the UI that have changed, once a frame before drawing.
class LayoutQueue {
public:
    /// Arranges an object and everything below it immediately, for code that needs the positions in the same frame.
    static void ArrangeNow(SceneObject& object);

    /// Call this when an object wants another size than before.
    static void WantedSizeChanged(SceneObject& object);
    static void RectChanged(RectTransform& rect);

    /// Returns the size that an object requests from its group, based on its components, own size and anchors.
    static LayoutSize SizeOf(const RectTransform& rect, int axis);
    /// Returns the size that an object's content requests.
    static LayoutSize ContentSizeOf(const SceneObject& object, int axis);

    static void Watch(LayoutGroup& group);
    static void Unwatch(LayoutGroup& group);

    /// Arranges everything that is waiting.
    static void Run();
};

} // namespace engine
