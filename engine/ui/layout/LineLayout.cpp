/*
 * Adds up what the children of a row or column want, and later hands out the length that the line
 * really got. Lengths are summed along `mainAxis`, while across it the largest child counts. Both
 * passes take the children's sizes from `LayoutQueue::SizeOf`, so nothing is kept here between
 * measuring and arranging.
 */
#include "engine/ui/layout/LineLayout.h"

#include "engine/ui/layout/LayoutQueue.h"

#include <algorithm>

namespace engine {

static const Registered<RowLayout> registeredRow;
static const Registered<ColumnLayout> registeredColumn;

void LineLayout::Describe(Fields& f) {
    LayoutGroup::Describe(f);
    f("spacing", spacing);
}

LayoutSize LineLayout::WantedSize(int axis) const {
    LayoutSize all;
    const auto elements = Elements();
    for (const RectTransform* element : elements) {
        const LayoutSize size = LayoutQueue::SizeOf(*element, axis);
        all.min = axis == mainAxis ? all.min + size.min : std::max(all.min, size.min);
        all.preferred = axis == mainAxis ? all.preferred + size.preferred : std::max(all.preferred, size.preferred);
    }
    // Three children that prefer 100, with a spacing of 10 and a padding of 5 on both sides, want
    // 300 + 20 + 10 = 330. The check for an empty list matters because `size() - 1` is unsigned
    // and would wrap around.
    const float around =
        padding.Sum(axis) +
        (axis == mainAxis && !elements.empty() ? spacing * static_cast<float>(elements.size() - 1) : 0);
    return {all.min + around, all.preferred + around, 0};
}

void LineLayout::ArrangeChildren(int axis) {
    if (axis == mainAxis) ArrangeAlong();
    else ArrangeAcross();
}

void LineLayout::ArrangeAcross() {
    const int axis = 1 - mainAxis;
    const float room = InnerLength(axis);
    for (RectTransform* element : Elements()) {
        const float length = element->IsStretched(axis) ? room : LayoutQueue::SizeOf(*element, axis).preferred;
        // With a room of 100, a length of 40 and a share of 0.5, the child starts 30 after the
        // padding.
        element->Place(axis, padding.Low(axis) + (room - length) * align.share[axis], length);
    }
}

void LineLayout::ArrangeAlong() {
    const int axis = mainAxis;
    const auto elements = Elements();
    if (elements.empty()) return;
    std::vector<LayoutSize> sizes;
    LayoutSize all;
    for (const RectTransform* element : elements) {
        sizes.push_back(LayoutQueue::SizeOf(*element, axis));
        all.min += sizes.back().min;
        all.preferred += sizes.back().preferred;
        all.flexible += sizes.back().flexible;
    }
    const float room = InnerLength(axis) - spacing * static_cast<float>(elements.size() - 1);
    const float spare = std::max(0.0f, room - all.preferred);
    // If there is too little room, every element gives up the same share of its length above the minimum.
    const float shrink = room < all.preferred && all.preferred > all.min
                             ? std::clamp((room - all.min) / (all.preferred - all.min), 0.0f, 1.0f)
                             : 1.0f;

    float used = 0;
    for (LayoutSize& size : sizes) {
        // Minimums of 20 and 20 with preferred sizes of 100 and 60 in a room of 100 give a
        // `shrink` of 60 / 120 = 0.5, so the lengths become 60 and 40.
        size.preferred = size.min + (size.preferred - size.min) * shrink;
        // `spare` is 0 whenever `shrink` is below 1, so an element is never both shrunk and
        // stretched.
        if (all.flexible > 0) size.preferred += spare * size.flexible / all.flexible;
        used += size.preferred;
    }
    // If even the minimums don't fit, this is negative, and `align` decides on which side the line
    // sticks out.
    const float before = (room - used) * align.share[axis]; // free space to the left of the elements, or below them
    // A row begins at the left, a column at the top.
    float at = axis == 0 ? padding.left + before
                         : padding.bottom + before + used + spacing * static_cast<float>(elements.size() - 1);
    for (std::size_t i = 0; i < elements.size(); ++i) {
        const float length = sizes[i].preferred;
        // In a column, `at` is the upper edge of the next element, but `Place` takes the lower
        // one.
        elements[i]->Place(axis, axis == 0 ? at : at - length, length);
        at += (length + spacing) * (axis == 0 ? 1.0f : -1.0f);
    }
}

} // namespace engine
