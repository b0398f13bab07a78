#pragma once

#include <cstdint>
#include <cstdlib>
#include <glm/vec2.hpp>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

/// One pixel of a bitmap. Its colour doesn't depend on its opacity: half-transparent white is 255, 255, 255, 128.
struct Pixel {
    std::uint8_t r = 0, g = 0, b = 0, a = 0;
    bool operator==(const Pixel&) const = default;
};

void* AllocateZeroed(std::size_t bytes);

/// Allocates memory that is already zeroed, and doesn't clear it again.
template <class T> struct ZeroedAllocator {
    using value_type = T;
    T* allocate(std::size_t count) { return static_cast<T*>(AllocateZeroed(count * sizeof(T))); }
    void deallocate(T* memory, std::size_t) { std::free(memory); }
    void construct(T*) {}
    bool operator==(const ZeroedAllocator&) const = default;
};

/// Pixels in memory, row by row from the top.
class Bitmap {
public:
    Bitmap() = default;
    /// A large transparent bitmap takes hardly any time or memory until it is written to.
    explicit Bitmap(glm::ivec2 size, Pixel fill = {});

    /// Reads an SVG, PNG or JPG file. An SVG is drawn to fit `wantedSize`, the others keep their own size. Throws if
    /// the content isn't a picture.
    static Bitmap Decode(std::string_view content, glm::ivec2 wantedSize = {0, 0});
    /// Throws if the file can't be written.
    void SavePng(const std::string& path) const;
    void SaveJpg(const std::string& path) const;

    glm::ivec2 Size() const { return size; }
    bool IsEmpty() const { return pixels.empty(); }
    Pixel& At(int x, int y) { return pixels[std::size_t(y) * size.x + x]; }
    const Pixel& At(int x, int y) const { return pixels[std::size_t(y) * size.x + x]; }
    Pixel* Row(int y) { return pixels.data() + std::size_t(y) * size.x; }
    const Pixel* Row(int y) const { return pixels.data() + std::size_t(y) * size.x; }

    /// Changes the size, and reuses the memory as far as possible. The pixels are only kept if the size stays the same.
    void Reshape(glm::ivec2 newSize) {
        if (newSize == size) return;
        size = newSize;
        pixels.clear();
        pixels.resize(std::size_t(size.x) * size.y);
    }
    Bitmap Part(glm::ivec2 from, glm::ivec2 partSize) const;
    Bitmap Resized(glm::ivec2 newSize) const;
    Bitmap Greyscale() const;
    /// Returns a copy that is larger by one transparent pixel on each side. Transparent pixels get the colour of
    /// visible neighbours, so that no dark lines appear where edges are smoothed.
    Bitmap WithPadding() const;

private:
    void BleedColors();

    glm::ivec2 size{0};
    std::vector<Pixel, ZeroedAllocator<Pixel>> pixels;
};

} // namespace engine
