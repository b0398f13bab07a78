#include "engine/drawing/cells/FrameCells.h"

#include "engine/drawing/Frame.h"

#include <utility>

namespace engine {

bool FrameCells::Take(const Frame& frame) {
    if (std::exchange(screen, frame.Size()) != screen) Forget();
    counts = (screen + cellSize - 1) / cellSize;
    cells.assign(static_cast<std::size_t>(counts.x) * counts.y, {});
    layers.clear();
    ReadFigures(frame);
    // Start with the topmost figure, so that hidden ones are skipped.
    for (int i = static_cast<int>(figures.size()); i-- > 0;) SlideUnder(i);

    const bool isAllNew = lastHashes.empty();
    lastHashes.resize(cells.size());
    changed.clear();
    for (int i = 0; i < std::ssize(cells); ++i)
        if (std::exchange(lastHashes[i], cells[i].hash) != cells[i].hash || isAllNew) changed.push_back(i);
    return !changed.empty();
}

void FrameCells::ReadFigures(const Frame& frame) {
    figures.clear();
    triangles.clear();
    const PixelBox all{{0, 0}, screen};
    Vertex corners[] = {{{0, 0}}, {{screen.x, 0}}, {screen}, {{0, screen.y}}};
    for (Vertex& corner : corners) corner.SetColor(frame.Background());
    Figure::Read({nullptr, Blend::Normal, all, corners, rectangleIndices}, figures, triangles);
    for (std::size_t i = 0; i < frame.BatchCount(); ++i) {
        Batch batch = frame.BatchAt(i);
        batch.clip = batch.clip.Within(all);
        Figure::Read(batch, figures, triangles);
    }
}

void FrameCells::SlideUnder(int index) {
    const Figure& figure = figures[index];
    const glm::ivec2 first = figure.box.from / cellSize, last = (figure.box.to - 1) / cellSize;
    for (int y = first.y; y <= last.y; ++y)
        for (int x = first.x; x <= last.x; ++x) {
            Cell& cell = cells[y * counts.x + x];
            if (cell.isCovered) continue;
            const PixelBox box = BoxOf({x, y}), part = box.Within(figure.box);
            if (figure.IsTriangle() && !TriangleOf(figure).Touches(part)) continue;
            if (!figure.IsTriangle() && part == box) {
                cell.isCovered = figure.HidesAllBelow(box);
                if (!cell.isCovered && figure.ShowsNothing(box)) continue;
            }
            cell.hash = CombineHash(cell.hash, figure.hash);
            layers.push_back({index, std::exchange(cell.lowest, static_cast<int>(layers.size()))});
        }
}

} // namespace engine
