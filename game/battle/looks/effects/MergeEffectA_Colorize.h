#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

namespace engine {
class ParticleSystem;
} // namespace engine

namespace TDCore {

/// Colours some of the particles that are shown when two towers merge.
class MergeEffectA_Colorize : public engine::Component {
public:
    engine::Ref<engine::ParticleSystem> SpiralA, SpiralB, ResultCircle;

    void SetColors(const engine::Color& colorA, const engine::Color& colorB, const engine::Color& resultColor) const;

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
