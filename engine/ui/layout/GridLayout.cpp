/*
 * Places children in equal cells, row by row or column by column. `Cells` derives the grid's
 * dimensions from the number of children, and both `WantedSize` and `ArrangeChildren` build on it.
 * `ArrangeChildren` handles one axis per call and turns each child's index into a cell and then a
 * position.
 */
#include "engine/ui/layout/GridLayout.h"

#include <algorithm>
#include <cmath>

namespace engine {

static const Registered<GridLayout> registeredGridLayout;

void GridLayout::Describe(Fields& f) {
    LayoutGroup::Describe(f);
    f("cellSize", cellSize)("spacing", spacing)("columns", columns)("byColumns", byColumns)("alignsRest", alignsRest);
}

glm::ivec2 GridLayout::Cells(int count) const {
    const int line = byColumns ? 1 : 0; // the axis that is filled first
    int perLine = columns;
    if (perLine <= 0) {
        const float step = cellSize[line] + spacing[line];
        // A line of n cells has n - 1 gaps, hence the extra spacing: 640 units with cells of 200
        // and gaps of 20 give 660 / 220 = 3. The 0.01 keeps a rounding error from costing a cell.
        perLine = step > 0 ? static_cast<int>(std::floor((InnerLength(line) + spacing[line] + 0.01f) / step)) : 1;
    }
    perLine = std::max(perLine, 1);
    glm::ivec2 cells;
    cells[line] = perLine;
    // Rounds up, so 7 children at 3 per line need 3 lines.
    cells[1 - line] = (count + perLine - 1) / perLine;
    return cells;
}

float GridLayout::CellLength(int axis, glm::ivec2 cells) const {
    if (axis == 1 || cellSize.x > 0) return cellSize[axis];
    const auto count = static_cast<float>(std::max(cells.x, 1));
    // Three columns in 640 units with gaps of 20 are (640 - 40) / 3 = 200 wide.
    return std::max(0.0f, (InnerLength(0) - spacing.x * (count - 1)) / count);
}

LayoutSize GridLayout::WantedSize(int axis) const {
    const glm::ivec2 cells = Cells(static_cast<int>(Elements().size()));
    const auto count = static_cast<float>(cells[axis]);
    const float length = padding.Sum(axis) + (count > 0 ? count * cellSize[axis] + (count - 1) * spacing[axis] : 0);
    return {length, length, 0};
}

void GridLayout::ArrangeChildren(int axis) {
    const auto elements = Elements();
    const auto count = static_cast<int>(elements.size());
    const glm::ivec2 cells = Cells(count);
    const int line = byColumns ? 1 : 0;
    const float length = CellLength(axis, cells), step = length + spacing[axis];
    const auto filled = static_cast<float>(axis == line ? std::min(count, cells[axis]) : cells[axis]);
    const float used = filled * step - spacing[axis];
    const float before = (InnerLength(axis) - used) * align.share[axis];
    // A complete last line gives 0 and isn't moved. With rows of 3 and 8 children, the rest is 2,
    // and centring moves these by (3 - 2) * 0.5 = half a cell.
    const int rest = alignsRest && axis == line && count > cells[line] ? count % cells[line] : 0;
    const float restMoves = rest > 0 ? static_cast<float>(cells[line] - rest) * align.share[axis] : 0;
    for (int i = 0; i < count; ++i) {
        const auto cell =
            static_cast<float>(axis == line ? i % cells[line] : i / cells[line]) + (i >= count - rest ? restMoves : 0);
        // Positions on y count from the bottom, but rows from the top. Three rows of 100 with gaps
        // of 10 use 320, so they start at 220, 110 and 0 above the lower end of the block.
        const float start =
            axis == 0 ? padding.left + before + cell * step : padding.bottom + before + used - length - cell * step;
        elements[i]->Place(axis, start, length);
    }
}

} // namespace engine
