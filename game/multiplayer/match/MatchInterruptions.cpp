#include "game/multiplayer/match/MatchInterruptions.h"

#include "game/battle/looks/AudioBridge.h"
#include "game/battle/match/GameControl.h"
#include "game/battle/match/GameController.h"
#include "game/battle/match/MatchReports.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbGameManager.h"
#include "game/core/scenes/OverrideFader.h"
#include "game/core/scenes/TimescaleManager.h"
#include "game/persistence/record/UserData.h"
#include "services/realtime/RoomClient.h"

using namespace TDCore;

static const engine::Registered<MatchInterruptions> registeredMatchInterruptions;

bool MatchInterruptions::PauseGame() {
    if (GameControl::IsGameOver() || GameController::IsTutorialGame()) return false;
    GameControl::Instance()->gameState = GameControl::GameState::Paused;
    RecordPauseTimestamp();
    return true;
}

void MatchInterruptions::RecordPauseTimestamp() { latestPauseTimestamp = NbGameManager::GetUtcNowTicks(); }

void MatchInterruptions::CheckAICatchup() {
    if (latestPauseTimestamp == 0 || GameController::IsMultiplayerGame() || GameController::IsTutorialGame()) return;
    if (GameControl::IsGameOver() || GameControl::IsGamePaused() || isForfeited) return;
    const std::int64_t seconds =
        (NbGameManager::GetUtcNowTicks() - std::exchange(latestPauseTimestamp, 0)) / engine::Clock::ticksPerSecond;
    if (seconds > MAX_TIME_ALLOWED_IN_BACKGROUND_AI) {
        DisconnectionForfeit();
        return onNotice(Notice::ForfeitedOffline, {});
    }
    if (TimescaleManager::Available() && seconds > 0) {
        TimescaleManager* speed = TimescaleManager::Instance().Get();
        speed->SetTemporaryTimescale(AI_CATCHUP_TIMESCALE, static_cast<float>(seconds) / AI_CATCHUP_TIMESCALE);
        onGameOverE.Unsubscribe(speed);
        onGameOverE.Subscribe(speed, [speed](MatchResult) { speed->EndTemporaryTimescale(); });
    }
    onNotice(Notice::CaughtUp, {});
}

void MatchInterruptions::ForfeitGame(bool isPlayerGotDisconnectedFromInternet) {
    if (GameControl::IsGameOver() || GameController::IsTutorialGame() || std::exchange(isForfeited, true)) return;
    if (GameController::IsSpecialEventGame())
        return onNotice(Notice::ForfeitedAway, [] { GameControl::EndGame(MatchResult::Lose); });
    services::realtime::RoomClient::Instance().LeaveRoom();
    onNotice(isPlayerGotDisconnectedFromInternet ? Notice::ForfeitedOffline : Notice::ForfeitedAway,
             [] { Instance()->DisconnectionForfeit(); });
}

void MatchInterruptions::DisconnectionForfeit() {
    isForfeited = true;
    PauseGame(); // otherwise, the match could still be won and settled behind the popup
    AudioBridge::StopGameMusic();
    onLeaving();
    Report::MatchEnded(MatchResult::Lose, GameController::match.player.trophies);
    CallLater(1, [] { OverrideFader::FadeTo("StandardMenu"); });
}
