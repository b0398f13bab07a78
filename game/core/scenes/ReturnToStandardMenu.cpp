/*
 * Registers a component that fades to the scene "StandardMenu" when it starts.
 */
#include "game/core/scenes/ReturnToStandardMenu.h"

#include "engine/ui/ScreenFade.h"

static const engine::Registered<ReturnToStandardMenu> registeredReturnToStandardMenu;

void ReturnToStandardMenu::OnStart() { engine::ScreenFade::To("StandardMenu"); }
