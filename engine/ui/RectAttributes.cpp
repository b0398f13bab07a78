// Reads the attributes that position objects in layouts: see `RectTransform`.

#include "engine/core/Text.h"
#include "engine/scene/Layout.h"
#include "engine/scene/ObjectFactory.h"
#include "engine/ui/Anchor.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/layout/SizeFitter.h"

#include <stdexcept>

namespace engine {
namespace {

/// One axis of a rectangle, in the terms of the layout attributes. It is calculated from the current rectangle, so that
/// a layout that includes another one changes only the attributes that it sets.
struct Axis {
    RectTransform& rect;
    int axis;
    float share;  ///< Length as a share of the parent's.
    float extra;  ///< Length in addition to `share`.
    float anchor; ///< The point that is aligned, as a share of both the parent's and the rectangle's length.
    float at;     ///< Distance between the two aligned points.

    Axis(RectTransform& rect, int axis) : rect(rect), axis(axis) {
        share = rect.AnchorMax()[axis] - rect.AnchorMin()[axis];
        extra = rect.SizeDelta()[axis];
        // Undoes the formula in `Apply`: anchors from 0.25 to 0.75 have the share 0.5 and the
        // anchor 0.25 / 0.5 = 0.5. At a share of 1 the division is impossible and the anchor has
        // no effect on the anchors, so the centre is used.
        anchor = share < 1 ? rect.AnchorMin()[axis] / (1 - share) : 0.5f;
        // Converts from the pivot to the aligned point. With pivot 0.5, anchor 0, length 100 and
        // position 60, the left edge is 60 - 50 = 10 from the parent's.
        at = rect.AnchoredPosition()[axis] - (rect.Pivot()[axis] - anchor) * extra;
    }
    // Writes this axis back. The vectors are read whole first, so the other axis keeps its values.
    void Apply() const {
        glm::vec2 min = rect.AnchorMin(), max = rect.AnchorMax(), size = rect.SizeDelta(),
                  position = rect.AnchoredPosition();
        min[axis] = anchor * (1 - share);
        max[axis] = min[axis] + share;
        size[axis] = extra;
        position[axis] = at + (rect.Pivot()[axis] - anchor) * extra;
        rect.SetAnchors(min, max);
        rect.SetSizeDelta(size);
        rect.SetAnchoredPosition(position);
    }
};

RectTransform& RectOf(SceneObject& object) {
    if (auto* rect = object.GetComponent<RectTransform>()) return *rect;
    return static_cast<RectTransform&>(*ObjectFactory::Add(object, ComponentType::Of<RectTransform>()));
}

void ReadAnchor(SceneObject& object, std::string_view value) {
    RectTransform& rect = RectOf(object);
    if (value == "stretch" || value == "fill") return rect.Fill();
    Anchor anchor;
    anchor.FromText(value);
    for (int i = 0; i < 2; ++i) {
        Axis axis(rect, i);
        // The distance `at` stays the same and now applies to the new pair of points. So `anchor`
        // and `at` can come in either order on an axis that isn't stretched.
        axis.anchor = anchor.share[i];
        axis.Apply();
    }
}

void Fit(SceneObject& object, int axis, bool on) {
    auto* fitter = object.GetComponent<SizeFitter>();
    // Switching off needs no fitter, so none is added for it.
    if (fitter == nullptr && !on) return;
    if (fitter == nullptr)
        fitter = static_cast<SizeFitter*>(ObjectFactory::Add(object, ComponentType::Of<SizeFitter>()));
    (axis == 0 ? fitter->fitWidth : fitter->fitHeight) = on;
}

void ReadSize(SceneObject& object, std::string_view value) {
    RectTransform& rect = RectOf(object);
    const auto parts = text::Split(value, ',');
    if (parts.size() > 2) throw std::invalid_argument("a size needs one or two values");
    for (int i = 0; i < 2; ++i) {
        // A single value counts for both axes.
        const std::string_view part = text::Trim(parts[parts.size() == 2 ? i : 0]);
        Axis axis(rect, i);
        // Called for other sizes too, so that a number replaces an earlier "fit".
        Fit(object, i, part == "fit");
        if (part == "fill") {
            // An axis that is already filled keeps its margins. Otherwise the old length and
            // distance would turn into unwanted margins.
            if (axis.share != 1) axis.extra = axis.at = 0;
            axis.share = 1;
        } else if (part.ends_with('%')) {
            axis.share = static_cast<float>(text::ParseDouble(part.substr(0, part.size() - 1)) / 100);
            axis.extra = 0;
        } else {
            // The distance came from the margins and means nothing for a fixed length. The object
            // ends up centred.
            if (axis.share == 1) axis.at = 0;
            axis.share = 0;
            // With "fit" no length is given, so the current one stays, except that a negative one,
            // as margins leave behind, becomes 0.
            if (part != "fit") axis.extra = static_cast<float>(text::ParseDouble(part));
            else if (axis.extra < 0) axis.extra = 0;
        }
        axis.Apply();
    }
}

void ReadMargins(SceneObject& object, std::string_view value) {
    RectTransform& rect = RectOf(object);
    Margins margins;
    margins.FromText(value);
    // If one axis is stretched, just that one gets margins and the other keeps its length. If
    // neither is, margins imply filling the parent.
    if (!rect.IsStretched(0) && !rect.IsStretched(1)) rect.Fill();
    glm::vec2 min = rect.OffsetMin(), max = rect.OffsetMax();
    // Offsets point right and up, so a margin of 10 at the upper or right side is an offset of
    // -10.
    for (int i = 0; i < 2; ++i)
        if (rect.IsStretched(i)) min[i] = margins.Low(i), max[i] = -margins.High(i);
    rect.SetOffsets(min, max);
}

void ReadAt(SceneObject& object, std::string_view value) {
    RectTransform& rect = RectOf(object);
    glm::vec2 at{0};
    Fields::ReadText(value, at);
    for (int i = 0; i < 2; ++i) {
        Axis axis(rect, i);
        axis.at = at[i];
        axis.Apply();
    }
}

void ReadPivot(SceneObject& object, std::string_view value) {
    Anchor pivot;
    pivot.FromText(value);
    // This doesn't change `at`, since `Axis` takes the pivot into account.
    RectOf(object).SetPivot(pivot.share);
}

// Initializing this constant registers the readers.
const bool added = [] {
    Layout::AddObjectAttribute("size", &ReadSize);
    Layout::AddObjectAttribute("anchor", &ReadAnchor);
    Layout::AddObjectAttribute("margins", &ReadMargins);
    Layout::AddObjectAttribute("at", &ReadAt);
    Layout::AddObjectAttribute("pivot", &ReadPivot);
    return true;
}();

} // namespace
} // namespace engine
