#include "engine/drawing/Audience.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/LivesAtStake.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/battle/waves/UnitCreep.h"

namespace TDCore {

/// Darkens the board for a boss. The gate and the end of the road glow when a creep comes near, and the gate
/// flinches when one gets through.
class RoadLook : public engine::Component {
public:
    static constexpr float darkest = 0.45f, fadeSeconds = 0.8f;
    static constexpr float flinchSeconds = 0.5f, flinchSize = 1.45f;

    /// The weakest glow while any life is at stake. When all remaining lives are at stake, the glow is 1.
    static constexpr float faintest = 0.5f;
    static constexpr float glowsPerSecond = 3, throbsPerSecond = 2.5f;

    engine::Ref<engine::SpriteRenderer> shade, gate, gateGlow, roadGlow;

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
        danger += std::clamp(Danger() - danger, -glowsPerSecond * seconds, glowsPerSecond * seconds);
        throb = std::fmod(throb + throbsPerSecond * seconds, 1.0f);
        const float beat = danger * std::abs(2 * throb - 1), redness = std::max(0.7f * flinch, 0.45f * beat);
        for (const auto& glow : {gateGlow, roadGlow}) {
            glow->SetEnabled(danger > 0);
            glow->color.a = 0.8f * danger + 0.2f * beat;
        }
        gate->Transform().SetLocalScale(glm::mix(1 + 0.12f * beat, flinchSize, flinch * flinch));
        gate->color = {1, 1 - redness, 1 - redness, 1};
    }

    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("shade", shade)("gate", gate)("gateGlow", gateGlow)("roadGlow", roadGlow);
    }

private:
    /// Returns how strongly gate and road should glow, from 0 to 1.
    float Danger() const {
        const int atStake = LivesAtStake(path->IsPlayer());
        const int left = std::max(GameControl::GetLife(path->IsPlayer()), 1);
        return atStake > 0 ? std::clamp(static_cast<float>(atStake) / static_cast<float>(left), faintest, 1.0f) : 0;
    }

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
    float flinch = 0, danger = 0, throb = 0;
};

static const engine::Registered<RoadLook> registeredRoadLook;

} // namespace TDCore
