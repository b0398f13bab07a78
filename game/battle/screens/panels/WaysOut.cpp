#include "game/battle/screens/panels/WaysOut.h"

#include "engine/scene/Scene.h"
#include "game/battle/match/GameController.h"
#include "game/battle/perks/PerkManager.h"
#include "game/battle/perks/TDSave.h"

namespace TDCore {

static const engine::Registered<WaysOut> registeredWaysOut;

void WaysOut::Describe(engine::Fields& f) {
    Component::Describe(f);
    f("nextLevelName", nextLevelName);
    f.Method("NextLevel", this, &WaysOut::NextLevel);
    f.Method("RestartLevel", this, &WaysOut::RestartLevel).Method("MainMenu", this, &WaysOut::MainMenu);
}

void WaysOut::RestartLevel() {
    engine::Time::SetScale(1);
    GameController::Play(GameController::match);
}

void WaysOut::NextLevel() {
    engine::Time::SetScale(1);
    if (PerkManager::Available() && PerkManager::Instance()->carryOver) {
        RscManager::CachedRsc();
        PerkManager::CachedProgress();
        TDSave::SaveGeneralProgress();
    }
    engine::SceneManager::Load(nextLevelName);
}

void WaysOut::MainMenu() {
    engine::Time::SetScale(1);
    engine::SceneManager::Load("StandardMenu");
}

} // namespace TDCore
