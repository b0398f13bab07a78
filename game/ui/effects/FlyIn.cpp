/*
 * Animates all pieces from one clock: OnUpdate advances it and Draw works out every place from it,
 * so the pieces need no objects or tweens of their own. Each piece springs out into a cloud, waits
 * for its turn and flies to the target. OnEnable resets the clock and the arrivals, so that the
 * animation can play again.
 */
#include "game/ui/effects/FlyIn.h"

#include "engine/drawing/PictureDrawing.h"
#include "game/ui/effects/Pulse.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>

static const engine::Registered<FlyIn> registeredFlyIn;

namespace {
constexpr float springSeconds = 0.25f, flightSeconds = 0.55f, secondsApart = 0.05f;
constexpr float cloudRadius = 190;

/// Arranges the pieces like the seeds of a sunflower, which spreads any number of them evenly.
glm::vec2 PlaceInCloud(int piece, int count) {
    // 2.4 radians is close to the golden angle. The square root keeps the density even: of 10
    // pieces, the last lies 190 * sqrt(0.9), or about 180 units, from the middle.
    const float angle = 2.4f * static_cast<float>(piece);
    return cloudRadius * std::sqrt(static_cast<float>(piece) / static_cast<float>(count)) *
           glm::vec2(std::cos(angle), std::sin(angle));
}

float FlownShare(int piece, float time) {
    // Piece 9 leaves after 0.25 + 0.05 * 9 = 0.7 seconds and arrives after 1.25.
    return std::clamp((time - springSeconds - secondsApart * static_cast<float>(piece)) / flightSeconds, 0.0f, 1.0f);
}
} // namespace

void FlyIn::Describe(engine::Fields& f) {
    Graphic::Describe(f);
    f("picture", picture)("count", count)("pieceSize", pieceSize)("from", from)("to", to);
}

void FlyIn::OnEnable() {
    time = 0;
    arrived = 0;
}

void FlyIn::OnUpdate() {
    time += engine::Time::UnscaledDelta();
    // Pieces arrive in the order of their index, so the loop can stop at the first that is still
    // flying. One long frame may count several.
    for (; arrived < count && FlownShare(arrived, time) == 1; ++arrived)
        if (Pulse* pulse = to ? to->GetComponent<Pulse>() : nullptr) pulse->Play();
    if (arrived < count) return;
    // Listeners of onFinished already find the object inactive.
    object->SetActive(false);
    onFinished();
}

glm::vec2 FlyIn::PlaceOf(const engine::RectTransform& place) const {
    const glm::vec2 local = Rect().ScreenToLocal(place.ScreenRect().Center());
    // Local y grows upwards, but the result counts down from the top edge.
    return {local.x - Rect().LocalRect().min.x, Rect().LocalRect().max.y - local.y};
}

void FlyIn::Draw(const engine::Placement& placement, glm::vec2 size, const engine::Color& tint) {
    const glm::vec2 start = from ? PlaceOf(*from) : size / 2.0f, end = to ? PlaceOf(*to) : start;
    const float sprung = 1 - std::pow(1 - std::min(1.0f, time / springSeconds), 3.0f);
    // Going backwards puts the pieces that leave first on top.
    for (int piece = count - 1; piece >= arrived; --piece) {
        const float way = glm::smoothstep(0.0f, 1.0f, FlownShare(piece, time));
        const glm::vec2 waiting = start + sprung * PlaceInCloud(piece, count);
        const glm::vec2 place = glm::mix(waiting, end, glm::vec2(way, way * way)); // moves sideways first, in an arc
        engine::Placement at = placement;
        at.origin = placement.At(place - pieceSize / 2);
        engine::drawing::Stretched(picture, at, glm::vec2(pieceSize), {tint.WithAlpha(tint.a * sprung)});
    }
}
