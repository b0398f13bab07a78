/*
 * Steps through the pictures for the unit's walking direction at a fixed rate, with one index
 * shared by the eight lists.
 */
#include "game/battle/waves/looks/CreepSpriteAnimation.h"

#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

static const engine::Registered<CreepSpriteAnimation> registeredCreepSpriteAnimation;

CreepSpriteAnimation::Direction CreepSpriteAnimation::DirectionOf(float heading) {
    using enum Direction;
    constexpr Direction clockwise[] = {N, NE, E, SE, S, SW, W, NW, N};
    // Each direction covers 45 degrees around its centre, and north stands at both ends: 10 gives
    // index 0, 100 gives 2 (E) and 350 gives 8 (N again).
    return clockwise[std::clamp(static_cast<int>(std::ceil((heading - 22.5f) / 45)), 0, 8)];
}

void CreepSpriteAnimation::OnCreate() {
    unit = GetComponent<UnitCreep>();
    if (!spriteRenderer) spriteRenderer = GetComponent<engine::SpriteRenderer>();
}

void CreepSpriteAnimation::OnUpdate() {
    if (!unit || !spriteRenderer || (spriteCD -= engine::Time::Delta()) > 0) return;
    spriteCD = 1 / spriteFrameRate;
    const auto& pictures = spriteLists[static_cast<std::size_t>(DirectionOf(unit->GetMoveAngle()))];
    // The remainder keeps the index valid when the new direction has fewer pictures. An empty list
    // shows a blank picture while the index counts on.
    spriteIdx = pictures.empty() ? spriteIdx + 1 : (spriteIdx + 1) % pictures.size();
    spriteRenderer->picture = pictures.empty() ? engine::Picture() : pictures[spriteIdx];
}

void CreepSpriteAnimation::Describe(engine::Fields& f) {
    Component::Describe(f);
    // The names must follow the order of `Direction`, since its values index the lists.
    constexpr const char* names[] = {"spriteList_E", "spriteList_NE", "spriteList_N", "spriteList_NW",
                                     "spriteList_W", "spriteList_SW", "spriteList_S", "spriteList_SE"};
    for (std::size_t i = 0; i < spriteLists.size(); ++i) f(names[i], spriteLists[i]);
    f("spriteRenderer", spriteRenderer)("spriteFrameRate", spriteFrameRate);
}

} // namespace TDCore
