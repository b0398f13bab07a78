#include "game/opponents/CassetteController.h"

#include "engine/core/Time.h"
#include "engine/scene/Scene.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbRandom.h"
#include "game/opponents/CassettePlayer.h"

static const engine::Registered<CassetteController> registered;
static engine::Ref<CassetteController> instance;

CassetteController& CassetteController::Instance() {
    if (!instance) engine::SceneObject::Create("CassetteController")->AddComponent<CassetteController>();
    return *instance;
}

void CassetteController::OnCreate() {
    if (instance) engine::Destroy(object);
    else instance = this;
}

engine::Random& CassetteController::GetRandom(bool isPlayer, bool isBossWave) {
    if (NbRandom::TestRequestsUse()) return NbRandom::GetCurrentRandomInstance();
    CassetteController& controller = Instance();
    if (!controller.syncedRandom || !controller.otherRandom) controller.MakeSources();
    return !isPlayer && isBossWave ? *controller.syncedRandom : *controller.otherRandom;
}

void CassetteController::MakeSources() {
    const std::int64_t now = engine::Clock::SystemUtcTicks();
    const std::int64_t recorded = CassettePlayer::RecordingTime().value_or(MatchRecorder::RecordingStartTime().value_or(now));
    syncedRandom.emplace(static_cast<std::uint32_t>(recorded));
    otherRandom.emplace(static_cast<std::uint32_t>(now));
    TDCore::onGameOverE.Subscribe(this, &CassetteController::GameOverCallback);
}

void CassetteController::GameOverCallback(MatchResult) {
    syncedRandom.reset();
    otherRandom.reset();
    TDCore::onGameOverE.Unsubscribe(this, &CassetteController::GameOverCallback);
}
