#include "game/testers/match/SRThemeHandler.h"

#include "game/battle/looks/theme/ThemeController.h"
#include "game/battle/match/GameController.h"
#include "game/battle/waves/SpawnManager.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/SROptions.h"

namespace {

const engine::Registered<SRThemeHandler> registeredSRThemeHandler;

GameTheme chosenTheme = GameTheme::Default;

void ApplyGameTheme() {
    NbGameManager::settings.gameThemeIndex = static_cast<int>(chosenTheme);
    SROptions::OnThemeChanged();
}

testers::Action SkinAction(const char* name, int skin) {
    const auto choose = [skin] {
        NbGameManager::settings.creepSkinABC = skin;
        SROptions::OnCreepSkinChanged();
    };
    return {"Creep Skin", name, choose, {.sort = skin}};
}

const testers::Option themeOptions[] = {
    {"Theme", "CurrentGameTheme", &chosenTheme, {.sort = -1, .announced = ""}},
    {"Overrides", "KeepGamePaused", &SRThemeHandler::keepGamePaused},
};
const testers::Action themeActions[] = {
    {"Theme", "ApplyGameTheme", &ApplyGameTheme}, SkinAction("SetDefaultCreepSkin", 0),
    SkinAction("SetSkullCreepSkin", 1),           SkinAction("SetDumplingCreepSkin", 2),
    SkinAction("SetIceDumplingCreepSkin", 3),     SkinAction("SetSolidDumplingCreepSkin", 4),
    SkinAction("SetFireDumplingCreepSkin", 5),    SkinAction("SetFireSkullCreepSkin", 6),
    SkinAction("SetZombieCreepSkin", 10),
};

} // namespace

void SRThemeHandler::OnEnable() {
    SROptions::OnThemeChanged.Subscribe(this, &SRThemeHandler::UpdateTheme);
    SROptions::OnCreepSkinChanged.Subscribe(this, &SRThemeHandler::UpdateCreepSkin);
}

void SRThemeHandler::OnDisable() {
    SROptions::OnThemeChanged.Unsubscribe(this);
    SROptions::OnCreepSkinChanged.Unsubscribe(this);
}

void SRThemeHandler::UpdateTheme() { TDCore::ThemeController::Instance()->InitTheme(GameController::IsCoopGame()); }

void SRThemeHandler::UpdateCreepSkin() {
    if (!TDCore::SpawnManager::Available()) return;
    creepSkinChanged = true;
    TDCore::SpawnManager::Instance()->UpdateActiveCreepSkins();
}
