#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace engine {

/// Children in cells of one size, row by row from the upper left.
class GridLayout : public LayoutGroup {
public:
    glm::vec2 cellSize{200}; ///< With a width of 0, the columns share the room.
    glm::vec2 spacing{0};
    int columns = 0;         ///< 0: as many as fit.
    bool byColumns = false;  ///< Column by column instead; `columns` then counts the rows.
    bool alignsRest = false; ///< A last row that isn't full follows `align` as well, in place of the cells above it.

    LayoutSize WantedSize(int axis) const override;
    void ArrangeChildren(int axis) override;
    void Describe(Fields& f) override;

private:
    /// Cells on both axes for this many children.
    glm::ivec2 Cells(int count) const;
    float CellLength(int axis, glm::ivec2 cells) const;
};

} // namespace engine
