#include "engine/drawing/PictureStore.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <glm/common.hpp>
#include <map>
#include <pugixml.hpp>
#include <thread>
#include <unordered_map>

namespace engine {

/// A sheet that is filled in rows, each as high as its first texture.
struct SharedSheet {
    std::shared_ptr<TextureSheet> pixels;
    std::uint64_t lastUse = 0;
    int rowTop = 0, rowHeight = 0, rowEnd = 0;

    std::size_t Bytes() const {
        const glm::ivec2 size = pixels->bitmap.Size();
        return std::size_t(size.x) * size.y * sizeof(Pixel);
    }
    bool Take(glm::ivec2 size, glm::ivec2& place) {
        const glm::ivec2 whole = pixels->bitmap.Size();
        if (rowEnd + size.x > whole.x || (size.y > rowHeight && rowEnd > 0)) {
            // Somewhat higher ones begin a new row; the rest of this one is lost.
            if (rowTop + rowHeight + size.y > whole.y) return false;
            rowTop += rowHeight;
            rowEnd = rowHeight = 0;
        }
        if (rowTop + size.y > whole.y || size.x > whole.x) return false;
        rowHeight = std::max(rowHeight, size.y);
        place = {rowEnd, rowTop};
        rowEnd += size.x;
        return true;
    }
};

namespace {

constexpr int sheetSize = 2048;
constexpr int largestShared = 320; // pixels; larger ones have a sheet of their own
constexpr int largestTexture = 4096;
constexpr int steadyFrames = 10;

/// What a folder's slices.json says of one picture.
struct Slice {
    glm::vec2 size{0};
    glm::vec4 border{0};
    void Describe(Fields& f) { f("size", size)("border", border); }
};

struct Missing {
    Picture::Source* source;
    glm::ivec2 size;
    bool greyscale;
    Bitmap bitmap;
    bool operator==(const Missing& other) const {
        return source == other.source && size == other.size && greyscale == other.greyscale;
    }
};

struct {
    std::unordered_map<std::string, std::unique_ptr<Picture::Source>> sources;
    std::vector<Missing> missing; // in the frame that is drawn
    bool notesMissing = false;
    std::map<std::string, std::map<std::string, Slice>> slicesOfFolders;
    std::vector<std::unique_ptr<SharedSheet>> sheets;
    std::size_t memoryLimit = std::size_t(256) << 20;
    std::uint64_t frame = 1, lastForced = 0;
    bool exact = false;
} store;

const std::map<std::string, Slice>& SlicesOf(const std::string& folder) {
    const auto [found, isNew] = store.slicesOfFolders.try_emplace(folder);
    if (!isNew) return found->second;
    if (const auto content = Assets::TryRead("resources/" + folder + "slices.json")) {
        try {
            FromJson(*content, found->second);
        } catch (...) {
            Log::CurrentException("resources/" + folder + "slices.json");
        }
    }
    return found->second;
}

glm::vec2 SizeOfSvg(const std::string& content) {
    pugi::xml_document document;
    document.load_buffer(content.data(), content.size());
    const pugi::xml_node root = document.child("svg");
    glm::vec2 size(root.attribute("width").as_float(), root.attribute("height").as_float());
    if (size.x > 0 && size.y > 0) return size;
    glm::vec4 box(0);
    std::string text = root.attribute("viewBox").value();
    std::replace(text.begin(), text.end(), ' ', ',');
    Fields::ReadText(text, box);
    return {box.z, box.w};
}

void Load(const std::string& name, Picture::Source& source) {
    const auto path = Assets::FindResource(name);
    if (!path) {
        Log::Error("There is no picture {}", name);
        return;
    }
    const std::string content = Assets::Read(*path);
    source.isVector = path->ends_with(".svg");
    source.size = source.isVector ? SizeOfSvg(content) : glm::vec2(Bitmap::Decode(content).Size());
    if (!(source.size.x > 0 && source.size.y > 0)) throw std::runtime_error("it has no size");
    const std::size_t slash = name.rfind('/') + 1; // 0 when there is none
    const auto& slices = SlicesOf(name.substr(0, slash));
    if (const auto slice = slices.find(name.substr(slash)); slice != slices.end()) source.border = slice->second.border;
    source.path = *path;
}

Texture Place(Bitmap bitmap, SharedSheet*& sheet) {
    // A transparent rim smooths the edges of what is turned and keeps the neighbours on the sheet away.
    const glm::ivec2 size = bitmap.Size();
    Bitmap rimmed(size + 2);
    for (int y = 0; y < size.y; ++y) std::copy_n(bitmap.Row(y), size.x, rimmed.Row(y + 1) + 1);
    rimmed.BleedColors();

    const bool shares = std::max(size.x, size.y) <= largestShared;
    glm::ivec2 place{0};
    if (shares) {
        for (const auto& each : store.sheets) {
            if (each->pixels->bitmap.Size() != glm::ivec2(sheetSize) || !each->Take(rimmed.Size(), place)) continue;
            each->pixels->Write(place, rimmed);
            sheet = each.get();
            return {sheet->pixels, place + 1, size};
        }
    }
    store.sheets.push_back(std::make_unique<SharedSheet>());
    sheet = store.sheets.back().get();
    if (!shares) {
        sheet->pixels = std::make_shared<TextureSheet>(std::move(rimmed));
        sheet->rowTop = sheet->pixels->bitmap.Size().y; // it is full
        return {sheet->pixels, {1, 1}, size};
    }
    sheet->pixels = std::make_shared<TextureSheet>(Bitmap(glm::ivec2(sheetSize)));
    sheet->Take(rimmed.Size(), place);
    sheet->pixels->Write(place, rimmed);
    return {sheet->pixels, place + 1, size};
}

} // namespace

Picture::Source& PictureStore::Find(const std::string& name) {
    auto& source = store.sources[name];
    if (source) return *source;
    source = std::make_unique<Picture::Source>();
    try {
        Load(name, *source);
    } catch (...) {
        Log::CurrentException("Picture " + name);
    }
    return *source;
}

void PictureStore::SetMemoryLimit(std::size_t bytes) { store.memoryLimit = bytes; }
void PictureStore::SetExact(bool exact) { store.exact = exact; }

void PictureStore::BeginFrame() {
    ++store.frame;
    store.notesMissing = true;
    std::size_t bytes = 0;
    for (const auto& sheet : store.sheets) bytes += sheet->Bytes();
    if (bytes <= store.memoryLimit) return;
    SharedSheet& oldest = **std::min_element(store.sheets.begin(), store.sheets.end(),
                                             [](const auto& a, const auto& b) { return a->lastUse < b->lastUse; });
    // One that is still in use holds much that isn't; what is needed of it is drawn anew. Not in every frame, though.
    const bool inUse = oldest.lastUse + 1 >= store.frame;
    if (inUse && store.frame < store.lastForced + 60) return;
    if (inUse) store.lastForced = store.frame;
    Free(oldest);
}

bool PictureStore::DrawMissing() {
    if (store.missing.empty()) {
        store.notesMissing = false;
        return false;
    }
    std::vector<Missing> missing = std::exchange(store.missing, {});
    std::atomic<std::size_t> next = 0;
    const auto work = [&] {
        for (std::size_t i = next++; i < missing.size(); i = next++)
            missing[i].bitmap = missing[i].source->Render(missing[i].size, missing[i].greyscale);
    };
    {
        std::vector<std::jthread> helpers;
        const std::size_t processors = std::max(std::thread::hardware_concurrency(), 1u);
        while (helpers.size() + 1 < std::min(missing.size(), processors)) helpers.emplace_back(work);
        work();
    }
    // The highest first: they fill the rows of a sheet with the least waste.
    std::stable_sort(missing.begin(), missing.end(), [](auto& a, auto& b) { return a.size.y > b.size.y; });
    for (Missing& each : missing) each.source->Keep(std::move(each.bitmap), each.size, each.greyscale);
    return true;
}

void PictureStore::Free(SharedSheet& sheet) {
    for (const auto& [name, source] : store.sources)
        std::erase_if(source->drawn, [&](const auto& drawn) { return drawn.sheet == &sheet; });
    std::erase_if(store.sheets, [&](const auto& each) { return each.get() == &sheet; });
}

// ---------------------------------------------------------------- one picture

const Texture* Picture::Source::At(glm::vec2 pixels, bool greyscale) {
    if (path.empty()) return nullptr;
    // One scale for both directions: a stretched picture is drawn large enough for the longer one. A shade that is
    // pulled across the whole screen needs no more pixels for it.
    const glm::vec2 scales = glm::abs(pixels) / size;
    float scale = std::min(std::max(scales.x, scales.y), 2 * std::min(scales.x, scales.y));
    if (!(scale > 0)) return nullptr;
    scale = std::min(scale, largestTexture / std::max(size.x, size.y));
    if (!isVector) scale = std::min(scale, 1.0f);
    const glm::ivec2 wanted = glm::max(glm::ivec2(1), glm::ivec2(glm::round(size * scale)));

    Drawn* found = FindExact(wanted, greyscale);
    if (found == nullptr && !store.exact && !IsSteady(wanted)) found = FindNear(wanted, greyscale);
    if (found == nullptr) {
        if (!store.notesMissing) return Keep(Render(wanted, greyscale), wanted, greyscale);
        const Missing missing{this, wanted, greyscale, {}};
        if (std::find(store.missing.begin(), store.missing.end(), missing) == store.missing.end())
            store.missing.push_back(missing);
        return nullptr;
    }
    found->sheet->lastUse = store.frame;
    return &found->texture;
}

Picture::Source::Drawn* Picture::Source::FindExact(glm::ivec2 wanted, bool greyscale) {
    for (Drawn& each : drawn)
        if (each.size == wanted && each.greyscale == greyscale) return &each;
    return nullptr;
}

/// The size that is nearest above, or else below, as long as the difference can hardly be seen in motion.
Picture::Source::Drawn* Picture::Source::FindNear(glm::ivec2 wanted, bool greyscale) {
    Drawn* best = nullptr;
    float bestRatio = 0;
    for (Drawn& each : drawn) {
        if (each.greyscale != greyscale) continue;
        const float ratio = float(each.size.x + each.size.y) / float(wanted.x + wanted.y);
        if (ratio < 0.6f || ratio > 2) continue;
        const bool better = best == nullptr || (ratio >= 1 ? bestRatio < 1 || ratio < bestRatio : ratio > bestRatio);
        if (better) best = &each, bestRatio = ratio;
    }
    return best;
}

/// Whether this size has been wanted for a while: the picture isn't growing or shrinking, not even slowly.
bool Picture::Source::IsSteady(glm::ivec2 wanted) {
    std::erase_if(wishes, [](const Wish& wish) { return wish.last + 1 < store.frame; });
    const auto found =
        std::find_if(wishes.begin(), wishes.end(), [&](const Wish& wish) { return wish.size == wanted; });
    if (found == wishes.end()) {
        wishes.push_back({wanted, store.frame, store.frame});
        return false;
    }
    found->last = store.frame;
    return found->last - found->first >= steadyFrames;
}

Bitmap Picture::Source::Render(glm::ivec2 wanted, bool greyscale) const {
    try {
        Bitmap bitmap = Bitmap::Decode(Assets::Read(path), wanted);
        if (bitmap.Size() != wanted) bitmap = bitmap.Resized(wanted);
        return greyscale ? bitmap.Greyscale() : bitmap;
    } catch (...) {
        Log::CurrentException(path);
        return {};
    }
}

const Texture* Picture::Source::Keep(Bitmap bitmap, glm::ivec2 wanted, bool greyscale) {
    if (bitmap.IsEmpty()) {
        path.clear(); // it can't be read: once is enough
        return nullptr;
    }
    SharedSheet* sheet = nullptr;
    Texture texture = Place(std::move(bitmap), sheet);
    sheet->lastUse = store.frame;
    drawn.push_back({wanted, greyscale, sheet, std::move(texture)});
    return &drawn.back().texture;
}

} // namespace engine
