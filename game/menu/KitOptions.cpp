#include "game/core/testers/Option.h"
#include "game/ui/shell/StandardUIController.h"

static const testers::Action showKitAction{"Screens",
                                           "ShowKit",
                                           [] { StandardUIController::Instance()->OpenWindow("ui/KitPage"); },
                                           {.needs = &StandardUIController::MainMenuActive, .closes = true}};
