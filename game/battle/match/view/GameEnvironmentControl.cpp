/*
 * Turns the camera about the world's origin once, at creation, by applying the rotation from
 * `TowerManager::Upright` to both its position and its orientation.
 */
#include "game/battle/match/view/GameEnvironmentControl.h"

#include "game/battle/board/TowerManager.h"

namespace TDCore {

static const engine::Registered<GameEnvironmentControl> registeredGameEnvironmentControl;

void GameEnvironmentControl::OnCreate() {
    const glm::quat turn = TowerManager::Upright();
    Transform().SetPosition(turn * Transform().Position());
    Transform().SetRotation(turn * Transform().Rotation());
}

} // namespace TDCore
