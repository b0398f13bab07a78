#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

/// Arranges children in a row or column. By default, children with a fixed size keep it. Children that fill their
/// parent (see `RectTransform`) are as high as the row or as wide as the column, and share the space that is left. In a
/// column, those with content get the height that they need instead.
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
