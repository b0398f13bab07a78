#include "engine/world/ParticleSystem.h"

namespace TDCore {

/// Lets won trophies fly from the place where they are counted to the place where they are kept.
class TrophyParticleDestination : public engine::Component {
public:
    using Needs = engine::ParticleSystem;
    engine::Ref<engine::SceneObject> trophyStartPoint, trophyEndPoint;

    void OnEnable() override { GetComponent<engine::ParticleSystem>()->destination = trophyEndPoint; }
    /// Follows the start point in every frame, since the screen is still being laid out when the particles start.
    void OnLateUpdate() override { Transform().SetPosition(trophyStartPoint->transform.Position()); }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("trophyStartPoint", trophyStartPoint)("trophyEndPoint", trophyEndPoint);
    }
};

static const engine::Registered<TrophyParticleDestination> registeredTrophyParticleDestination;

} // namespace TDCore
