#pragma once

#include "engine/drawing/cells/Figure.h"

namespace engine {

class Frame;

/// A frame, cut into cells. Each knows the figures that can be seen in it, and by their fingerprint whether it looks as
/// it did in the frame before.
class FrameCells {
public:
    static constexpr glm::ivec2 cellSize{32, 32}; ///< Pixels.

    /// Takes the next frame, which has to stay until it is drawn. False when it looks as the last one did.
    bool Take(const Frame& frame);
    /// The screen has lost what it showed: all of the next frame is new.
    void Forget() { lastHashes.clear(); }

    /// Row by row.
    std::span<const int> Changed() const { return changed; }
    PixelBox BoxOf(int cell) const { return BoxOf({cell % counts.x, cell / counts.x}); }

    /// From the lowest figure, which hides all of what the cell held, to the highest.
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
