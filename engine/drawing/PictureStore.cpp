#include "engine/drawing/PictureStore.h"

#include "engine/assets/Assets.h"
#include "engine/core/InParallel.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Task.h"
#include "engine/drawing/DrawnPictures.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Sheets.h"

#include <algorithm>
#include <cmath>
#include <fmt/core.h>
#include <functional>
#include <glm/common.hpp>
#include <malloc.h>
#include <map>
#include <pugixml.hpp>
#include <thread>
#include <unordered_map>

namespace engine {

namespace {

using SizePolicy = PictureStore::SizePolicy;

constexpr int largestTexture = 4096;
constexpr std::size_t maxThreads = 8;
constexpr int steadyFrames = 10;
constexpr int framesOfAResize = 30;   // after the last change of the screen's size
constexpr int largeArea = 320 * 320;  // pixels; larger pictures take longer to draw than a frame can spare
constexpr int sketchArea = 200 * 200; // pixels of the small version that first replaces a large picture

/// The entry for one picture in its folder's slices.json.
struct Slice {
    glm::vec2 size{0};
    glm::vec4 border{0};
    Picture::Material material;
    void Describe(Fields& f) {
        f("size", size)("border", border);
        f("material", material.picture)("materialInset", material.inset)("materialRadius", material.radius);
    }
};

/// A picture that has to be drawn in a certain size.
struct Job {
    Job(Picture::Source& source, glm::ivec2 size, bool greyscale)
        : source(&source), size(size), greyscale(greyscale), path(source.path), light(source.light) {}

    /// Can run on any thread.
    void Draw() {
        try {
            const std::string content = Assets::Read(path);
            const std::string name = fmt::format("{:016x}-{}x{}-{}{}", std::hash<std::string>()(content), size.x,
                                                 size.y, light, greyscale ? "-grey" : "");
            if (auto kept = DrawnPictures::Find(name, size + 2)) {
                padded = *std::move(kept);
                return;
            }
            Bitmap bitmap = Bitmap::Decode(content, size);
            if (bitmap.Size() != size) bitmap = bitmap.Resized(size);
            if (light > 0) Light::Apply(bitmap, light);
            padded = (greyscale ? bitmap.Greyscale() : std::move(bitmap)).WithPadding();
            DrawnPictures::Keep(name, padded);
        } catch (...) {
            Log::CurrentException(path);
        }
    }
    const Texture* Keep() {
        if (padded.IsEmpty()) {
            source->path.clear(); // it can't be read, so don't try again
            return nullptr;
        }
        source->drawn.push_back({greyscale, Sheets::Place(std::move(padded))});
        return &source->drawn.back().texture;
    }

    Picture::Source* source;
    glm::ivec2 size;
    bool greyscale;
    std::string path;
    float light;
    Bitmap padded;
};

/// Jobs that are done in the background, on a single thread.
struct Order {
    std::shared_ptr<std::vector<Job>> jobs;
    std::shared_ptr<Task> task;
};

struct {
    std::unordered_map<std::string, std::unique_ptr<Picture::Source>> sources;
    std::vector<Job> missing, toOrder; // of the frame that is being made
    std::vector<Order> orders;
    bool notesMissing = false, wasFreeing = false;
    std::map<std::string, std::map<std::string, Slice>> slicesOfFolders;
    std::uint64_t frame = 1, resizeEnds = 0;
    glm::ivec2 screen{0};
    SizePolicy sizePolicy = SizePolicy::Near;
} store;

const Texture* InUse(Texture& texture) {
    Sheets::Gather(texture);
    return &texture;
}

bool IsLarge(glm::ivec2 size) { return size.x * size.y > largeArea; }
float Ratio(glm::ivec2 size, glm::ivec2 to) { return float(size.x + size.y) / float(to.x + to.y); }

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
    const std::size_t slash = name.rfind('/') + 1; // 0 if the name has no slash
    const auto& slices = SlicesOf(name.substr(0, slash));
    if (const auto slice = slices.find(name.substr(slash)); slice != slices.end()) {
        source.border = slice->second.border;
        source.material = slice->second.material;
    }
    source.light = Light::StrengthFor(name);
    source.path = *path;
}

void StartInBackground(std::vector<Job> jobs) {
    if (jobs.empty()) return;
    auto shared = std::make_shared<std::vector<Job>>(std::move(jobs));
    store.orders.push_back({shared, Task::Run([shared] {
                                for (Job& job : *shared) job.Draw();
                            })});
}

/// Draws each large picture in a background task of its own, and all small ones together in a single task.
void StartOrders() {
    std::vector<Job> small;
    for (Job& job : store.toOrder) {
        if (IsLarge(job.size)) StartInBackground({std::move(job)});
        else small.push_back(std::move(job));
    }
    store.toOrder.clear();
    StartInBackground(std::move(small));
}

void KeepFinishedOrders() {
    std::erase_if(store.orders, [](const Order& order) {
        if (!order.task->IsDone()) return false;
        for (Job& job : *order.jobs) {
            job.source->isOrdered = false;
            job.Keep();
        }
        return true;
    });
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

PictureStore::SizePolicy PictureStore::CurrentSizePolicy() { return store.sizePolicy; }
void PictureStore::SetSizePolicy(SizePolicy sizePolicy) { store.sizePolicy = sizePolicy; }

void PictureStore::WaitForBackground() {
    for (const Order& order : store.orders)
        while (!order.task->IsDone()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void PictureStore::BeginFrame(glm::ivec2 screen) {
    ++store.frame;
    if (store.screen != screen && store.screen != glm::ivec2(0)) {
        store.resizeEnds = store.frame + framesOfAResize;
        Sheets::Outdate(framesOfAResize);
    }
    store.screen = screen;
    store.notesMissing = true;
    const auto freed = Sheets::BeginFrame(screen);
    // After freeing a series of sheets, return the memory to the system. The allocator would keep the holes, although
    // hardly any later picture fits into them.
    if (std::exchange(store.wasFreeing, freed != nullptr) && !freed) malloc_trim(0);
    if (freed)
        for (const auto& [name, source] : store.sources)
            std::erase_if(source->drawn, [&](const auto& drawn) { return drawn.texture.Sheet() == freed; });
    KeepFinishedOrders();
}

bool PictureStore::DrawMissing() {
    StartOrders();
    if (store.missing.empty()) {
        store.notesMissing = false;
        return false;
    }
    std::vector<Job> missing = std::exchange(store.missing, {});
    InParallel(missing.size(), maxThreads, [&](std::size_t i) { missing[i].Draw(); });
    // Place the tallest first, which wastes the least space in the rows of a sheet.
    std::stable_sort(missing.begin(), missing.end(), [](auto& a, auto& b) { return a.size.y > b.size.y; });
    for (Job& each : missing) each.Keep();
    return true;
}

// ---------------------------------------------------------------- one picture

const Texture* Picture::Source::At(glm::vec2 pixels, bool greyscale) {
    if (path.empty()) return nullptr;
    // Use the same scale for both directions: a stretched picture is drawn large enough for the longer one, up to twice
    // the smaller scale. A shade that covers the whole screen doesn't need more pixels.
    const glm::vec2 scales = glm::abs(pixels) / size;
    float scale = std::min(std::max(scales.x, scales.y), 2 * std::min(scales.x, scales.y));
    if (!(scale > 0)) return nullptr;
    scale = std::min(scale, largestTexture / std::max(size.x, size.y));
    if (!isVector) scale = std::min(scale, 1.0f);
    glm::ivec2 wanted = glm::max(glm::ivec2(1), glm::ivec2(glm::round(size * scale)));
    if (Texture* exact = FindExact(wanted, greyscale)) return InUse(*exact);

    Texture* nearest = store.sizePolicy != SizePolicy::Exact ? FindNearest(wanted, greyscale) : nullptr;
    const float ratio = nearest != nullptr ? Ratio(nearest->Size(), wanted) : 0;
    const bool isNear = ratio >= 0.6f && ratio <= 2; // the difference is hardly visible in motion
    if (isNear && !IsSteady(wanted)) return InUse(*nearest);
    const bool canWait = isNear || (nearest != nullptr && store.frame < store.resizeEnds);
    if (store.sizePolicy == SizePolicy::Background && (canWait || IsLarge(wanted))) {
        if (!std::exchange(isOrdered, true)) store.toOrder.emplace_back(*this, wanted, greyscale);
        if (nearest != nullptr) return nearest;
        wanted = glm::max(glm::vec2(1), glm::vec2(wanted) * std::sqrt(float(sketchArea) / float(wanted.x * wanted.y)));
    }

    Job job(*this, wanted, greyscale);
    if (!store.notesMissing) {
        job.Draw();
        return job.Keep();
    }
    const auto isSame = [&](const Job& other) {
        return other.source == this && other.size == wanted && other.greyscale == greyscale;
    };
    if (std::ranges::none_of(store.missing, isSame)) store.missing.push_back(std::move(job));
    return nullptr;
}

Texture* Picture::Source::FindExact(glm::ivec2 wanted, bool greyscale) {
    for (Drawn& each : drawn)
        if (each.texture.Size() == wanted && each.greyscale == greyscale) return &each.texture;
    return nullptr;
}

/// Finds the texture with the most similar size. Prefers larger ones, since enlarging looks worse than shrinking.
Texture* Picture::Source::FindNearest(glm::ivec2 wanted, bool greyscale) {
    Texture* best = nullptr;
    float least = 0;
    for (Drawn& each : drawn) {
        if (each.greyscale != greyscale) continue;
        const float ratio = Ratio(each.texture.Size(), wanted);
        const float distance = ratio >= 1 ? ratio - 1 : 1.5f * (1 / ratio - 1);
        if (best == nullptr || distance < least) best = &each.texture, least = distance;
    }
    return best;
}

/// Returns whether this size has been requested for a while: the picture isn't growing or shrinking, even slowly.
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

} // namespace engine
