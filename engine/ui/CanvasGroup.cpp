/*
 * Registers the group component and answers whether an object may react, by walking from the
 * object up through its ancestors.
 */
#include "engine/ui/CanvasGroup.h"

namespace engine {

static const Registered<CanvasGroup> registeredCanvasGroup;

void CanvasGroup::Describe(Fields& f) {
    Component::Describe(f);
    f("alpha", alpha)("interactable", interactable)("blocksPointer", blocksPointer)("ignoreParents", ignoreParents);
}

bool CanvasGroup::AllowsInteraction(const SceneObject& object) {
    for (const SceneObject* at = &object; at != nullptr; at = at->Parent()) {
        const auto* group = at->GetComponent<CanvasGroup>();
        if (group == nullptr || !group->IsEnabled()) continue;
        if (!group->interactable) return false;
        // Tested after the group's own flag, so a group that ignores its parents can still switch
        // off input itself.
        if (group->ignoreParents) return true;
    }
    return true;
}

} // namespace engine
