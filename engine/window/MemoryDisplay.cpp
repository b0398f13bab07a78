#include "engine/window/MemoryDisplay.h"

#include "engine/drawing/cells/MemoryTarget.h"

#include <SDL.h>
#include <stdexcept>

namespace engine {
namespace {

/// Returns the areas that have changed. Each is a request to the desktop, so adjacent rows of cells are combined.
std::span<const SDL_Rect> ChangedAreas(const FrameCells& cells) {
    static std::vector<SDL_Rect> areas; // static, so that its memory is reused
    areas.clear();
    for (const int cell : cells.Changed()) {
        const PixelBox box = cells.BoxOf(cell);
        const SDL_Rect area{box.from.x, box.from.y, box.Size().x, box.Size().y};
        if (areas.empty() || areas.back().y + areas.back().h < area.y) areas.push_back(area);
        else SDL_UnionRect(&areas.back(), &area, &areas.back());
    }
    return areas;
}

} // namespace

glm::ivec2 MemoryDisplay::Size() const {
    glm::ivec2 size(0);
    SDL_GetWindowSize(window, &size.x, &size.y);
    return size;
}

void MemoryDisplay::ShowStretched(glm::ivec2 frameSize, const FrameCells& cells) {
    smaller.Reshape(frameSize); // a new size discards the pixels, but then all cells have changed
    MemoryTarget{smaller.Row(0), frameSize, frameSize.x, true}.Draw(cells);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> source(
        SDL_CreateRGBSurfaceWithFormatFrom(smaller.Row(0), frameSize.x, frameSize.y, 32,
                                           frameSize.x * int(sizeof(Pixel)), SDL_PIXELFORMAT_XRGB8888),
        &SDL_FreeSurface);
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (!source || surface == nullptr) throw std::runtime_error(SDL_GetError());
    if (SDL_SoftStretchLinear(source.get(), nullptr, surface, nullptr) != 0) // fails if the pixel formats differ
        SDL_BlitScaled(source.get(), nullptr, surface, nullptr);
    SDL_UpdateWindowSurface(window);
}

void MemoryDisplay::Show(const Frame& frame, const FrameCells& cells) {
    if (frame.Size() != Size()) return ShowStretched(frame.Size(), cells);
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (surface == nullptr) throw std::runtime_error(SDL_GetError());
    const glm::ivec2 size(surface->w, surface->h);
    constexpr int pixelBytes = sizeof(Pixel);
    const Uint32 format = surface->format->format;
    if (format == SDL_PIXELFORMAT_XRGB8888 || format == SDL_PIXELFORMAT_ARGB8888) {
        MemoryTarget{static_cast<Pixel*>(surface->pixels), size, surface->pitch / pixelBytes, true}.Draw(cells);
    } else {
        unconverted.Reshape(size); // a new size discards the pixels, but then all cells have changed
        MemoryTarget::Of(unconverted).Draw(cells);
        SDL_ConvertPixels(size.x, size.y, SDL_PIXELFORMAT_RGBA32, unconverted.Row(0), size.x * pixelBytes, format,
                          surface->pixels, surface->pitch);
    }
    const std::span<const SDL_Rect> areas = ChangedAreas(cells);
    SDL_UpdateWindowSurfaceRects(window, areas.data(), static_cast<int>(areas.size()));
}

} // namespace engine
