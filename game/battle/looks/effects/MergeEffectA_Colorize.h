#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"

namespace engine {
class ParticleSystem;
} // namespace engine

namespace TDCore {

/// The particles of a merge: two swirls that run into each other, and the circle that they become.
class MergeEffectA_Colorize : public engine::Component {
public:
    engine::Ref<engine::ParticleSystem> SpiralA, SpiralB, ResultCircle;

    void SetColors(const engine::Color& colorA, const engine::Color& colorB, const engine::Color& resultColor) const;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
