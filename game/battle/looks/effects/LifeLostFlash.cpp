#include "engine/values/Curve.h"
#include "engine/world/CameraShake.h"
#include "engine/world/SpriteRenderer.h"
#include "game/battle/board/TowerManager.h"
#include "game/battle/looks/VisualObject.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/battle/waves/Path.h"

namespace TDCore {

/// When a side of a duel loses a life, its board flashes red, and a heart breaks over the end of its road.
class LifeLostFlash : public engine::Component {
public:
    engine::Ref<engine::SpriteRenderer> flash;
    engine::Curve lifeLostFlashCurve; ///< Opacity over time, from the beginning (0) to the end (1).
    float lifeLostFlashLength = 0.2f;
    VisualObject heartBreak;

    void OnStart() override {
        if (GameControl::IsCoopMode()) return; // in co-op, losing the only life ends the match
        for (const bool isPlayer : {true, false}) {
            lives[isPlayer] = GameControl::GetLife(isPlayer);
            (isPlayer ? onLifeChangedE : onAiLifeChangedE).Subscribe(this, [this, isPlayer](int life) {
                if (life < std::exchange(lives[isPlayer], life)) HitVisualization(isPlayer);
            });
        }
    }

    void OnLateUpdate() override {
        if (!flash->object->IsActive()) return;
        lifeLostTime += engine::Time::Delta();
        flash->color.a = lifeLostFlashCurve.At(lifeLostTime / lifeLostFlashLength);
        flash->object->SetActive(lifeLostTime < lifeLostFlashLength);
    }
    void Describe(engine::Fields& f) override {
        Component::Describe(f);
        f("flash", flash)("lifeLostFlashCurve", lifeLostFlashCurve)("lifeLostFlashLength", lifeLostFlashLength);
        f("heartBreak", heartBreak);
    }

private:
    /// Both sides share one flash, so a second loss restarts it.
    void HitVisualization(bool isPlayer) {
        const BuildPlatform* board = TowerManager::GetPlatform(isPlayer);
        const Path* road = Path::OfSide(isPlayer);
        if (board == nullptr || road == nullptr) return;
        lifeLostTime = 0;
        flash->Transform().SetPosition(board->Transform().Position() * 0.9f);
        flash->object->SetActive(true);
        heartBreak.Spawn(road->GetAllWaypointList().back() * 0.85f); // slightly inwards, so that it is fully visible
        if (isPlayer) engine::CameraShake::Start(2.5f, 8, 0, 0.5f);
    }

    float lifeLostTime = 0;
    int lives[2] = {}; ///< The other side's lives, and the player's.
};

static const engine::Registered<LifeLostFlash> registeredLifeLostFlash;

} // namespace TDCore
