/*
 * Allows all effects unless the game manager exists and its `uiEffectsAB` is 0.
 */
#include "game/liveops/UIExperimentController.h"

#include "game/core/NbGameManager.h"

bool UIExperimentController::CanPlayEffect(UIEffect) {
    return !NbGameManager::Available() || NbGameManager::settings.uiEffectsAB != 0;
}
