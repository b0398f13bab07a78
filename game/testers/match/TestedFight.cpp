#include "game/testers/match/TestedFight.h"

#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/opponents/recordings/CassetteRecorder.h"

bool TestedFight::MayChange() {
    return TDCore::GameControl::IsReady() && !TDCore::GameControl::IsGameOver() && !GameController::IsMultiplayerGame();
}

bool TestedFight::BeginChange() {
    if (!MayChange()) return false;
    CassetteRecorder::AbortRecording();
    return true;
}
