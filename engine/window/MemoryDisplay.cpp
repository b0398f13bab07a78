#include "engine/window/MemoryDisplay.h"

#include "engine/drawing/PixelRows.h"

#include <SDL.h>
#include <filesystem>
#include <stdexcept>

namespace engine {
namespace {

/// By its device. Asking the drivers would load the imitation of a card, which takes longer than the game's start.
bool HasGraphicsCard() {
    std::error_code missing;
    for (const auto& device : std::filesystem::directory_iterator("/dev/dri", missing))
        if (device.path().filename().string().starts_with("render")) return true;
    return std::filesystem::exists("/dev/nvidiactl", missing) || std::filesystem::exists("/dev/dxg", missing);
}

void Copy(const Bitmap& from, const PixelBox& box, SDL_Surface& to) {
    const Uint32 format = to.format->format;
    for (int y = box.from.y; y < box.to.y; ++y) {
        void* row =
            static_cast<Uint8*>(to.pixels) + std::ptrdiff_t(y) * to.pitch + box.from.x * to.format->BytesPerPixel;
        if (format == SDL_PIXELFORMAT_XRGB8888 || format == SDL_PIXELFORMAT_ARGB8888)
            rows::SwapRedAndBlue(static_cast<Pixel*>(row), &from.At(box.from.x, y), box.Size().x);
        else
            SDL_ConvertPixels(box.Size().x, 1, SDL_PIXELFORMAT_RGBA32, &from.At(box.from.x, y),
                              from.Size().x * int(sizeof(Pixel)), format, row, to.pitch);
    }
}

} // namespace

std::unique_ptr<Display> MemoryDisplay::OpenIfBetter(SDL_Window* window) {
    if (const char* wish = SDL_GetHint(SDL_HINT_RENDER_DRIVER)) { // the player's word holds
        if (std::string_view(wish) != "software") return nullptr;
    } else if (HasGraphicsCard()) {
        return nullptr;
    }
    SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0");
    return SDL_GetWindowSurface(window) != nullptr ? std::make_unique<MemoryDisplay>(window) : nullptr;
}

glm::ivec2 MemoryDisplay::Size() const {
    glm::ivec2 size(0);
    SDL_GetWindowSize(window, &size.x, &size.y);
    return size;
}

void MemoryDisplay::Show(const Frame& frame, std::span<const PixelBox> changed) {
    SDL_Surface* surface = SDL_GetWindowSurface(window);
    if (surface == nullptr) throw std::runtime_error(SDL_GetError());
    target.bitmap.Reshape(frame.Size()); // with another size, all of it has changed
    static std::vector<SDL_Rect> areas;  // kept for its memory
    areas.clear();
    for (const PixelBox& each : changed) {
        const PixelBox box = each.Within({{0, 0}, {surface->w, surface->h}});
        if (box.IsEmpty()) continue;
        target.Redraw(frame, box);
        Copy(target.bitmap, box, *surface);
        areas.push_back({box.from.x, box.from.y, box.Size().x, box.Size().y});
    }
    SDL_UpdateWindowSurfaceRects(window, areas.data(), static_cast<int>(areas.size()));
}

} // namespace engine
