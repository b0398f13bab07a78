#include "game/battle/match/view/GameEndExplosions.h"

#include "game/battle/board/TowerManager.h"
#include "game/battle/board/UnitTower.h"
#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbGameManager.h"

namespace TDCore {

static const engine::Registered<GameEndExplosions> registeredGameEndExplosions;

constexpr float secondsBetweenFalls = 0.06f;

void GameEndExplosions::OnCreate() { onGameOverE.Subscribe(this, &GameEndExplosions::OnGameOver); }

void GameEndExplosions::OnGameOver(MatchResult result) {
    if (GameControl::IsCoopMode())
        for (const bool isPlayer : {true, false}) Explode(isPlayer, 0);
    else if (!GameControl::Instance()->hasSurrendered)
        Explode(result != MatchResult::Win, NbGameManager::settings.gameEndExplosionABC);
}

void GameEndExplosions::Explode(bool isPlayer, int variant) {
    const BuildPlatform* board = TowerManager::GetPlatform(isPlayer);
    if (board == nullptr || variant < 0 || Explosions.empty()) return;
    engine::SceneObject* explosion =
        engine::InstantiateInactive(*Explosions[std::min<std::size_t>(variant, Explosions.size() - 1)], object);
    explosion->transform.SetPosition(board->Transform().Position());
    explosion->name = "Explosion";
    explosion->SetActive(true);
    AudioBridge::PlaySound("Match_BoardExplosion");

    // The towers disappear one after the other, but only from view.
    float delay = 0;
    for (UnitTower* each : board->GetTowers())
        CallLater(delay += secondsBetweenFalls, [tower = engine::Ref<UnitTower>(each)] {
            if (!tower) return;
            tower->effectDestroyed.Spawn(tower->GetPos());
            tower->renderObj->SetActive(false);
        });
}

void GameEndExplosions::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("Explosions", Explosions);
}

} // namespace TDCore
