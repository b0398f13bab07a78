#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Rect.h"

#include <array>

namespace engine {

/// The rectangle of an object in the UI. Its corners hang on two anchors in the parent's rectangle, given as shares of
/// it from (0, 0), the lower left, to (1, 1): together they fix a place, apart they stretch it. The pivot is the point,
/// as a share of the own rectangle, that is placed, turned and scaled. Lengths are units of the canvas.
///
/// Layouts write it as attributes of the object, in any order:
///
///     <object name="Play" anchor="bottom" at="0,40" size="400,120"/>    40 above the lower edge, in the middle
///     <object name="Header" anchor="top" size="fill,168"/>              a bar across the top
///     <object name="List" margins="32,168,32,212"/>                     all but left, top, right, bottom
///     <object name="Price" anchor="left" size="fit"/>                   as large as its content
///
/// - `anchor` names a place of the parent: center (the default), left, top-right..., or two shares such as "0.25,1".
/// - `at` moves the object from there, edge against edge.
/// - `size` has one value for both axes, or two: units, "50%" of the parent, "fill" or "fit".
/// - `margins` are kept free by an object that fills: one number, two (sides; top and bottom), or four.
/// - `pivot` is a place of the object itself, the middle unless it says otherwise.
/// An object that says nothing fills its parent.
class RectTransform final : public Component {
public:
    /// The object's rectangle. One that fills the parent is added if there is none.
    static RectTransform& Of(SceneObject& object);

    // The result.
    glm::vec2 Size() const;
    float Width() const { return Size().x; }
    float Height() const { return Size().y; }
    /// In its own coordinates, whose origin is the pivot.
    Rect LocalRect() const;
    /// Lower left, upper left, upper right, lower right. The world of the UI is the screen: pixels, y up.
    std::array<glm::vec3, 4> WorldCorners() const;
    /// The upright rectangle on the screen that holds it, in pixels.
    Rect ScreenRect() const;
    bool ContainsScreenPoint(glm::vec2 screen) const;
    glm::vec2 ScreenToLocal(glm::vec2 screen) const;
    glm::vec2 LocalToScreen(glm::vec2 local) const;

    // What it follows from.
    glm::vec2 AnchorMin() const { return anchorMin; }
    glm::vec2 AnchorMax() const { return anchorMax; }
    void SetAnchors(glm::vec2 min, glm::vec2 max);
    glm::vec2 Pivot() const { return pivot; }
    /// The rectangle stays where it is.
    void SetPivot(glm::vec2 value);
    /// From the anchors' reference point to the pivot.
    glm::vec2 AnchoredPosition() const;
    void SetAnchoredPosition(glm::vec2 value);
    /// The size beyond what the anchors span: the whole size of an object that isn't stretched.
    glm::vec2 SizeDelta() const { return sizeDelta; }
    void SetSizeDelta(glm::vec2 value);
    /// From the lower left anchor to the lower left corner, and from the upper right one to the upper right corner.
    glm::vec2 OffsetMin() const;
    glm::vec2 OffsetMax() const;
    void SetOffsets(glm::vec2 min, glm::vec2 max);

    /// Changes the size whatever the anchors are. Axis 0 is x, 1 is y.
    void SetSize(glm::vec2 value);
    void SetSize(int axis, float value);
    /// Puts it there, in the coordinates of the parent's rectangle counted from its lower left corner.
    void Place(int axis, float start, float length);

    /// Follows all four edges of the parent, this far inside.
    void Fill(float left = 0, float top = 0, float right = 0, float bottom = 0);
    bool IsStretched(int axis) const { return anchorMin[axis] != anchorMax[axis]; }

    /// None for the root of a canvas.
    RectTransform* Parent() const;

    void Describe(Fields& f) override;
    void OnCreate() override;
    void OnParentChanged() override;
    void OnFieldsChanged() override;
    void OnCopied(const Component& original) override;

private:
    glm::vec2 ParentSize() const;
    glm::vec2 ReferencePoint() const; ///< Where the anchored position counts from, in the parent's coordinates.
    void TakeOutsideMove() const;     ///< Somebody may have moved the `Transform` itself.
    void Apply();                     ///< Brings the `Transform` and everything below in line.

    glm::vec2 anchorMin{0}, anchorMax{1}, pivot{0.5f}, sizeDelta{0};
    mutable glm::vec2 position{0};
    mutable glm::vec2 placed{0}; // where the last `Apply` put the `Transform`
    mutable bool isPlaced = false;
    engine::Rect known{{0, 0}, {-1, -1}}; // what everything below was last told
};

} // namespace engine
