#pragma once

#include "engine/world/SpriteRenderer.h"

#include <array>

namespace TDCore {

class UnitCreep;

/// For a creep that is drawn from eight sides: plays the pictures of the direction in which it walks.
class CreepSpriteAnimation : public engine::Component {
public:
    enum class Direction { E, NE, N, NW, W, SW, S, SE };

    std::array<std::vector<engine::Picture>, 8> spriteLists; ///< In the order of `Direction`.
    engine::Ref<engine::SpriteRenderer> spriteRenderer;      ///< If unset, the renderer on this object.
    float spriteFrameRate = 10;

    /// Returns the direction for a heading in degrees, where 0 is north and 90 east.
    static Direction DirectionOf(float heading);

    void OnCreate() override;
    void OnUpdate() override;
    void Describe(engine::Fields& f) override;

private:
    engine::Ref<UnitCreep> unit;
    float spriteCD = 0;
    std::size_t spriteIdx = 0; ///< The index of the current picture. It isn't reset when the direction changes.
};

} // namespace TDCore
