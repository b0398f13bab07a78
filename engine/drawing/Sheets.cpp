#include "engine/drawing/Sheets.h"

#include <algorithm>

namespace engine {
namespace {

constexpr int sheetSize = 2048;
constexpr std::size_t minMemory = std::size_t(96) << 20, bytesPerPixel = 194; // for each pixel of the screen
constexpr int framesBetweenForcedFrees = 60;
constexpr int framesUntilOutdatedGo = 15;
constexpr int largestGathered = 160; // side length in pixels; a few larger ones would take the space of many small ones
constexpr int gatheredInAFrame = 100'000; // pixels
// In pixels from the top of the newest sheet. The space below is kept for new textures. If gathered ones filled it, the
// game would start one sheet after another.
constexpr int gatheredUpTo = sheetSize * 3 / 4;

/// A row of the shared sheet, for textures of similar height.
struct Shelf {
    int top, height, end;
};

struct {
    std::vector<std::shared_ptr<TextureSheet>> all;
    std::optional<Texture> shared;
    std::vector<Shelf> shelves; // the rows of `shared`
    std::size_t memoryLimit = std::size_t(208) << 20;
    std::uint64_t frame = 1, lastForced = 0, outdatedUpTo = 0;
    int gathered = 0; // pixels that were gathered in this frame
} sheets;

std::shared_ptr<TextureSheet> Keep(TextureSheet sheet) {
    sheets.all.push_back(std::make_shared<TextureSheet>(std::move(sheet)));
    Sheets::NoteUse(*sheets.all.back());
    return sheets.all.back();
}

int EndOfShelves() { return sheets.shelves.empty() ? 0 : sheets.shelves.back().top + sheets.shelves.back().height; }

std::optional<glm::ivec2> TakeRoom(glm::ivec2 size) {
    const auto fits = [size](const Shelf& shelf) {
        return shelf.height >= size.y && shelf.height <= size.y * 4 / 3 + 4 && shelf.end + size.x <= sheetSize;
    };
    auto shelf = std::ranges::find_if(sheets.shelves, fits);
    if (shelf == sheets.shelves.end()) {
        const int top = EndOfShelves();
        const int height = (size.y + 3) / 4 * 4;
        if (top + height > sheetSize) return std::nullopt;
        shelf = sheets.shelves.insert(shelf, {top, height, 0});
    }
    shelf->end += size.x;
    return glm::ivec2(shelf->end - size.x, shelf->top);
}

void BeginSharedSheet() {
    constexpr int spotSize = 4;
    const auto sheet = Keep(TextureSheet(glm::ivec2(sheetSize)));
    sheets.shared.emplace(sheet, glm::ivec2(0), glm::ivec2(sheetSize));
    sheets.shelves.clear();
    const glm::ivec2 spot = TakeRoom(glm::ivec2(spotSize)).value();
    sheet->Write(spot, Bitmap(glm::ivec2(spotSize), {255, 255, 255, 255}));
    sheet->whiteSpot = glm::vec2(spot + spotSize / 2) / float(sheetSize);
}

} // namespace

const Texture& Sheets::Shared() {
    if (!sheets.shared) BeginSharedSheet();
    return *sheets.shared;
}

Texture Sheets::Place(Bitmap padded) {
    const glm::ivec2 size = padded.Size() - 2;
    if (std::max(size.x, size.y) <= largestShared) return PlaceShared(padded);
    return {Keep(TextureSheet(std::move(padded))), {1, 1}, size};
}

Texture Sheets::PlaceShared(const Bitmap& padded) {
    std::optional<glm::ivec2> place = sheets.shared ? TakeRoom(padded.Size()) : std::nullopt;
    if (!place) {
        BeginSharedSheet();
        place = TakeRoom(padded.Size());
    }
    Shared().Sheet()->Write(place.value(), padded);
    return {Shared().Sheet(), *place + 1, padded.Size() - 2};
}

void Sheets::Gather(Texture& texture) {
    const bool isLeftBehind = texture.Sheet()->whiteSpot && texture.Sheet() != Shared().Sheet();
    if (!isLeftBehind || std::max(texture.Size().x, texture.Size().y) > largestGathered) return;
    if (sheets.gathered >= gatheredInAFrame || EndOfShelves() >= gatheredUpTo) return;
    sheets.gathered += texture.Size().x * texture.Size().y;
    texture = PlaceShared(texture.Sheet()->bitmap.Part(texture.Origin() - 1, texture.Size() + 2));
}

void Sheets::NoteUse(TextureSheet& sheet) { sheet.lastUse = sheets.frame; }
void Sheets::SetMemoryLimit(std::size_t bytes) { sheets.memoryLimit = bytes; }

void Sheets::Outdate(int frames) { sheets.outdatedUpTo = sheets.frame + frames; }

std::shared_ptr<TextureSheet> Sheets::BeginFrame(glm::ivec2 screen) {
    ++sheets.frame;
    sheets.gathered = 0;
    std::size_t bytes = 0;
    for (const auto& sheet : sheets.all) bytes += sizeof(Pixel) * sheet->bitmap.Size().x * sheet->bitmap.Size().y;
    if (sheets.all.empty()) return nullptr;
    const auto oldest = *std::ranges::min_element(sheets.all, {}, [](const auto& sheet) { return sheet->lastUse; });
    const bool isOutdated =
        oldest->lastUse <= sheets.outdatedUpTo && oldest->lastUse + framesUntilOutdatedGo < sheets.frame;
    const std::size_t wanted = std::max(minMemory, bytesPerPixel * screen.x * screen.y);
    if (bytes <= std::min(wanted, sheets.memoryLimit) && !isOutdated) return nullptr;
    // Free the oldest sheet even if it is still in use, but not in every frame. Pictures that are still needed are
    // drawn again.
    if (oldest->lastUse + 1 >= sheets.frame) {
        if (sheets.frame < sheets.lastForced + framesBetweenForcedFrees) return nullptr;
        sheets.lastForced = sheets.frame;
    }
    if (sheets.shared && sheets.shared->Sheet() == oldest) sheets.shared.reset();
    std::erase(sheets.all, oldest);
    return oldest;
}

} // namespace engine
