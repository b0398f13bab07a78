#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Rect.h"

#include <array>

namespace engine {

/// The rectangle of an object in the UI. Its lower left and upper right corners follow two anchors in the parent's
/// rectangle, where (0, 0) is the lower left corner and (1, 1) the upper right one. If both anchors are the same point,
/// the rectangle has a fixed size; otherwise it stretches with the parent. The pivot is the point of the rectangle, in
/// shares like the anchors, at which it is positioned, rotated and scaled. Lengths are in canvas units.
///
/// Layouts describe it with attributes of the object, in any order:
///
///     <object name="Play" anchor="bottom" at="0,40" size="400,120"/>    40 above the lower edge, in the middle
///     <object name="Header" anchor="top" size="fill,168"/>              a bar across the top
///     <object name="List" margins="32,168,32,212"/>                     margins: left, top, right, bottom
///     <object name="Price" anchor="left" size="fit"/>                   as large as its content
///
/// - `anchor` is a point of the parent, to which the same point of the object is aligned: center (the default), left,
///   top-right and so on, or two shares such as "0.25,1".
/// - `at` is the object's offset from there, to the right and upward.
/// - `size` has one value for both axes, or two: units, "50%" of the parent, "fill" or "fit".
/// - `margins` is the space around an object that fills its parent: one number, two (sides; top and bottom), or four.
/// - `pivot` is a point of the object itself, by default its centre.
///
/// An object without these attributes fills its parent.
class RectTransform final : public Component {
public:
    /// Returns the object's rectangle. If there is none, adds one that fills the parent.
    static RectTransform& Of(SceneObject& object);

    // The resulting rectangle.
    glm::vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// Returns the rectangle in its own coordinates, whose origin is the pivot.
    Rect LocalRect() const;
    /// Returns the lower left, upper left, upper right and lower right corner in world coordinates. In the UI, these
    /// are screen pixels, with y pointing up.
    std::array<glm::vec3, 4> WorldCorners() const;
    /// Returns the smallest upright rectangle on the screen that contains this one, in pixels.
    Rect ScreenRect() const;
    bool ContainsScreenPoint(glm::vec2 screen) const;
    glm::vec2 ScreenToLocal(glm::vec2 screen) const;
    glm::vec2 LocalToScreen(glm::vec2 local) const;

    // What the rectangle is calculated from.
    glm::vec2 AnchorMin() const { return anchorMin; }
    glm::vec2 AnchorMax() const { return anchorMax; }
    void SetAnchors(glm::vec2 min, glm::vec2 max);
    glm::vec2 Pivot() const { return pivot; }
    /// Changes the pivot. The rectangle stays in place unless it is rotated or scaled.
    void SetPivot(glm::vec2 value);
    /// Returns how far the pivot is from the place that it would have if the corners lay exactly on their anchors.
    glm::vec2 AnchoredPosition() const;
    void SetAnchoredPosition(glm::vec2 value);
    /// Returns the size in addition to what the anchors span. This is the whole size of an object that isn't stretched.
    glm::vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(glm::vec2 value);
    /// These return the distance of the lower left corner from the lower left anchor, and that of the upper right
    /// corner from the upper right anchor.
    glm::vec2 OffsetMin() const;
    glm::vec2 OffsetMax() const;
    void SetOffsets(glm::vec2 min, glm::vec2 max);

    /// Changes the size, whatever the anchors are. Axis 0 is x, 1 is y.
    void SetSize(glm::vec2 value);
    void SetSize(int axis, float value);
    /// Positions the rectangle on one axis. `start` is measured from the lower left corner of the parent's rectangle.
    void Place(int axis, float start, float length);

    /// Makes the rectangle follow all four edges of the parent, with these distances.
    void Fill(float left = 0, float top = 0, float right = 0, float bottom = 0);
    bool IsStretched(int axis) const { return anchorMin[axis] != anchorMax[axis]; }

    /// Returns nullptr for the root of a canvas.
    RectTransform* Parent() const;

    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnParentChanged() override;
    void OnFieldsChanged() override;
    void OnCopied(const Component& original) override;

private:
    glm::vec2 ParentSize() const;
    /// Returns the place from which the anchored position is measured, in the parent's coordinates.
    glm::vec2 ReferencePoint() const;
    void TakeOutsideMove() const; ///< Adopts changes that were made directly to the `Transform`.
    void Apply();                 ///< Updates the `Transform` and everything below it.

    glm::vec2 anchorMin{0}, anchorMax{1}, pivot{0.5f}, sizeDelta{0};
    mutable glm::vec2 position{0};
    mutable glm::vec2 placed{0}; // the `Transform`'s position when it was last read or set
    mutable bool isPlaced = false;
    engine::Rect known{{0, 0}, {-1, -1}}; // the rectangle that everything below was last updated for
};

} // namespace engine
