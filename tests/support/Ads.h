#pragma once

class GameDriver;

/// Rewarded ads in a game that was started.
namespace Ads {

void WaitUntilReady(GameDriver& game);
/// From now on every ad counts as watched in the frame after the tap. Waits until the first is ready.
void MakeInstant(GameDriver& game);

// The ad that a tap has just started.
void Watch(GameDriver& game);
void Leave(GameDriver& game);

} // namespace Ads
