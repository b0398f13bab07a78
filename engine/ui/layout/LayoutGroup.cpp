/*
 * Provides what layout groups share: the list of children to arrange, the inner length and the
 * reports to `LayoutQueue`. An enabled group is also watched, so that `HasOtherElements` can
 * detect added, removed or reordered children without a call to `Rearrange`.
 */
#include "engine/ui/layout/LayoutGroup.h"

#include "engine/ui/layout/LayoutElement.h"
#include "engine/ui/layout/LayoutQueue.h"

namespace engine {

void LayoutGroup::Describe(Fields& f) {
    Component::Describe(f);
    f("padding", padding)("align", align);
}

void LayoutGroup::Rearrange() { LayoutQueue::WantedSizeChanged(*object); }

void LayoutGroup::OnEnable() {
    LayoutQueue::Watch(*this);
    Rearrange();
}
// The queue holds a plain pointer to the group, which must be gone before the group is.
void LayoutGroup::OnDisable() { LayoutQueue::Unwatch(*this); }

std::vector<RectTransform*> LayoutGroup::Elements() const {
    std::vector<RectTransform*> elements;
    for (SceneObject* child : object->Children()) {
        if (!child->IsActiveSelf()) continue;
        const auto* element = child->GetComponent<LayoutElement>();
        // A disabled `LayoutElement` can't exclude its object.
        if (element == nullptr || !element->IsEnabled() || !element->IsIgnored())
            elements.push_back(&RectTransform::Of(*child));
    }
    return elements;
}

bool LayoutGroup::HasOtherElements() {
    // Comparing versions is cheap and avoids building the list while the tree is unchanged.
    if (seenTree == object->TreeVersion()) return false;
    seenTree = object->TreeVersion();
    std::vector<RectTransform*> now = Elements();
    if (now == seenElements) return false; // something else has changed
    seenElements = std::move(now);
    return true;
}

float LayoutGroup::InnerLength(int axis) const { return RectTransform::Of(*object).Size()[axis] - padding.Sum(axis); }

} // namespace engine
