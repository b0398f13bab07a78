#include "engine/drawing/DrawnPictures.h"

#include "engine/core/Log.h"
#include "engine/core/Task.h"
#include "engine/platform/Files.h"

#include <algorithm>
#include <atomic>
#include <fmt/core.h>
#include <functional>
#include <vector>
#include <zlib.h>

namespace engine {
namespace fs = std::filesystem;

namespace {

constexpr std::uintmax_t maxBytes = 30 << 20;

fs::path home; // empty until `KeepIn` is called
std::atomic<std::uintmax_t> bytesKept = 0;

std::string StampOfProgram() {
    const fs::path program = fs::canonical("/proc/self/exe");
    return fmt::format("{:x}-{:x}", WrittenAtUtcTicks(program), fs::file_size(program));
}

/// If the folder is too large, deletes files until at most half the limit is used. Newer files are kept first.
void MakeRoom(const fs::path& folder) {
    std::uintmax_t bytes = 0;
    for (const fs::directory_entry& file : fs::directory_iterator(folder)) bytes += file.file_size();
    if (bytes > maxBytes) {
        // The dates are stored here, so that sorting doesn't read them from the disk again and again.
        std::vector<std::pair<fs::file_time_type, fs::directory_entry>> files;
        for (const fs::directory_entry& file : fs::directory_iterator(folder))
            files.emplace_back(file.last_write_time(), file);
        std::ranges::sort(files, std::greater());
        bytes = 0;
        for (const auto& [written, file] : files) {
            if (bytes + file.file_size() > maxBytes / 2) fs::remove(file);
            else bytes += file.file_size();
        }
    }
    bytesKept = bytes;
}

std::size_t BytesOf(glm::ivec2 size) { return sizeof(Pixel) * size.x * size.y; }

void Write(const fs::path& file, const Bitmap& picture) {
    uLongf size = compressBound(BytesOf(picture.Size()));
    std::string packed(size, '\0');
    if (compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(picture.Row(0)),
                  BytesOf(picture.Size()), Z_BEST_SPEED) != Z_OK)
        return;
    packed.resize(size);
    if (bytesKept.fetch_add(size) + size <= maxBytes) WriteFileUnsynced(file, packed);
}

} // namespace

void DrawnPictures::KeepIn(const fs::path& folder) {
    try {
        const fs::path ofThisBuild = folder / StampOfProgram();
        if (!fs::exists(ofThisBuild)) fs::remove_all(folder);
        fs::create_directories(ofThisBuild);
        MakeRoom(ofThisBuild);
        home = ofThisBuild;
    } catch (const std::exception& error) {
        Log::Warning("Drawn pictures aren't kept: {}", error.what());
    }
}

std::optional<Bitmap> DrawnPictures::Find(const std::string& name, glm::ivec2 size) {
    if (home.empty()) return std::nullopt;
    const FileContent packed = ReadFile(home / name);
    if (!packed) return std::nullopt;
    Bitmap picture(size);
    uLongf bytes = BytesOf(size);
    const int result = uncompress(reinterpret_cast<Bytef*>(picture.Row(0)), &bytes,
                                  reinterpret_cast<const Bytef*>(packed.bytes.data()), packed.bytes.size());
    if (result != Z_OK || bytes != BytesOf(size)) return std::nullopt;
    return picture;
}

void DrawnPictures::Keep(const std::string& name, const Bitmap& picture) {
    if (home.empty() || bytesKept > maxBytes) return;
    // If the disk is full, the picture just has to be drawn again later.
    Task::Run([file = home / name, picture] { Write(file, picture); });
}

} // namespace engine
