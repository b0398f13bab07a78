#include "game/app/boot/StartUp.h"
#include "game/core/NbGameManager.h"
#include "game/core/testers/Option.h"
#include "game/ui/shell/StandardUIController.h"

namespace {

void LoadMenuAnew() { NbGameManager::RunCoroutine(StartUp::LoadALevel("StandardMenu")); }

const testers::Action loadMenuAction{"Test Start",
                                     "LoadMenuAnew",
                                     &LoadMenuAnew,
                                     {.sort = 3, .needs = &StandardUIController::MainMenuActive, .closes = true}};

} // namespace
