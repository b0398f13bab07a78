#pragma once

namespace engine {

/// The space that an element wants on one axis. Along a row or column, every element first gets its minimum, and then
/// up to its preferred size. The space that is left is divided among the elements in proportion to `flexible`.
struct LayoutSize {
    float min = 0, preferred = 0, flexible = 0;
};

/// A component that knows how large its object should be. If an object has several, the largest values count.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;
    /// Axis 0 is the width, 1 the height. Widths are arranged before heights.
    virtual LayoutSize WantedSize(int axis) const = 0;
};

} // namespace engine
