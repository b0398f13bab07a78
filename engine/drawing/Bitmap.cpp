/*
 * Decodes pictures through SDL_image into rows of RGBA pixels, writes them to files, and derives
 * changed copies. `Decode` and the save functions throw `std::runtime_error` when SDL reports a
 * failure. The editing methods leave their source untouched, except `BleedColors`, which works in
 * place and finishes the copy that `WithPadding` makes.
 */
#include "engine/drawing/Bitmap.h"

#include <SDL_image.h>
#include <algorithm>
#include <fmt/format.h>
#include <memory>
#include <stdexcept>

namespace engine {
namespace {

using Surface = std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)>;

Surface Load(std::string_view content, glm::ivec2 wantedSize) {
    // Static, so that it is called only once, even if several threads load pictures at the same time.
    static const int formats = IMG_Init(IMG_INIT_PNG | IMG_INIT_JPG);
    (void)formats;
    SDL_RWops* file = SDL_RWFromConstMem(content.data(), static_cast<int>(content.size()));
    // SVG is text and may begin with a declaration or comments, so the tag is searched for near
    // the start. Only SVG pictures use `wantedSize`; others keep their own size.
    const bool isSvg = content.substr(0, 512).find("<svg") != std::string_view::npos;
    // The 0 tells SDL_image not to close the file, so that the call below closes it exactly once
    // in both cases.
    SDL_Surface* loaded = isSvg ? IMG_LoadSizedSVG_RW(file, wantedSize.x, wantedSize.y) : IMG_Load_RW(file, 0);
    SDL_RWclose(file);
    if (loaded == nullptr) throw std::runtime_error(fmt::format("This isn't a picture: {}", IMG_GetError()));
    return {loaded, &SDL_FreeSurface};
}

} // namespace

// The width is widened before multiplying, so that the product can't overflow an int. Skipping the
// fill relies on new pixels already being equal to `Pixel{}`.
Bitmap::Bitmap(glm::ivec2 size, Pixel fill) : size(size), pixels(std::size_t(size.x) * size.y) {
    if (fill != Pixel{}) std::ranges::fill(pixels, fill);
}

// The memory comes from `calloc`, so it must be released with `free`.
void* AllocateZeroed(std::size_t bytes) {
    if (void* memory = std::calloc(bytes, 1)) return memory;
    throw std::bad_alloc();
}

Bitmap Bitmap::Decode(std::string_view content, glm::ivec2 wantedSize) {
    Surface surface = Load(content, wantedSize);
    // `Pixel` values are copied as raw bytes below, so their order must match. The conversion
    // finishes before `reset` frees the old surface, and if it fails, the null check catches that.
    if (surface->format->format != SDL_PIXELFORMAT_RGBA32)
        surface.reset(SDL_ConvertSurfaceFormat(surface.get(), SDL_PIXELFORMAT_RGBA32, 0));
    if (!surface) throw std::runtime_error(SDL_GetError());
    Bitmap bitmap({surface->w, surface->h});
    for (int y = 0; y < surface->h; ++y) {
        // Rows in a surface can end with unused bytes, so each one is found through `pitch`
        // instead of copying everything at once.
        const auto* row = static_cast<const std::uint8_t*>(surface->pixels) + std::ptrdiff_t(y) * surface->pitch;
        std::copy_n(reinterpret_cast<const Pixel*>(row), surface->w, bitmap.Row(y));
    }
    return bitmap;
}

static void SaveBitmap(const Bitmap& bitmap, const std::string& path, int (*save)(SDL_Surface*, const char*)) {
    const glm::ivec2 size = bitmap.Size();
    // The surface borrows the bitmap's pixels without copying them, and freeing it leaves them
    // alone. The cast is needed because SDL takes a non-const pointer.
    const Surface surface(SDL_CreateRGBSurfaceWithFormatFrom(const_cast<Pixel*>(bitmap.Row(0)), size.x, size.y, 32,
                                                             size.x * int(sizeof(Pixel)), SDL_PIXELFORMAT_RGBA32),
                          &SDL_FreeSurface);
    if (!surface || save(surface.get(), path.c_str()) != 0)
        throw std::runtime_error(fmt::format("Can't write {}: {}", path, SDL_GetError()));
}

void Bitmap::SavePng(const std::string& path) const { SaveBitmap(*this, path, &IMG_SavePNG); }

void Bitmap::SaveJpg(const std::string& path) const {
    constexpr int quality = 85;
    // The lambda captures nothing, since `quality` is a constant, so it converts to the plain
    // function pointer that `SaveBitmap` takes.
    SaveBitmap(*this, path, [](SDL_Surface* surface, const char* file) { return IMG_SaveJPG(surface, file, quality); });
}

Bitmap Bitmap::Part(glm::ivec2 from, glm::ivec2 partSize) const {
    Bitmap part(partSize);
    // The rectangle must lie inside this bitmap: each row is copied from its first pixel onwards,
    // without clipping.
    for (int y = 0; y < partSize.y; ++y) std::copy_n(&At(from.x, from.y + y), partSize.x, part.Row(y));
    return part;
}

Bitmap Bitmap::Resized(glm::ivec2 newSize) const {
    Bitmap result(newSize);
    const glm::vec2 step = glm::vec2(size) / glm::vec2(newSize);
    for (int y = 0; y < newSize.y; ++y) {
        // Each range holds at least one old pixel, even when enlarging. Shrinking a height of 5 to
        // 2 gives a step of 2.5 and the rows 0 to 1 and 2 to 4.
        const int fromY = int(y * step.y), toY = std::clamp(int((y + 1) * step.y), fromY + 1, size.y);
        for (int x = 0; x < newSize.x; ++x) {
            const int fromX = int(x * step.x), toX = std::clamp(int((x + 1) * step.x), fromX + 1, size.x);
            // The mean of the old pixels that the new one covers. Opaque pixels count more than transparent ones.
            int r = 0, g = 0, b = 0, a = 0;
            for (int sy = fromY; sy < toY; ++sy)
                for (int sx = fromX; sx < toX; ++sx) {
                    const Pixel& from = At(sx, sy);
                    r += from.r * from.a, g += from.g * from.a, b += from.b * from.a, a += from.a;
                }
            // Fully transparent areas keep the default pixel, and the division by `a` is avoided.
            if (a == 0) continue;
            const int count = (toX - fromX) * (toY - fromY);
            // Adding half the divisor rounds to the nearest value. An opaque red pixel and a fully
            // transparent green one give pure red with an alpha of (255 + 1) / 2 = 128.
            const auto mean = [a](int sum) { return static_cast<std::uint8_t>((sum + a / 2) / a); };
            result.At(x, y) = {mean(r), mean(g), mean(b), static_cast<std::uint8_t>((a + count / 2) / count)};
        }
    }
    return result;
}

Bitmap Bitmap::Greyscale() const {
    Bitmap result = *this;
    for (Pixel& pixel : result.pixels) {
        // The weights add up to 256, so the shift by 8 divides by their sum and white stays at
        // 255.
        const auto grey = static_cast<std::uint8_t>((pixel.r * 54 + pixel.g * 183 + pixel.b * 19) >> 8);
        pixel = {grey, grey, grey, pixel.a};
    }
    return result;
}

Bitmap Bitmap::WithPadding() const {
    // One extra pixel on every side; the rows are therefore copied one down and one to the right.
    Bitmap padded(size + 2);
    for (int y = 0; y < size.y; ++y) std::copy_n(Row(y), size.x, padded.Row(y + 1) + 1);
    padded.BleedColors();
    return padded;
}

// Gives transparent pixels next to visible ones their mean colour, so that filtering across an
// edge doesn't mix in an unrelated one. The colour spreads by one pixel only: changed pixels keep
// an alpha of 0, so `visible` still skips them and the scan order doesn't matter.
void Bitmap::BleedColors() {
    const auto visible = [this](int x, int y) {
        return x >= 0 && y >= 0 && x < size.x && y < size.y && At(x, y).a != 0;
    };
    for (int y = 0; y < size.y; ++y) {
        for (int x = 0; x < size.x; ++x) {
            if (At(x, y).a != 0) continue;
            int r = 0, g = 0, b = 0, count = 0;
            for (int ny = y - 1; ny <= y + 1; ++ny)
                for (int nx = x - 1; nx <= x + 1; ++nx) {
                    if (!visible(nx, ny)) continue;
                    const Pixel& neighbour = At(nx, ny);
                    r += neighbour.r, g += neighbour.g, b += neighbour.b, ++count;
                }
            // Without a visible neighbour there is no mean, and the pixel keeps its colour.
            if (count == 0) continue;
            At(x, y) = {std::uint8_t(r / count), std::uint8_t(g / count), std::uint8_t(b / count), 0};
        }
    }
}

} // namespace engine
