#pragma once

class GameDriver;

/// Handles rewarded ads in a running game.
namespace Ads {

void WaitUntilReady(GameDriver& game);
/// Makes every ad count as watched in the frame after the tap, and waits until the first ad is ready.
void MakeInstant(GameDriver& game);

// These watch or leave the ad that a tap has just started. They throw if no ad is playing.
void Watch(GameDriver& game);
void Leave(GameDriver& game);

} // namespace Ads
