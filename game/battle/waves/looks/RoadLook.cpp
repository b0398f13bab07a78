#include "engine/drawing/Audience.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Darkens the board while a boss is about, and lets the gate flinch when a creep gets through.
class RoadLook : public engine::Component {
public:
    static constexpr float darkest = 0.45f, fadeSeconds = 0.8f;
    static constexpr float flinchSeconds = 0.5f, flinchSize = 1.45f;

    engine::Ref<engine::SpriteRenderer> shade, gate;

    void OnCreate() override {
        path = GetComponent<Path>();
        onCreepKilledE.Subscribe(this, &RoadLook::OnCreepLeft);
    }

    void OnUpdate() override {
        if (!engine::Audience::IsThere()) return;
        const float seconds = engine::Time::Delta();
        shade->color.a =
            std::clamp(shade->color.a + (IsBossAbout() ? darkest : -darkest) * seconds / fadeSeconds, 0.0f, darkest);
        shade->object->SetActive(shade->color.a > 0);

        flinch = std::max(flinch - seconds / flinchSeconds, 0.0f);
        gate->Transform().SetLocalScale(glm::mix(1.0f, flinchSize, flinch * flinch));
        gate->color = {1, 1 - 0.7f * flinch, 1 - 0.7f * flinch, 1};
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("shade", shade)("gate", gate);
    }

private:
    bool IsBossAbout() const {
        if (!SpawnManager::Available()) return false;
        const Wave* wave = SpawnManager::Instance()->CurrentWave();
        if (wave != nullptr && wave->isBossWave) return !wave->CheckClear(path->IsPlayer());
        return SpawnManager::Instance()->bosses.isPvpBossWaveInProgress;
    }
    void OnCreepLeft(UnitCreep& creep) {
        if (creep.isReachedDestination && creep.lifeLostOnDestination > 0 && creep.IsPlayer == path->IsPlayer())
            flinch = 1;
    }

    engine::Ref<Path> path;
    float flinch = 0;
};

static const engine::Registered<RoadLook> registeredRoadLook;

} // namespace TDCore
