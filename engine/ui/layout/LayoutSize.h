#pragma once

namespace engine {

/// How much room an element wants on one axis. First everybody gets the minimum, then up to the preferred size, and
/// what is left goes to those who are flexible, by their shares.
struct LayoutSize {
    float min = 0, preferred = 0, flexible = 0;
};

/// A component that knows how large its object wants to be. Of several on an object the largest wish counts.
class LayoutSource {
public:
    virtual ~LayoutSource() = default;
    virtual LayoutSize WantedSize(int axis) const = 0; ///< 0 is the width, 1 the height. Widths are settled first.
};

} // namespace engine
