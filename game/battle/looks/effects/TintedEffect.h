#pragma once

#include "engine/values/Color.h"
#include "engine/scene/Component.h"

#include <vector>

namespace engine {
class ParticleSystem;
} // namespace engine

namespace TDCore {

/// An effect of which some particles take the colour of the tower that has caused it.
class TintedEffect : public engine::Component {
public:
    std::vector<engine::Ref<engine::ParticleSystem>> systems;

    /// Nothing for an effect that takes no colour, or for none.
    static void Tint(const engine::SceneObject* effect, const engine::Color& colour);

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
