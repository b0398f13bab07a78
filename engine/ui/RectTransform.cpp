/*
 * Calculates a rectangle from its anchors, pivot and size relative to the parent's rectangle, and
 * keeps the object's `Transform` in step. Changes usually take in outside moves first, then set
 * fields, then call `Apply`, which writes the local position and passes a changed rectangle on to
 * the children. New sizes are also reported to the layout queue and to the object's components.
 * `placed` holds the local position written last, so a difference from it reveals that other code
 * has moved the object.
 */
#include "engine/ui/RectTransform.h"

#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/layout/LayoutQueue.h"

namespace engine {

static const Registered<RectTransform> registeredRectTransform;

RectTransform& RectTransform::Of(SceneObject& object) {
    auto* found = object.GetComponent<RectTransform>();
    return found != nullptr ? *found : *object.AddComponent<RectTransform>();
}

RectTransform* RectTransform::Parent() const {
    return object->Parent() != nullptr ? object->Parent()->GetComponent<RectTransform>() : nullptr;
}

glm::vec2 RectTransform::ParentSize() const {
    const RectTransform* parent = Parent();
    return parent != nullptr ? parent->Size() : glm::vec2(0);
}

glm::vec2 RectTransform::Size() const {
    // With equal anchors the parent's size doesn't matter, which spares the walk up the ancestors.
    if (anchorMin == anchorMax) return sizeDelta;
    // In a parent 400 wide, anchors 0.25 and 0.75 with a delta of -20 give 200 - 20 = 180.
    return ParentSize() * (anchorMax - anchorMin) + sizeDelta;
}

Rect RectTransform::LocalRect() const {
    const glm::vec2 size = Size();
    // The pivot is the local origin: a width of 100 with pivot 0.25 reaches from -25 to 75.
    return {-size * pivot, size * (1.0f - pivot)};
}

glm::vec2 RectTransform::ReferencePoint() const {
    const RectTransform* parent = Parent();
    // The point between the anchors that `position` is measured from, in the parent's local
    // coordinates.
    return parent != nullptr ? parent->LocalRect().At(glm::mix(anchorMin, anchorMax, pivot)) : glm::vec2(0);
}

void RectTransform::TakeOutsideMove() const {
    // Before the first placement there is nothing to compare with.
    if (!isPlaced) return;
    const glm::vec2 now(object->transform.LocalPosition());
    // If the object was placed at 110 and is now at 130, the anchored position grows by 20.
    // Without this, the next `Apply` would undo the move.
    position += now - placed;
    placed = now;
}

void RectTransform::Apply() {
    const glm::vec3 now = object->transform.LocalPosition();
    placed = ReferencePoint() + position;
    isPlaced = true;
    // The depth isn't part of the layout, so z is kept.
    object->transform.SetLocalPosition({placed, now.z});

    const Rect rect = LocalRect();
    // Children depend on this rectangle but not on where it lies, so a mere move ends here.
    if (rect == known) return;
    const bool isResized = rect.Size() != known.Size();
    // Stored before the children and callbacks run, because those may cause another `Apply` of
    // this object.
    known = rect;
    // The callbacks may add children and components, so read both lists again in every round.
    for (std::size_t i = 0; i < object->Children().size(); ++i)
        if (auto* childRect = object->Children()[i]->GetComponent<RectTransform>()) {
            // Must come first, or `Apply` would overwrite a move of the child.
            childRect->TakeOutsideMove();
            childRect->Apply();
        }
    // A new pivot changes the local rectangle but not its size. That concerns the children, but
    // not the layouts and components.
    if (!isResized) return;
    LayoutQueue::RectChanged(*this);
    for (std::size_t i = 0; i < object->Components().size(); ++i) {
        Component* component = object->Components()[i];
        if (!component->IsActive()) continue;
        // An exception in one component is logged, so that the others are still told.
        try {
            component->OnRectChanged();
        } catch (...) {
            Log::CurrentException(component->DebugName() + " OnRectChanged");
        }
    }
}

// ---------------------------------------------------------------- anchors, pivot and offsets

void RectTransform::SetAnchors(glm::vec2 min, glm::vec2 max) {
    TakeOutsideMove();
    anchorMin = min;
    anchorMax = max;
    Apply();
}

void RectTransform::SetPivot(glm::vec2 value) {
    TakeOutsideMove();
    // The reference point moves by the anchors' span, but the pivot by the whole size. Add the difference, so that the
    // rectangle stays in place.
    position += (value - pivot) * sizeDelta;
    pivot = value;
    Apply();
}

glm::vec2 RectTransform::AnchoredPosition() const {
    TakeOutsideMove();
    return position;
}
void RectTransform::SetAnchoredPosition(glm::vec2 value) {
    TakeOutsideMove();
    position = value;
    Apply();
}

void RectTransform::SetSizeDelta(glm::vec2 value) {
    if (sizeDelta == value) return;
    TakeOutsideMove();
    sizeDelta = value;
    Apply();
}

// The offsets are the distances of the lower left and upper right corners from their anchors.
glm::vec2 RectTransform::OffsetMin() const { return AnchoredPosition() - sizeDelta * pivot; }
glm::vec2 RectTransform::OffsetMax() const { return AnchoredPosition() + sizeDelta * (1.0f - pivot); }
void RectTransform::SetOffsets(glm::vec2 min, glm::vec2 max) {
    TakeOutsideMove();
    sizeDelta = max - min;
    // Offsets of 10 and 110 with pivot 0.5 give the size 100 and the position 60, from which
    // `OffsetMin` gets 60 - 50 = 10 again.
    position = glm::mix(min, max, pivot);
    Apply();
}

// Subtracts the part of the size that comes from the parent, so that the total is `value`.
void RectTransform::SetSize(glm::vec2 value) { SetSizeDelta(value - (Size() - sizeDelta)); }
void RectTransform::SetSize(int axis, float value) {
    glm::vec2 size = Size();
    size[axis] = value;
    SetSize(size);
}

void RectTransform::Place(int axis, float start, float length) {
    TakeOutsideMove();
    const float parent = ParentSize()[axis];
    // Turns distances from the parent's lower or left edge into offsets from the anchors. For
    // start 20 and length 100 in a filled parent of 400, they are 20 and -280, so the delta is
    // -300.
    const float low = start - parent * anchorMin[axis], high = start + length - parent * anchorMax[axis];
    const float wantedPosition = glm::mix(low, high, pivot[axis]);
    // Repeating a placement costs little. An object moved from outside fails this test, as its
    // position was updated above, and is put back.
    if (sizeDelta[axis] == high - low && position[axis] == wantedPosition) return;
    sizeDelta[axis] = high - low;
    position[axis] = wantedPosition;
    Apply();
}

void RectTransform::Fill(float left, float top, float right, float bottom) {
    TakeOutsideMove();
    anchorMin = {0, 0};
    anchorMax = {1, 1};
    // Margins count inward, hence the minus signs. The anchors are set directly, so that `Apply`
    // runs once, with the final values.
    SetOffsets({left, bottom}, {-right, -top});
}

// ---------------------------------------------------------------- on the screen

std::array<glm::vec3, 4> RectTransform::WorldCorners() const {
    const Rect rect = LocalRect();
    const auto corner = [&](float x, float y) { return object->transform.ToWorld({x, y, 0}); };
    return {corner(rect.min.x, rect.min.y), corner(rect.min.x, rect.max.y), corner(rect.max.x, rect.max.y),
            corner(rect.max.x, rect.min.y)};
}

Rect RectTransform::ScreenRect() const {
    const auto corners = WorldCorners();
    // The box encloses the four corners, so it is larger than a rotated rectangle.
    Rect rect{glm::vec2(corners[0]), glm::vec2(corners[0])};
    for (const glm::vec3& corner : corners)
        rect = {glm::min(rect.min, glm::vec2(corner)), glm::max(rect.max, glm::vec2(corner))};
    return rect;
}

glm::vec2 RectTransform::ScreenToLocal(glm::vec2 screen) const {
    return glm::vec2(object->transform.ToLocal({screen, 0}));
}
glm::vec2 RectTransform::LocalToScreen(glm::vec2 local) const {
    return glm::vec2(object->transform.ToWorld({local, 0}));
}
// Tested in local coordinates, so rotation is respected, unlike with `ScreenRect`.
bool RectTransform::ContainsScreenPoint(glm::vec2 screen) const { return LocalRect().Contains(ScreenToLocal(screen)); }

// ---------------------------------------------------------------- callbacks

void RectTransform::Describe(Fields& f) {
    Component::Describe(f);
    // The written position must include moves made through the `Transform`.
    if (!f.Reading()) TakeOutsideMove();
    f("anchorMin", anchorMin)("anchorMax", anchorMax)("pivot", pivot)("anchoredPosition", position);
    f("sizeDelta", sizeDelta);
}

void RectTransform::OnCreate() {
    // Every object between a rectangle and its canvas needs a rectangle, too.
    SceneObject* parent = object->Parent();
    if (parent != nullptr && Parent() == nullptr && parent->GetComponentInParent<Canvas>() != nullptr) Of(*parent);
    TakeOutsideMove();
    Apply();
}

void RectTransform::OnFieldsChanged() {
    TakeOutsideMove();
    Apply();
}

void RectTransform::OnCopied(const Component&) {
    // Remember the position, so that moving the `Transform` has an effect even before the copy is first shown.
    placed = ReferencePoint() + position;
    isPlaced = true;
    // Unlike `Apply`, this doesn't touch the children or run callbacks.
    object->transform.SetLocalPosition({placed, object->transform.LocalPosition().z});
}

void RectTransform::OnParentChanged() {
    // The position stays the same relative to the new parent, unless the caller moves the object back afterwards.
    TakeOutsideMove();
    // The reference point now comes from the new parent, as does part of the size if the anchors
    // differ.
    Apply();
}

} // namespace engine
