/*
 * Draws the fight as it stands, from back to front, and changes nothing in it. All movement is
 * worked out from the fight's clock and the times noted in its actors, creeps, shots and effects,
 * so the same state gives the same picture however often it is drawn. Shares of a period, from 0
 * to 1, are bent into curves that set places, sizes and opacity. Everything ends in Sprite or
 * Line, which work in units of the stage and leave the way to the screen to Turned.
 */
#include "game/ads/house/AdFightPainter.h"

#include "engine/text/Look.h"

#include <algorithm>
#include <fmt/core.h>
#include <glm/common.hpp>
#include <glm/geometric.hpp>
#include <numbers>

using engine::Color;
using engine::Picture;
using glm::vec2;

namespace {

constexpr float halfTurn = std::numbers::pi_v<float>;
constexpr float starSize = 270, helperSize = 200;

struct AdFightPictures {
    Picture tile{"Pictures/Frame/Tile"}, face{"Pictures/Frame/Face"}, shadow{"Pictures/Creep/Shadow"};
    Picture stars[3] = {Picture("Pictures/Frame/Stars_1"), Picture("Pictures/Frame/Stars_2"),
                        Picture("Pictures/Frame/Stars_3")};
    Picture creeps[3] = {Picture("Pictures/Creep/BaseCreep"), Picture("Pictures/Creep/SpeederCreep"),
                         Picture("Pictures/Creep/Slimelet")};
    Picture glow{"Pictures/Effect/Glow"}, burst{"Pictures/Effect/Burst"}, ring{"Pictures/Effect/Ring"};
    Picture fireball{"Pictures/Effect/Fireball"}, smoke{"Pictures/Effect/Smoke"}, rays{"Pictures/Effect/Rays"};
    Picture star{"Icons/star_full"}, slow{"Pictures/Effect/Slow"}, poison{"Pictures/Effect/Poison"};
    Picture speed{"Pictures/Effect/Speed"}, target{"Pictures/Effect/Target"};
    Picture hammer{"Icons/hammer"}, trophy{"Icons/trophy"}, hand{"Icons/hand"};
};
// The pictures are made at the first call, not at program start, and are then shared by all
// painters.
const AdFightPictures& Props() {
    static const AdFightPictures pictures;
    return pictures;
}

/// Returns how much of a period has passed, from 0 to 1.
float ShareOf(float now, float began, float seconds) { return std::clamp((now - began) / seconds, 0.0f, 1.0f); }
// Fast at first, then slower: half of the time gives 0.75 of the way.
float SlowingDown(float share) { return 1 - (1 - share) * (1 - share); }
// Rises from 0 to 1 and returns to 0. Since ShareOf stops at 0 and 1, a movement that hasn't begun
// or is over has no effect.
float UpAndDown(float share) { return std::sin(share * halfTurn); }

} // namespace

void AdFightPainter::Draw() const {
    for (const AdFight::Shot& shot : fight.shots)
        if (shot.target == -1) DrawShot(shot); // mines are drawn beneath the creeps
    // Creeps are stored oldest first, so going backwards puts the older ones on top of those that
    // follow them.
    for (auto creep = fight.creeps.rbegin(); creep != fight.creeps.rend(); ++creep)
        if (!creep->isBoss) DrawCreep(*creep);
    DrawActor(fight.star, starSize);
    DrawActor(fight.partner, helperSize);
    // The boss comes after the towers, so that they can't cover it.
    for (const AdFight::Creep& creep : fight.creeps)
        if (creep.isBoss) DrawCreep(creep);
    for (const float merge : AdFight::merges) DrawTwin(merge);
    for (const AdFight::Shot& shot : fight.shots)
        if (shot.target != -1) DrawShot(shot);
    for (const AdFight::Effect& effect : fight.effects) DrawEffect(effect);
}

// ---------------------------------------------------------------- towers, creeps and shots

void AdFightPainter::DrawTower(const AdTower& tower, vec2 place, int stars, float size, float recoil) const {
    Sprite(Props().tile, place, size, tower.color);
    Sprite(Props().face, place, size);
    // Full recoil makes the figure 12% wider and 14% lower. Its centre is then placed by its
    // height, so that its lower edge stays still and only the top gives way.
    const vec2 figure = size * 0.9f * vec2(1 + 0.12f * recoil, 1 - 0.14f * recoil);
    Sprite(Picture(fmt::format("Sprites/Icons/Tower_{}_Icon", tower.card)),
           place + vec2(0, size * 0.28f - figure.y / 2), figure);
    Sprite(Props().stars[std::clamp(stars, 1, 3) - 1], place + vec2(0, size * 0.36f), size * vec2(1.05f, 0.42f));
}

void AdFightPainter::DrawActor(const AdFight::Actor& actor, float size) const {
    constexpr float fallSeconds = 0.3f;
    // The fall ends when the fight has the tower land, so it begins 0.3 seconds earlier. Until
    // then nothing is drawn.
    const float fall = ShareOf(fight.now, actor.landsAt - fallSeconds, fallSeconds);
    if (fall == 0) return;
    // The squash follows the landing. It counts double below, and the larger of squash and recoil
    // is used, not their sum.
    const float squash = UpAndDown(ShareOf(fight.now, actor.landsAt, 0.25f));
    const float recoil = UpAndDown(ShareOf(fight.now, actor.firedAt, 0.16f));
    // After the boss falls, the towers hop about every 0.45 seconds. The hops die away from 2 to
    // 2.4 seconds after the fall.
    const float cheer = fight.now > AdFight::bossFalls ? std::abs(std::sin((fight.now - AdFight::bossFalls) * 7)) : 0;
    const float cheerHeight = 36 * cheer * (1 - ShareOf(fight.now, AdFight::bossFalls + 2, 0.4f));
    // Squaring the share makes the tower fall ever faster: after half of the time it is still 240
    // of its 320 units up.
    DrawTower(actor.tower, actor.place - vec2(0, 320 * (1 - fall * fall) + cheerHeight), actor.stars,
              size * SlowingDown(fall), std::max(recoil, 2 * squash));

    // A Boost tower never fires, so a sign that flies to the main tower every 0.7 seconds shows
    // its help. It fades at both ends, which hides the jump back.
    if (actor.tower.trick != AdTower::Trick::Boost || fall < 1 || fight.now > AdFight::bossFalls) return;
    const float beat = std::fmod(fight.now - actor.landsAt, 0.7f) / 0.7f;
    Sprite(Props().speed, glm::mix(actor.place, fight.star.place, beat) - vec2(0, 60 + 50 * UpAndDown(beat)), 84,
           Color().WithAlpha(UpAndDown(beat)));
}

/// Draws the merge: a second tower like the main one appears, and a hand drags it onto the main one.
void AdFightPainter::DrawTwin(float mergesAt) const {
    const float comesAt = mergesAt - AdFight::twinComesBefore;
    // For the merge at 4, the twin shows from 2.5 on and is gone at 4, about when the main tower
    // gains its star. Until then it has as many stars as the main one.
    if (fight.now < comesAt || fight.now >= mergesAt) return;
    // The drag takes the last 0.6 seconds.
    const float drag = glm::smoothstep(0.0f, 1.0f, ShareOf(fight.now, mergesAt - 0.6f, 0.6f));
    const vec2 place = glm::mix(AdFight::twinPlace, AdFight::starPlace, drag) - vec2(0, 50 * UpAndDown(drag));
    DrawTower(fight.star.tower, place, fight.star.stars, helperSize * SlowingDown(ShareOf(fight.now, comesAt, 0.25f)));
    // The hand arrives 0.35 to 0.8 seconds after the twin, just before the drag starts at 0.9.
    const float reach = SlowingDown(ShareOf(fight.now, comesAt + 0.35f, 0.45f));
    Sprite(Props().hand, place + vec2(50, 80) + (1 - reach) * vec2(90, 120), 150, Color().WithAlpha(reach));
}

void AdFightPainter::DrawCreep(const AdFight::Creep& creep) const {
    // Creeps grow to full size over the first 70 units of the road instead of popping up.
    const float size = (creep.isBoss ? 270 : 124) * SlowingDown(std::min(1.0f, creep.way / 70));
    // The stride depends on the way and not on the time, so a slowed creep also steps more slowly.
    const float stride = std::sin(creep.way / (creep.isBoss ? 34 : 16));
    const float flinch = 1 - ShareOf(fight.now, creep.hitAt, 0.14f);
    const bool isSlowed = fight.now < creep.slowUntil, isPoisoned = fight.now < creep.poisonUntil;
    // Slowness wins the tint if a creep is poisoned too, but both signs are shown.
    const Color tint = isSlowed ? Color::Rgb(0xA8DCFF) : isPoisoned ? Color::Rgb(0xB8F08A) : Color();
    const vec2 feet = creep.Place() + vec2(0, 24);
    // Only the body bobs. The shadow and the health bar are placed by the feet and stay level.
    const vec2 middle = feet - vec2(0, size * 0.42f + 8 * std::abs(stride));

    Sprite(Props().shadow, feet, size * vec2(0.8f, 0.3f), Color().WithAlpha(0.3f));
    Sprite(creep.isBoss ? boss : Props().creeps[creep.look], middle,
           size * vec2(1 + 0.14f * flinch, 1 - 0.12f * flinch), Lerp(tint, Color::Rgb(0xFF9C9C), flinch),
           0.09f * stride);
    if (isSlowed) Sprite(Props().slow, middle + size * vec2(-0.36f, -0.3f), 48);
    if (isPoisoned) Sprite(Props().poison, middle + size * vec2(0.36f, -0.3f), 48);

    // Unhurt creeps have no bar, while the boss has one from the start. The fight removes creeps
    // without health in the same step, so the bar's length stays above zero.
    if (creep.health >= creep.fullHealth && !creep.isBoss) return;
    const vec2 bar = size * vec2(0.66f, 0.11f), left = feet + vec2(-bar.x / 2, 18);
    Line(left - vec2(4, 0), left + vec2(bar.x + 4, 0), bar.y + 8, engine::Look::ColorNamed("ink"));
    Line(left, left + vec2(bar.x * creep.health / creep.fullHealth, 0), bar.y,
         engine::Look::ColorNamed(creep.isBoss ? "danger" : "successLight"));
}

void AdFightPainter::DrawShot(const AdFight::Shot& shot) const {
    // The fight gives straight shots 0.2 or 0.3 seconds and all others 0.45, so the length of the
    // flight tells which ones to lob.
    const float lob = shot.seconds > 0.35f ? 150 : 0;
    const auto placeAt = [&](float share) {
        return glm::mix(shot.from, shot.to, share) - vec2(0, lob * UpAndDown(share));
    };
    const float share = ShareOf(fight.now, shot.firedAt, shot.seconds);
    // Two glows trail behind, the further one fainter: 0.36 against 0.63. A mine that has landed
    // has none.
    if (share < 1)
        for (const float back : {0.18f, 0.09f})
            if (share > back)
                Sprite(Props().glow, placeAt(share - back), shot.size * 0.9f,
                       shot.tower->color.WithAlpha(0.9f - 3 * back));
    // Looking slightly ahead on the curve gives the direction, so a lobbed shot tips over as it
    // comes down. As y grows downwards, straight up gives an angle of 0 and right a quarter turn
    // clockwise.
    const vec2 heading = placeAt(share + 0.01f) - placeAt(share);
    const float radians = shot.target == -1 ? 0 : std::atan2(heading.x, -heading.y); // the pictures of shots point up
    Sprite(shot.tower->shot, placeAt(share), shot.size, {}, radians);
}

// ---------------------------------------------------------------- effects

void AdFightPainter::DrawEffect(const AdFight::Effect& effect) const {
    using enum AdFight::Effect::Kind;
    const float share = ShareOf(fight.now, effect.began, effect.seconds);
    // Effects spread quickly at first and fade mostly towards the end: halfway, both values are
    // 0.75.
    const float spread = SlowingDown(share), opacity = 1 - share * share;
    const Color white = Color().WithAlpha(opacity), color = Lerp(effect.color, Color(), 0.35f).WithAlpha(opacity);
    const vec2 chest = effect.at - vec2(0, 30);
    switch (effect.kind) {
    // The start time serves as an angle, so hits differ from each other but none of them spins.
    case Hit: return Sprite(Props().burst, chest, 60 + 70 * spread, color, effect.began * 9);
    case Blast:
        Sprite(Props().ring, effect.at, 380 * spread, color);
        return Sprite(Props().fireball, chest, 120 + 190 * spread, Color::Rgb(0xFFC060, opacity), effect.began * 9);
    case Beam:
        Line(effect.from, chest, 22 * opacity, color);
        Line(effect.from, chest, 8 * opacity, white);
        return Sprite(Props().target, chest, 190 - 70 * spread, white);
    case Bolt: {
        constexpr int bends = 5;
        vec2 from = effect.from;
        for (int bend = 1; bend <= bends; ++bend) {
            // The bends change 20 times a second, which makes the bolt flicker. They come from the
            // clock and not from chance. The last bend has no offset, so the bolt ends on its
            // target.
            const float seed = static_cast<float>(bend) * 2.4f + std::floor(fight.now * 20);
            const vec2 off = bend < bends ? 30.0f * vec2(std::sin(seed * 5), std::cos(seed * 7)) : vec2(0);
            const vec2 to = glm::mix(effect.from, chest, static_cast<float>(bend) / bends) + off;
            Line(from, to, 20, color);
            Line(std::exchange(from, to), to, 8, white);
        }
        return;
    }
    case Death:
        Sprite(Props().smoke, chest, 100 + 90 * spread, white, share);
        Scatter(Props().star, chest, 4, 130, 44, share);
        return Sprite(Props().hammer, chest - vec2(0, 110 * spread), 64, white);
    // Half as high as wide, the ring seems to lie on the ground.
    case Landing: return Sprite(Props().ring, effect.at + vec2(0, 60), 460 * spread * vec2(1, 0.5f), color);
    case Merge:
        Sprite(Props().glow, effect.at, 520, white.WithAlpha(opacity * (1 - share)));
        Sprite(Props().ring, effect.at, 700 * spread, color);
        return Scatter(Props().star, chest, 10, 340, 72, share);
    case Finale:
        // Of the 2.2 seconds, the rays take the first quarter to open and the ring is gone after a
        // third.
        Sprite(Props().rays, chest, 620 * SlowingDown(std::min(1.0f, share * 4)), Color::Rgb(0xFFD65C, opacity), share);
        Sprite(Props().ring, chest, 900 * SlowingDown(std::min(1.0f, share * 3)),
               Color().WithAlpha(std::max(0.0f, 1 - share * 3)));
        Scatter(Props().star, chest, 14, 420, 84, share);
        // The trophy is full-sized after a fifth of the time, reaches the top of the stage after
        // two fifths, and fades only in the last eighth.
        return Sprite(Props().trophy, glm::mix(chest, vec2(500, 190), SlowingDown(std::min(1.0f, share * 2.5f))),
                      240 * SlowingDown(std::min(1.0f, share * 5)), Color().WithAlpha(std::min(1.0f, 8 * (1 - share))));
    }
}

void AdFightPainter::Scatter(const Picture& picture, vec2 at, int count, float reach, float size, float share) const {
    for (int piece = 0; piece < count; ++piece) {
        // Ten pieces fly 36 degrees apart. Every other one gets only 65% as far, which breaks up
        // the circle.
        const float angle = 2 * halfTurn * (static_cast<float>(piece) + 0.3f) / static_cast<float>(count);
        const float far = reach * (piece % 2 == 0 ? 1 : 0.65f) * SlowingDown(share);
        const vec2 place = at + far * vec2(std::cos(angle), std::sin(angle)) + vec2(0, reach * 0.3f * share * share);
        Sprite(picture, place, size, Color::Rgb(0xFFE27A, 1 - share * share), angle + 4 * share);
    }
}

// ---------------------------------------------------------------- pictures and lines

engine::Placement AdFightPainter::Turned(vec2 at, vec2 size, float radians) const {
    const float cosine = std::cos(radians), sine = std::sin(radians);
    // The stage's axes are turned and keep their lengths, and so its scale. The origin is a
    // corner, hence the step back from the centre by half the size along both turned axes.
    engine::Placement turned{.right = stage.right * cosine + stage.down * sine,
                             .down = stage.down * cosine - stage.right * sine};
    turned.origin = stage.At(at) - turned.right * size.x / 2.0f - turned.down * size.y / 2.0f;
    return turned;
}

// Growing pictures start with a size of 0 and fading ones end with an alpha of 0, so both cases
// are left out here rather than by each caller.
void AdFightPainter::Sprite(const Picture& picture, vec2 at, vec2 size, const Color& color, float radians) const {
    if (size.x >= 1 && color.a > 0) engine::drawing::Stretched(picture, Turned(at, size, radians), size, {color});
}

// A line is a filled rectangle around the middle of both points, as long as their distance and
// turned to their direction.
void AdFightPainter::Line(vec2 from, vec2 to, float width, const Color& color) const {
    const vec2 size(glm::distance(from, to), width);
    engine::drawing::Plain(Turned((from + to) / 2.0f, size, std::atan2(to.y - from.y, to.x - from.x)), size, color);
}
