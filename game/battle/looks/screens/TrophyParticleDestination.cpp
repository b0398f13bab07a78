#include "engine/world/ParticleSystem.h"

namespace TDCore {

/// Lets the trophies that were won fly from where they are counted to where they go.
class TrophyParticleDestination : public engine::Component {
public:
    using Needs = engine::ParticleSystem;
    engine::Ref<engine::SceneObject> trophyStartPoint, trophyEndPoint;

    void OnEnable() override { GetComponent<engine::ParticleSystem>()->destination = trophyEndPoint; }
    /// The screen is still being laid out when they start.
    void OnLateUpdate() override { Transform().SetPosition(trophyStartPoint->transform.Position()); }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("trophyStartPoint", trophyStartPoint)("trophyEndPoint", trophyEndPoint);
    }
};

static const engine::Registered<TrophyParticleDestination> registeredTrophyParticleDestination;

} // namespace TDCore
