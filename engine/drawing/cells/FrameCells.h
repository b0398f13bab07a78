#pragma once

#include "engine/drawing/cells/Figure.h"

namespace engine {

class Frame;

/// A frame that is divided into cells. Each cell knows the figures that are visible in it, and uses their hashes to
/// detect whether it looks as it did in the last frame.
class FrameCells {
public:
    static constexpr glm::ivec2 cellSize{32, 32}; ///< In pixels.

    /// Takes the next frame, which must stay valid until it is drawn. Returns whether any cell has changed.
    bool Take(const Frame& frame);
    /// Call this when the screen has lost its content, so that all of the next frame counts as changed.
    void Forget() { lastHashes.clear(); }

    /// Returns the cells that have changed, row by row.
    std::span<const int> Changed() const { return changed; }
    PixelBox BoxOf(int cell) const { return BoxOf({cell % counts.x, cell / counts.x}); }

    /// A figure in a cell, and the index of the layer above it, or -1 for the highest. A cell's lowest layer hides
    /// everything that the cell showed before.
    struct Layer {
        int figure, above;
    };
    const Layer* Lowest(int cell) const { return &layers[cells[cell].lowest]; }
    const Layer* Above(const Layer& layer) const { return layer.above >= 0 ? &layers[layer.above] : nullptr; }
    const Figure& FigureOf(const Layer& layer) const { return figures[layer.figure]; }
    const Triangle& TriangleOf(const Figure& figure) const { return triangles[figure.triangle]; }

private:
    struct Cell {
        std::uint64_t hash = 0;
        int lowest = -1;
        bool isCovered = false;
    };
    PixelBox BoxOf(glm::ivec2 place) const { return {place * cellSize, glm::min((place + 1) * cellSize, screen)}; }
    void ReadFigures(const Frame& frame);
    void SlideUnder(int index);

    glm::ivec2 screen{0}, counts{0};
    std::vector<Figure> figures;
    std::vector<Triangle> triangles;
    std::vector<Layer> layers;
    std::vector<Cell> cells;
    std::vector<std::uint64_t> lastHashes;
    std::vector<int> changed;
};

} // namespace engine
