#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/layout/LayoutSize.h"

namespace engine {

class LayoutGroup;
class RectTransform;

/// Arranges what has changed, once a frame before drawing, and nothing else.
class LayoutQueue {
public:
    /// Arranges an object and everything below it now, for code that needs the places in the same frame.
    static void ArrangeNow(SceneObject& object);

    /// The object wants another size than before.
    static void WantedSizeChanged(SceneObject& object);
    static void RectChanged(RectTransform& rect);

    /// What an object asks of the group that it is in, from its components, its own size and whether it fills.
    static LayoutSize SizeOf(const RectTransform& rect, int axis);
    /// What the contents of an object ask for.
    static LayoutSize ContentSizeOf(const SceneObject& object, int axis);

    static void Watch(LayoutGroup& group);
    static void Unwatch(LayoutGroup& group);

    /// Arranges all that waits. The frame loop calls it.
    static void Run();
};

} // namespace engine
