#include "game/ui/effects/Shine.h"

#include "engine/drawing/PictureDrawing.h"

#include <cmath>
#include <numbers>

static const engine::Registered<Shine> registeredShine;

namespace {
/// `place` is relative to the rectangle, from {0, 0} to {1, 1}. `size` is a share of the rectangle's width, and
/// `begins` a share of the burst's duration.
struct Star {
    glm::vec2 place;
    float size, begins;
};
constexpr float starLasts = 0.5f;
const Star stars[] = {{{0.2f, 0.72f}, 0.3f, 0}, {{0.8f, 0.18f}, 0.46f, 0.2f}, {{0.3f, 0.16f}, 0.24f, 0.5f}};
} // namespace

void Shine::Describe(engine::Fields& f) {
    Graphic::Describe(f);
    f("picture", picture)("seconds", seconds)("every", every);
}

void Shine::Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color& tint) {
    if (!progress) return;
    for (const Star& star : stars) {
        const float life = (*progress - star.begins) / starLasts;
        if (life <= 0 || life >= 1) continue;
        const glm::vec2 extent(star.size * size.x);
        engine::Placement at = placement;
        at.origin = placement.At(star.place * size - extent / 2.0f);
        engine::drawing::Stretched(picture, at, extent,
                                   {tint.WithAlpha(tint.a * std::sin(life * std::numbers::pi_v<float>))});
    }
}
