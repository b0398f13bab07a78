#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

/// Arranges children in cells of the same size, starting at the upper left.
class GridLayout : public LayoutGroup {
public:
    glm::vec2 cellSize{200}; ///< If the width is 0, the columns share the available width.
    glm::vec2 spacing{0};
    int columns = 0;         ///< If 0, as many as fit.
    bool byColumns = false;  ///< If true, fills column by column, and `columns` is the number of rows.
    bool alignsRest = false; ///< If true, `align` also applies to an incomplete last row.

    LayoutSize WantedSize(int axis) const override;
    void ArrangeChildren(int axis) override;
    void Describe(Fields& f) override;

private:
    /// Returns the number of cells on both axes for this many children.
    glm::ivec2 Cells(int count) const;
    float CellLength(int axis, glm::ivec2 cells) const;
};

} // namespace engine
