#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

/// Children in a line. Those of a fixed size keep it. Of those that fill (see `RectTransform`), one that has content
/// gets the height that it needs, and the rest share what is left; across the line they fill the group.
class LineLayout : public LayoutGroup {
public:
    float spacing = 0;

    LayoutSize WantedSize(int axis) const override;
    void ArrangeChildren(int axis) override;
    void Describe(Fields& f) override;

protected:
    explicit LineLayout(int mainAxis) : mainAxis(mainAxis) {}

private:
    void ArrangeAlong();
    void ArrangeAcross();
    const int mainAxis;
};

/// From left to right.
class RowLayout : public LineLayout {
public:
    RowLayout() : LineLayout(0) { align = {{0, 0.5f}}; }
};

/// From top to bottom.
class ColumnLayout : public LineLayout {
public:
    ColumnLayout() : LineLayout(1) { align = {{0.5f, 1}}; }
};

} // namespace engine
