#pragma once

#include "game/testers/playtests/Screen.h"
#include "tests/support/GameDriver.h"

/// Finds texts on the screen, and taps buttons by their labels, as a player would.
///
///     GameDriver game;
///     game.StartGame();
///     game.Tap("Header/More");
///     game.Wait(0.5);
///     NbPlayTests::ClickButtonWithText(game, "settings");
namespace NbPlayTests {

// These tap the middle of the control, and throw if the tap wouldn't reach it.
void ClickButtonWithText(GameDriver& game, std::string_view text);
void Click(GameDriver& game, const engine::Control& control);
/// Returns the object's centre in pixels, as `GameDriver::Tap` expects it.
glm::vec2 PositionOf(const engine::SceneObject& object);

} // namespace NbPlayTests
