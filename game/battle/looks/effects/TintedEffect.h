#pragma once

#include "engine/scene/Component.h"
#include "engine/values/Color.h"

#include <vector>

namespace engine {
class ParticleSystem;
} // namespace engine

namespace TDCore {

/// An effect in which some particles can be tinted, such as in the colour of the tower that caused it.
class TintedEffect : public engine::Component {
public:
    std::vector<engine::Ref<engine::ParticleSystem>> systems;

    /// Does nothing if `effect` is nullptr or takes no colour.
    static void Tint(const engine::SceneObject* effect, const engine::Color& colour);

    void Describe(engine::Fields& f) override;
};

} // namespace TDCore
