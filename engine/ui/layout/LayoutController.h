#pragma once

namespace engine {

/// A component that decides sizes or positions. `LayoutQueue` calls it from the top of the tree downward, first for all
/// widths, then for all heights.
class LayoutController {
public:
    virtual ~LayoutController() = default;
    virtual void ArrangeSelf(int /*axis*/) {}
    virtual void ArrangeChildren(int /*axis*/) {}
    virtual bool ArrangesChildren() const { return false; }
};

} // namespace engine
