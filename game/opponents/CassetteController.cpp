#include "game/opponents/CassetteController.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/battle/match/TDCore.h"
#include "game/core/NbGameManager.h"
#include "game/core/NbRandom.h"
#include "game/core/bundles/AssetManager.h"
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

void CassetteController::OnUpdate() {
    if (userCassetteConfig || !AssetManager::AssetBundlesReady() || engine::SceneManager::ActiveName() == "_preload")
        return;
    userCassetteConfig.emplace();
    if (const auto text = AssetManager::LoadUserCassetteConfig()) engine::FromJson(*text, *userCassetteConfig);
}

engine::Random& CassetteController::GetRandom(bool isPlayer, bool isBossWave) {
    if (NbRandom::TestRequestsUse()) return NbRandom::GetCurrentRandomInstance();
    CassetteController& controller = Instance();
    if (!controller.syncedRandom || !controller.otherRandom) controller.MakeSources();
    return !isPlayer && isBossWave ? *controller.syncedRandom : *controller.otherRandom;
}

void CassetteController::MakeSources() {
    const std::int64_t now = NbGameManager::GetUtcNowTicks();
    const std::int64_t recorded =
        CassettePlayer::RecordingTime().value_or(MatchRecorder::RecordingStartTime().value_or(now));
    syncedRandom.emplace(static_cast<std::uint32_t>(recorded));
    otherRandom.emplace(static_cast<std::uint32_t>(now));
    TDCore::onGameOverE.Subscribe(this, &CassetteController::GameOverCallback);
}

void CassetteController::GameOverCallback(MatchResult) {
    syncedRandom.reset();
    otherRandom.reset();
    TDCore::onGameOverE.Unsubscribe(this, &CassetteController::GameOverCallback);
}
