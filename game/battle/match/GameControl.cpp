#include "game/battle/match/GameControl.h"

namespace TDCore {

static const engine::Registered<GameControl> registered;

engine::Ref<GameControl> GameControl::instance;

void GameControl::OnCreate() { instance = this; }

void GameControl::StartGame() {
    if (instance) instance->gameState = GameState::Playing;
}

void GameControl::AddTotalDamage(bool isPlayer, float damage) {
    if (instance) (isPlayer ? instance->totalPlayerDamage : instance->totalAiDamage) += damage;
}

// The damage meter comes with the match's statistics; until then nobody counts by card.
void GameControl::AddUnitTowerDamage(const Unit&, float, bool) {}
void GameControl::AddUnitTowerDamage(int, float, bool) {}

void GameControl::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("gameMode", gameMode)("gameState", gameState);
}

} // namespace TDCore
