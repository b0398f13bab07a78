/*
 * Moves or scales an element to its starting point within the call itself; the returned motion
 * still has to be started by the caller, as `UITween` does.
 */
#include "game/ui/tweens/Entrance.h"

#include "engine/ui/Motions.h"
#include "engine/ui/RectTransform.h"

engine::Motion Entrance::Grow(engine::SceneObject& object, const glm::vec3& from, const glm::vec3& rest,
                              float seconds) {
    object.transform.SetLocalScale(from);
    return engine::ScaleTo(object, rest, seconds);
}

engine::Motion Entrance::Slide(engine::RectTransform& rect, glm::vec2 offset, glm::vec2 rest, float seconds) {
    rect.SetAnchoredPosition(rest + offset);
    return engine::AnchorTo(rect, rest, seconds);
}
