/*
 * Supplies combat with random numbers from two shared static sources, and keeps one controller
 * that loads the cassette configuration when the content is ready.
 */
#include "game/opponents/CassetteController.h"

#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "game/core/bundles/AssetManager.h"
#include "game/core/bundles/Catalog.h"
#include "game/core/utilities/NbRandom.h"

static const engine::Registered<CassetteController> registeredCassetteController;
static engine::Ref<CassetteController> instance;
static Catalog<UserCassetteConfig> userCassetteCatalog("cassettedata/userCassettesConfig",
                                                       &AssetManager::LoadUserCassetteConfig);

CassetteController& CassetteController::Instance() {
    // Relies on `OnCreate` running while the component is added, because that sets `instance`
    // before it is dereferenced below.
    if (!instance) engine::SceneObject::Create("CassetteController")->AddComponent<CassetteController>();
    return *instance;
}

void CassetteController::OnCreate() {
    if (instance) engine::Destroy(object);
    else instance = this;
}

void CassetteController::OnUpdate() {
    // Checked every frame until the configuration is set, after which the first condition ends the
    // work.
    if (userCassetteConfig || !AssetManager::AssetBundlesReady() || engine::SceneManager::ActiveName() == "_preload")
        return;
    userCassetteConfig = userCassetteCatalog.Get();
}

engine::Random& CassetteController::GetRandom(bool isPlayer, bool isBossWave) {
    // A test's own source replaces both, so the seeds have no effect on those rolls.
    if (NbRandom::TestRequestsUse()) return NbRandom::GetCurrentRandomInstance();
    return !isPlayer && isBossWave ? syncedRandom : otherRandom;
}

void CassetteController::Seed(std::uint64_t syncedSeed, std::uint64_t otherSeed) {
    syncedRandom.Seed(syncedSeed);
    otherRandom.Seed(otherSeed);
}
