#pragma once

#include "game/testers/playtests/Screen.h"
#include "tests/support/GameDriver.h"

/// What a player does who reads the screen: finds texts and taps buttons by what they say.
///
///     GameDriver game;
///     game.StartGame();
///     NbPlayTests::ClickButtonWithText(game, "settings");
namespace NbPlayTests {

// Taps with a finger, and throws when it wouldn't reach the control.
void ClickButtonWithText(GameDriver& game, std::string_view text);
void Click(GameDriver& game, const engine::Control& control);
/// The finger's place, for whatever the game thinks in units.
glm::vec2 PositionOf(const engine::SceneObject& object);

} // namespace NbPlayTests
