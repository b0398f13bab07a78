#include "engine/drawing/Light.h"

#include "engine/assets/Assets.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/drawing/Bitmap.h"
#include "engine/values/Color.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

namespace engine {
namespace {

// Widths as shares of the picture's longer side.
constexpr float bevelWidth = 0.012f, swellWidth = 0.05f, rimWidth = 0.055f;
constexpr glm::vec2 towardLight(-0.55f, -0.83f), towardSunset(0.9f, 0.43f); // y down
constexpr int smallestLit = 20;                                             // pixels
constexpr float inkBelow = 64, paintAbove = 96; // limits for a pixel's strongest colour channel

struct Settings {
    Color day{1, 1, 1, 1}, shade{0, 0, 0, 1}, sunset{1, 1, 1, 1};
    std::map<std::string, float> pictures;
    void Describe(Fields& f) { f("day", day)("shade", shade)("sunset", sunset)("pictures", pictures); }
};

const Settings& TheSettings() {
    static const auto* settings = [] {
        auto* read = new Settings; // never destroyed, since pictures may still be drawn when the process exits
        try {
            if (const auto file = Assets::TryRead("resources/light.json")) FromJson(*file, *read);
        } catch (...) {
            Log::CurrentException("resources/light.json");
        }
        return read;
    }();
    return *settings;
}

/// A number for each pixel, surrounded by zeros.
class HeightMap {
public:
    explicit HeightMap(glm::ivec2 size) : stride(size.x + 2), size(size), values(std::size_t(stride) * (size.y + 2)) {}

    float& At(int x, int y) { return values[(y + 1) * stride + x + 1]; }
    float At(int x, int y) const { return values[(y + 1) * stride + x + 1]; }

    /// Returns the direction that the surface faces. Its length is about 1 where an edge was sharp before the blur.
    glm::vec2 Facing(int x, int y) const {
        return glm::vec2(At(x - 1, y) - At(x + 1, y), At(x, y - 1) - At(x, y + 1)) * steepness;
    }

    /// Applies two box blurs in each direction. That looks smooth enough, and takes the same time at every width.
    HeightMap Blurred(float width) const {
        const int radius = std::max(1, static_cast<int>(std::lround(width)));
        HeightMap result = *this, between(size);
        for (int round = 0; round < 2; ++round) {
            result.BlurRowsInto(between, radius);
            between.BlurColumnsInto(result, radius);
        }
        result.steepness = static_cast<float>(radius) + 0.5f;
        return result;
    }

private:
    void BlurRowsInto(HeightMap& to, int radius) const {
        const float share = 1 / static_cast<float>(2 * radius + 1);
        for (int y = 0; y < size.y; ++y) {
            float sum = 0;
            for (int x = -radius; x < size.x; ++x) {
                sum += (x + radius < size.x ? At(x + radius, y) : 0) - (x > radius ? At(x - radius - 1, y) : 0);
                if (x >= 0) to.At(x, y) = sum * share;
            }
        }
    }
    void BlurColumnsInto(HeightMap& to, int radius) const {
        const float share = 1 / static_cast<float>(2 * radius + 1);
        std::vector<float> sums(size.x);
        for (int y = -radius; y < size.y; ++y) {
            const int coming = std::min(y + radius, size.y), going = std::max(y - radius - 1, -1);
            for (int x = 0; x < size.x; ++x) sums[x] += At(x, coming) - At(x, going);
            for (int x = 0; x < size.x && y >= 0; ++x) to.At(x, y) = sums[x] * share;
        }
    }

    int stride;
    glm::ivec2 size;
    std::vector<float> values;
    float steepness = 1;
};

glm::vec3 ToBytes(const Color& color) { return glm::vec3(color.r, color.g, color.b) * 255.0f; }
float Share(float value) { return std::clamp(value, 0.0f, 1.0f); }
float Strongest(const Pixel& pixel) { return std::max({pixel.r, pixel.g, pixel.b}); }

/// Returns how much of a pixel at the edge of a line is paint. Fully lit, such pixels would make the line look ragged.
float ShareCovered(const HeightMap& brightness, int x, int y) {
    const float own = brightness.At(x, y);
    const float full = std::max(
        {own, brightness.At(x - 1, y), brightness.At(x + 1, y), brightness.At(x, y - 1), brightness.At(x, y + 1)});
    return own / full;
}

} // namespace

float Light::StrengthFor(const std::string& picture) {
    float strength = 0;
    for (const auto& [beginning, each] : TheSettings().pictures) // sorted, so that the longest match comes last
        if (picture.starts_with(beginning)) strength = each;
    return strength;
}

void Light::Apply(Bitmap& bitmap, float strength) {
    const glm::ivec2 size = bitmap.Size();
    const auto side = static_cast<float>(std::max(size.x, size.y));
    if (side < smallestLit) return;

    HeightMap figure(size), paint(size), brightness(size);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            const Pixel& pixel = bitmap.At(x, y);
            brightness.At(x, y) = Strongest(pixel) - inkBelow;
            figure.At(x, y) = Share((pixel.a - 160) / 80.0f); // shadows and glows have no volume
            paint.At(x, y) = figure.At(x, y) * Share(brightness.At(x, y) / (paintAbove - inkBelow));
        }
    const HeightMap bevel = paint.Blurred(side * bevelWidth), swell = paint.Blurred(side * swellWidth);
    const float bevelShare = Share(side * bevelWidth / 1.5f); // a very thin bevel is fainter
    const HeightMap outline = figure.Blurred(side * rimWidth);

    const Settings& settings = TheSettings();
    const glm::vec3 day = ToBytes(settings.day), shade = ToBytes(settings.shade) / 255.0f;
    const glm::vec3 sunset = ToBytes(settings.sunset);
    for (int y = 0; y < size.y; ++y)
        for (int x = 0; x < size.x; ++x) {
            if (paint.At(x, y) <= 0) continue;
            const float weight = paint.At(x, y) * ShareCovered(brightness, x, y) * strength;
            const glm::vec2 edge = bevel.Facing(x, y) * bevelShare, body = outline.Facing(x, y);
            const float lit = glm::dot(edge * 0.55f + swell.Facing(x, y) * 0.6f + body * 0.35f, towardLight);
            const float rim = Share(glm::dot(edge, towardSunset) * 1.6f) * Share(glm::dot(body, towardSunset) * 2.6f);

            Pixel& pixel = bitmap.At(x, y);
            glm::vec3 color(pixel.r, pixel.g, pixel.b);
            if (lit > 0) color = glm::mix(color * (1 + 0.26f * lit * weight), day, Share(0.35f * lit * lit * weight));
            else color = glm::mix(color, color * shade, Share(-lit * weight));
            color = glm::min(glm::mix(color, sunset, Share(0.8f * rim * weight)) + 0.5f, 255.0f);
            pixel = {std::uint8_t(color.r), std::uint8_t(color.g), std::uint8_t(color.b), pixel.a};
        }
}

} // namespace engine
